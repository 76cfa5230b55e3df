namespace Zimoweave;

// What the people who help players, and the raffle, have for this one.
public sealed partial class WebServiceController
{
    [NotBuiltYet("the connection to the game server")] public Steps CheckDataDeletion() { yield break; }
    [NotBuiltYet("the connection to the game server")] public Steps GetInGameMessages() { yield break; }
    /// <summary>Answers through GameManager.SetSupportToolChanges.</summary>
    [NotBuiltYet("the connection to the game server")] public Steps GetSupportToolChanges() { yield break; }
    [NotBuiltYet("the connection to the game server")] public Steps SupportToolChangeDone(string key) { yield break; }
}
