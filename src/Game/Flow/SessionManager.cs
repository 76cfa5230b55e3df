namespace Zimoweave;

/// <summary>What the game knows of this run of it.</summary>
public sealed class SessionManager
{
    private bool first;

    /// <summary>The player has never accepted the terms before: it is their first day here.</summary>
    public static bool isFirstSession
    {
        get => App.One<SessionManager>().first;
        set => App.One<SessionManager>().first = value;
    }
}
