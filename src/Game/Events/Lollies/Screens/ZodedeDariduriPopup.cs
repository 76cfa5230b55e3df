namespace Zimoweave;

/// <summary>The player's ice creams, the rewards on the way, and the freezer with the other players.</summary>
public sealed class ZodedeDariduriPopup() : BoardPopup(EventName.ZodedeDariduri, "zodede_dariduri_title")
{
    private IceMilestones? milestones;
    private OwnDrawer mine = null!;
    private readonly PopupText says = new(DescriptionText) { FontSize = 48 };
    private Routine? paying;

    private static ZodedeDariduriEventController Ices => EventsManager.Get<ZodedeDariduriEventController>();
    private static ZodedeDariduriPlayerData Data => Ices.PlayerData;
    private static string DescriptionText =>
        Text.LiveOps("zodede_dariduri_desc" + (Ices.State == EventState.Ending ? "_end_popup" : ""));
    private bool FitsFreezer => Ices.MaxPlayers <= Freezer.MaxDrawers;

    protected override bool ShowsRankingFirst => true;
    protected override float ReservedHeight =>
        FitsFreezer ? Freezer.HeightFor(Ices.MaxPlayers - 1) : base.ReservedHeight;

    protected override Node[] Above()
    {
        if (Ices.EventData is { MilestoneRewards: { Count: > 0 } ladder })
            milestones = new IceMilestones(ladder, Data.currentMilestone, Ices.MilestonePrize);
        return [RoundButton.Info(ShowInfo), says, new TimePill(Ices)];
    }

    /// <summary>Adds the player's own drawer, between the time that is left and the freezer.</summary>
    protected override Node Clock()
    {
        mine = new OwnDrawer(milestones, Ices.Icon, Ices.Score);
        return new PictureWindow(mine.Height.Value, new WinterLandscape(), mine) { CoveredHeight = 24 };
    }

    private static void ShowInfo() =>
        PopupManager.Instance.ShowPopupNow(PopupType.ZodedeDariduriEventInfo, showOverCurrentPopup: true);

    // ---- milestones
    public override void Open()
    {
        base.Open();
        Ices.MarkIntroSeen();
        if (Ices.infoPopupShowFirstTime)
        {
            Ices.infoPopupShowFirstTime = false;
            ShowInfo();
        }
        if (milestones != null && !IsPaying) paying = Start(PayMilestones(milestones));
    }

    private bool IsPaying => paying is { Ended: false };

    /// <summary>
    /// Shows the progress since the last look: it fills up to the milestone, the milestone pays, and the progress goes
    /// on.
    /// </summary>
    private Steps PayMilestones(IceMilestones way)
    {
        way.Show(Data.currentMilestone, Data.iceCreamsCollectedBeforePopup);
        if (Data.iceCreamsCollectedBeforePopup != Ices.Score)
        {
            Data.iceCreamsCollectedBeforePopup = Ices.Score;
            Data.Save();
        }
        yield return Wait.Until(() => !popuper.IsTransitioning);
        if (Ices.HasPlayerReachedNextMilestone)
        {
            using (BlockInput("givingReward"))
            {
                way.Run(Ices.ReachedMilestones - 1, Ices.Score);
                yield return Wait.Seconds(2);
                way.Show(Ices.ReachedMilestones, 0);
                yield return Wait.Seconds(.5f);
            }
            if (Ices.ClaimMilestones() is { Count: > 0 } paid)
                yield return Start(ShowOver(PopupType.Reward, new RewardParam(paid)));
        }
        way.Run(Data.currentMilestone, Ices.Score);
    }

    // ---- the other players
    protected override Steps Show(Node into)
    {
        says.Text = DescriptionText;
        if (HasWon) Find<InfoButton>()?.Active = false;         // the rules are of no use any more
        if (!FitsFreezer)
        {
            yield return Start(base.Show(into));
            yield break;
        }
        var all = Ices.Leaderboard.Seats.Select(seat => (seat.Who, Box: BoxOf(seat.Rank))).ToArray();
        mine.Show(all[0].Box);
        var freezer = new Freezer(all[1..], all.Max(one => one.Who.Score));
        into.Add(new PictureWindow(ReservedHeight, freezer));
        Tween? last = null;
        foreach (var lane in freezer.Lanes) last = lane.Grow() ?? last;
        if (IsOver) yield return last;                          // the prize comes after the player has seen the others
    }

    private static RankBox? BoxOf(int rank) =>
        Ices.PrizeAt(rank) is { Count: > 0 } ? new RankBox((BoxesRank)rank, () => Ices.PrizeAt(rank), 88) : null;

    protected override RankBox? MyBox =>
        FitsFreezer ? mine.Find<RankBox>() : base.MyBox;

    protected override void OnRankingShown() => Start(FinishAfterMilestones());

    private Steps FinishAfterMilestones()
    {
        yield return Wait.Until(() => !IsPaying);
        CollectPrizeIfWon();
    }
}
