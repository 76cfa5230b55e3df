namespace Zimoweave;

/// <summary>
/// A connection to the server of the realtime database. When it ends, the server writes the values that the player's
/// game has sent with <see cref="RealtimeCommand.SetOnDisconnect"/>.
/// </summary>
public abstract class RealtimeConnection : IDisposable
{
    /// <summary>True if the connection is broken for good.</summary>
    public virtual bool IsBroken => false;
    public abstract void Send(RealtimeMessage message);
    public abstract void Dispose();
}
