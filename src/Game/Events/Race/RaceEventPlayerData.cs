namespace Zimoweave;

/// <summary>The player's progress in a race.</summary>
[Stored("RaceEvent")]
public sealed class RaceEventPlayerData : EventBaseDataLeaderboard
{
    /// <summary>The name that other players see if the player has none.</summary>
    public string fakeName = "";
    /// <summary>
    /// The end of the race in UTC, by this device's clock. It is corrected when the server shows that this clock is
    /// wrong.
    /// </summary>
    public DateTime EndDate;
    /// <summary>The player's current and longest win streak.</summary>
    public int currentScore, highScore;
    /// <summary>True during the first race of a new player.</summary>
    public bool onboarding { get => field && !ended; set; }
    /// <summary>
    /// Only written for the server. The game itself uses <see cref="PlayerEventData.justActivated"/>.
    /// </summary>
    public bool isStartShown { get => version > 0 && !justActivated; set { } }

    internal override long RunProgress => highScore;
    internal override string Revision => $"{base.Revision} {currentScore}";
}
