namespace Zimoweave;

/// <summary>
/// The ranking of the harvest: everybody's jar, the prizes of the best, and the multiplier for wins in a row.
/// </summary>
public sealed class RadizIvadurePopup() : EventLeaderboardPopup(EventName.RadizIvadure)
{
    /// <summary>How much of the best player's jar is empty at the start of the event.</summary>
    private const float EmptyFractionAtStart = .4f;
    private readonly PopupText titleMessageText = new(HarvestTheme.Current.DescriptionText) { FontSize = 48 };
    private Node[] hiddenWhenOver = [];

    private static RadizIvadureController Honey => EventsManager.Get<RadizIvadureController>();
    private static RadizIvadurePlayerData Data => Honey.PlayerData;
    private bool FitsPantry => Honey.MaxPlayers <= Pantry.MaxJars;

    protected override bool ShowsRankingFirst => true;
    protected override bool ClosesOnlyByButtons => true;
    protected override (float Height, Node EmptyScene)? Scene =>
        FitsPantry ? (Pantry.FullHeight, new Pantry([], [])) : null;
    protected override PictureWindow MakePodiumWindow() => Podium.MakeWindow(Pantry.MakeWallWithShelf());

    protected override Node[] MakeHeader()
    {
        Listen(Honey.stateChanged, ShowEnd);
        hiddenWhenOver =
        [
            RoundButton.Info(() => OpenOver(PopupType.RadizIvadureInfo)),
            .. When(Honey.EventData != null, Honey.MakeTiers),
        ];
        ShowEnd();
        return [titleMessageText, .. hiddenWhenOver];
    }

    /// <summary>When the event is over, changes the text and hides what explains the game.</summary>
    private void ShowEnd()
    {
        if (!IsOver) return;
        titleMessageText.Text = Text.LiveOps("radiz_ivadure_desc_end_popup");
        foreach (var node in hiddenWhenOver) node.Active = false;
    }

    protected override void Play() => PlayOrSolveMission();

    protected override Steps ShowRanking(Node into)
    {
        if (!FitsPantry)
        {
            yield return Start(base.ShowRanking(into));
            yield break;
        }
        var players = Honey.Leaderboard.Seats.Select(seat => seat.Standing).ToArray();
        var prizes = Enumerable.Range(1, 3).Select(rank => RankBox.Of(rank, Honey.PrizeAt, 132)).OfType<RankBox>();
        var pantry = into.Add(new Pantry(players, [.. prizes]));
        yield return Start(FillJars(pantry));
    }

    /// <summary>
    /// Fills all jars as soon as the popup has arrived, and pours the player's new honey in. A tap speeds this up,
    /// because the button appears only afterwards. If the player already sees full jars, the new ones are full at once.
    /// </summary>
    private Steps FillJars(Pantry pantry)
    {
        using var fast = new FastForward(this);
        int bestScore = Math.Max(1, pantry.Jars.Max(jar => jar.Standing.Score));
        int seenScore = Data.collectedJarsBeforePopup;
        var ownJar = pantry.Jars.FirstOrDefault(jar => jar.Standing.IsMe && jar.Standing.Score > seenScore);
        ownJar?.Score = seenScore;
        if (!IsRankingShown) yield return ArrivalAround(this);
        Routine? lastFilling = null;
        foreach (var jar in pantry.Jars)
        {
            float fill = GetFill(jar == ownJar ? seenScore : jar.Standing.Score);
            lastFilling = jar.Start(jar.FillHoney(fill, isAtOnce: IsRankingShown));
            if (jar.Standing.Score > 0 && !IsRankingShown) yield return Wait.Seconds(.09f);
        }
        if (IsOver) yield return lastFilling;
        if (ownJar == null) yield break;
        Data.collectedJarsBeforePopup = ownJar.Standing.Score;
        Data.Save();
        yield return Wait.Seconds(.5f);
        yield return ownJar.Start(ownJar.Pour(seenScore, GetFill(ownJar.Standing.Score)));

        float GetFill(int score) => (float)score / bestScore * (1 - EmptyFractionAtStart * RemainingFraction);
    }

    /// <summary>
    /// The part of the event that is still to come, from 0 to 1. As long as there is some, the best jar isn't full.
    /// </summary>
    private static float RemainingFraction => Honey is { IsInProgress: true, EventData.CustomConditions: { } dates }
        ? (float)Math.Clamp(Honey.RemainingTime / (dates.DateEnd - dates.DateStart), 0, 1) : 0;

    protected override RankBox? MyBox => FitsPantry
        ? All<RankBox>().FirstOrDefault(box => (int)box.Style == RankedEvent.Leaderboard.GetPlayerRank()) : base.MyBox;

    protected override void OnRankingShown() => CollectPrizeIfWon();
}
