namespace Zimoweave;

/// <summary>Everybody is at the start, the snail too.</summary>
public sealed class RaceEventStartPopup : PopupBase
{
    private const float Tall = 640;

    private static RaceEventController Race => EventsManager.Get<RaceEventController>();

    protected override Node Build() => new PopupCard(Text.LiveOps("tiny_sprint_title"))
    {
        Width = 940,
        Children =
        [
            new PictureWindow(Tall, new RaceTrack(AtTheStart(), left: 1, Race.PrizeAt, Tall)),
            new Words(Text.LiveOps("tiny_sprint_desc")),
            new TimePill(Race),
            new BigButton(Text.Misc("continue"), () =>
            {
                whenGone = Race.Open;
                Close();
            }) { Name = "continue" },
        ],
    };

    private static RaceLeaderboardEntry[] AtTheStart() =>
    [
        .. Race.Leaderboard.GetSortedEntries().OrderByDescending(racer => racer.me).Take(3)
            .Select(racer => new RaceLeaderboardEntry { name = racer.name, avatar = racer.avatar, me = racer.me }),
    ];
}
