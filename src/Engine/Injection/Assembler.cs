/*
 * Picks a constructor, gathers its values, then sets the marked members and calls the Construct
 * methods. One list of the caller's arguments passes through all these steps, and each step
 * removes what it uses. An argument goes before a binding; only what no argument fits is asked of
 * the container, which may come back here to create it. Whatever is left in the list at the end is
 * an error.
 */
namespace HoardQuest.Engine.Injection;

/// <summary>Creates and fills objects with what a container knows and with arguments of the caller, each used once.</summary>
internal sealed class Assembler(Container container)
{
    public object Create(Type type, object[] extra)
    {
        var blueprint = Blueprint.Of(type);
        var arguments = extra.ToList();
        // Constructors come with the most parameters first, so the richest one that can be
        // satisfied wins. If none can, the first is tried anyway, so that the container's
        // exception names what is missing.
        var constructor = blueprint.Constructors.FirstOrDefault(constructor => constructor.Parameters.All(CanGive))
            ?? blueprint.Constructors.FirstOrDefault()
            ?? throw new InjectionException(
                $"{type.ToText()} can't be created, because it is abstract: its binding in {container} needs an implementation.");
        object made = constructor.Method.Invoke(Gather(constructor.Parameters, arguments).AsSpan());
        Fill(made, blueprint, arguments);
        return made;

        bool CanGive(Dependency parameter) =>
            parameter.IsOptional || arguments.Exists(parameter.Type.IsInstanceOfType) || container.CanGive(parameter);
    }

    public void Inject(object target, object[] extra)
    {
        var blueprint = Blueprint.Of(target.GetType());
        // Even with nothing to inject, arguments must reach the check for unused ones.
        if (!blueprint.IsEmpty || extra.Length > 0)
        {
            Fill(target, blueprint, extra.ToList());
        }
    }

    private void Fill(object target, Blueprint blueprint, List<object> arguments)
    {
        foreach (var member in blueprint.Members)
        {
            // An optional member that neither an argument nor the container can fill keeps the
            // value it has.
            if (TryTake(arguments, member.Dependency.Type, out object? value))
            {
                member.Set(target, value);
            }
            else if (!member.Dependency.IsOptional || container.CanGive(member.Dependency))
            {
                member.Set(target, container.Give(member.Dependency));
            }
        }

        foreach (var construct in blueprint.Constructs)
        {
            construct.Method.Invoke(target, Gather(construct.Parameters, arguments).AsSpan());
        }

        if (arguments.Count > 0)
        {
            string unused = string.Join(", ", arguments.Select(argument => argument.GetType().ToText()));
            throw new InjectionException($"{target.GetType().ToText()} takes no argument of this type: {unused}.");
        }
    }

    private object?[] Gather(Dependency[] parameters, List<object> arguments)
    {
        object?[] values = new object?[parameters.Length];
        for (int i = 0; i < values.Length; i++)
        {
            var parameter = parameters[i];
            values[i] = TryTake(arguments, parameter.Type, out object? value) ? value
                : parameter.IsOptional && !container.CanGive(parameter) ? parameter.Default
                : container.Give(parameter);
        }

        return values;
    }

    /// <summary>
    /// Takes the first argument that fits: from 3, "a", "b", one string parameter gets "a" and the
    /// next "b".
    /// </summary>
    private static bool TryTake(List<object> arguments, Type type, out object? value)
    {
        int index = arguments.FindIndex(type.IsInstanceOfType);
        value = index < 0 ? null : arguments[index];
        if (index >= 0)
        {
            arguments.RemoveAt(index);
        }

        return index >= 0;
    }
}
