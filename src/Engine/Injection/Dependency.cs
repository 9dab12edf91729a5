using System.Reflection;

namespace HoardQuest.Engine.Injection;

/// <summary>One thing that a type asks for. <see cref="Place"/> names the member or parameter that it is for.</summary>
internal sealed record Dependency(string Place, Type Type, string? Id, bool IsOptional, object? Default = null)
{
    /// <summary>Makes the wrapper if a <see cref="Live{T}"/>, <see cref="Lazy{T}"/> or <see cref="Func{T}"/> is asked for.</summary>
    public Func<Container, Dependency, object>? Defer { get; } = Deferred.MakerOf(Type);

    public static Dependency Of(MemberInfo member, Type type)
    {
        var inject = member.GetCustomAttribute<InjectAttribute>()!;
        return new($"{member.DeclaringType!.ToText()}.{member.Name}", type, inject.Id, inject.Optional);
    }

    public static Dependency Of(ParameterInfo parameter)
    {
        var inject = parameter.GetCustomAttribute<InjectAttribute>();
        string method = parameter.Member is ConstructorInfo ? "" : $".{parameter.Member.Name}";
        return new(
            $"{parameter.Member.DeclaringType!.ToText()}{method}({parameter.Name})",
            parameter.ParameterType,
            inject?.Id,
            parameter.HasDefaultValue || inject is { Optional: true },
            parameter.HasDefaultValue ? parameter.DefaultValue : null);
    }

    public override string ToString() => Place;
}
