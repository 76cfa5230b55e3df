namespace Zimoweave;

/// <summary>The popup with which a race begins: shows three racers and the snail at the start line.</summary>
public sealed class RaceEventStartPopup() : EventStartPopup(EventName.RaceEvent, "tiny_sprint_desc")
{
    private const float SceneHeight = 840;

    private static RaceEventController Race => EventsManager.Get<RaceEventController>();

    protected override Node Picture =>
        new PictureWindow(SceneHeight, new RaceTrack(MakeStartLineup(), remainingFraction: 1, Race.PrizeAt));

    private static RaceLeaderboardEntry[] MakeStartLineup() =>
    [
        .. Race.Leaderboard.Seats.Take(3).Select(seat => seat.Row)
            .Select(racer => new RaceLeaderboardEntry { name = racer.name, avatar = racer.avatar, me = racer.me }),
    ];
}
