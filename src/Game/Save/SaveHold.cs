namespace Zimoweave;

/// <summary>Keeps records from being written while it lasts. Ends with its owner at the latest.</summary>
public sealed class SaveHold(Owner owner, string why) : IDisposable
{
    public Owner Owner => owner;
    public void Dispose() { }
    public override string ToString() => why;
}
