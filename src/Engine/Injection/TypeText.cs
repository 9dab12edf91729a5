namespace HoardQuest.Engine.Injection;

internal static class TypeText
{
    /// <summary>The type's name as code writes it, without its namespace.</summary>
    public static string ToText(this Type type) =>
        type.IsGenericType
            ? $"{type.Name.Split('`')[0]}<{string.Join(", ", type.GenericTypeArguments.Select(ToText))}>"
            : type.Name;
}
