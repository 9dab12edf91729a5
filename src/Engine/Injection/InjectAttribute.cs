namespace HoardQuest.Engine.Injection;

/// <summary>Marks a field, property or parameter that the container fills, by type or by type and id.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Parameter)]
public sealed class InjectAttribute(string? id = null) : Attribute
{
    public string? Id { get; set; } = id;

    /// <summary>Whether the member keeps its value when nothing is bound for it.</summary>
    public bool Optional { get; set; }
}
