namespace Engine;

/// <summary>Marks a member that only answers "not there yet" for a subsystem to come.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class NotBuiltYetAttribute(string missing) : Attribute
{
    public string Missing => missing;
}
