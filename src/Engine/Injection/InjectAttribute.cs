namespace HoardQuest.Engine.Injection;

/// <summary>
/// Marks a field, property or parameter that the container fills, by type or by type and id. Then the container calls the object's method
/// <c>Construct</c>, if it has one.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Parameter)]
public sealed class InjectAttribute(string? id = null) : Attribute
{
    public string? Id { get; set; } = id;

    /// <summary>Whether it may stay unbound: a member then keeps its value, and a parameter gets its default.</summary>
    public bool Optional { get; set; }
}
