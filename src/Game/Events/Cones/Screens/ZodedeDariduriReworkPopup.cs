namespace Zimoweave;

/// <summary>
/// The leaderboard of the event with melting cones: the best player has the tallest cone. It also shows by how much the
/// player's next points are multiplied, thanks to levels won in a row.
/// </summary>
public sealed class ZodedeDariduriReworkPopup() : EventLeaderboardPopup(EventName.ZodedeDariduriRework)
{
    private readonly PopupText description = new(DescriptionText) { FontSize = 48 };

    private static ZodedeDariduriReworkController Cones => EventsManager.Get<ZodedeDariduriReworkController>();
    private static string DescriptionText => Text.LiveOps(Cones.State == EventState.Ending
        ? "zodede_dariduri_rework_desc_end_popup" : "zodede_dariduri_rework_event_desc");
    private bool FitsParlour => Cones.MaxPlayers <= ConeParlour.MaxCones;

    protected override bool ShowsRankingFirst => true;
    protected override (float Height, Node EmptyScene)? Scene =>
        FitsParlour ? (ConeParlour.FullHeight, new ConeParlour([])) : null;
    protected override PictureWindow MakePodiumWindow() => Podium.MakeWindow(new ParlourBeach());

    protected override Node[] MakeHeader() =>
    [
        RoundButton.Info(() => OpenOver(PopupType.ZodedeDariduriReworkInfo, info: new("zodede_dariduri_v2_info"))),
        description,
        .. When(Cones.EventData != null, () => Cones.MakeTiers("X{0}")),
    ];

    protected override void Play() => PlayOrSolveMission();

    protected override Steps ShowRanking(Node into)
    {
        description.Text = DescriptionText;
        canBeClosed = !IsOver;  // the player leaves the result with the button
        if (!FitsParlour)
        {
            yield return Start(base.ShowRanking(into));
            yield break;
        }
        var board = Cones.Leaderboard;
        var seats = board.Seats;
        var parlour = into.Add(new ConeParlour(
            [.. seats.Select(seat => (seat.Standing, RankBox.Of(seat.Rank, Cones.PrizeAt, 104)))]));
        List<Routine> growRoutines = [];
        foreach (var (seat, tower) in seats.Zip(parlour.Towers))
        {
            if (!IsRankingShown && board.ScoreChangedSinceLastSeen(seat.Row.ID, seat.Row.Score))
                growRoutines.Add(tower.Start(tower.Grow(playsSound: seat.Standing.IsMe)));
            board.MarkScoreSeen(seat.Row.ID, seat.Row.Score);
        }
        board.Save();
        if (!IsOver) yield break;
        foreach (var routine in growRoutines) yield return routine;  // the prize then flies off the player's cone
    }

    /// <summary>The gift box on the player's own cone, which is always the first one.</summary>
    protected override RankBox? MyBox =>
        FitsParlour ? All<ConeTower>().FirstOrDefault()?.Find<RankBox>() : base.MyBox;

    protected override void OnRankingShown() => CollectPrizeIfWon();
}
