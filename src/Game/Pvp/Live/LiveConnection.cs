namespace Zimoweave;

/// <summary>
/// A connection to the server of the live tree. When it ends, the server writes the values that the player's game has
/// sent with <see cref="LiveCommand.AtEnd"/>.
/// </summary>
public abstract class LiveConnection : IDisposable
{
    /// <summary>True if the connection is broken for good.</summary>
    public virtual bool IsBroken => false;
    public abstract void Send(LiveMessage message);
    public abstract void Dispose();
}
