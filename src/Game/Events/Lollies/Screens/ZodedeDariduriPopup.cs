/*
 * Shows the player's milestones and drawer above the ranking, and pays what is due. MakeHeader
 * creates the milestones that MakeTimer puts into the drawer, and ShowRanking needs that drawer,
 * so they have to run in this order. PayMilestones and ShowRanking are separate routines, and
 * FinishAfterMilestones makes the prize for the rank wait for the first. If there are more players
 * than the freezer has drawers, the ranking and its prize box come from the base class.
 */
namespace Zimoweave;

/// <summary>The player's ice creams, the rewards on the way, and the freezer with the other players.</summary>
public sealed class ZodedeDariduriPopup() : EventLeaderboardPopup(EventName.ZodedeDariduri)
{
    private readonly PopupText description = new(DescriptionText) { FontSize = 48 };
    /// <summary>
    /// Stays null if the event has no milestones. Open then starts no payment.
    /// </summary>
    private IceMilestones? milestones;
    private OwnFreezerDrawer ownDrawer = null!;
    private Routine? payRoutine;

    private static ZodedeDariduriEventController IceEvent => EventsManager.Get<ZodedeDariduriEventController>();
    private static ZodedeDariduriPlayerData Data => IceEvent.PlayerData;
    private static string DescriptionText =>
        Text.LiveOps("zodede_dariduri_desc" + (IceEvent.State == EventState.Ending ? "_end_popup" : ""));
    private bool FitsFreezer => IceEvent.MaxPlayers <= Freezer.MaxDrawers;

    protected override bool ShowsRankingFirst => true;
    /// <summary>
    /// One drawer fewer than players, because the player's own one lies above the freezer.
    /// </summary>
    protected override float ReservedHeight =>
        FitsFreezer ? Freezer.HeightFor(IceEvent.MaxPlayers - 1) : base.ReservedHeight;

    protected override Node[] MakeHeader()
    {
        if (IceEvent.EventData is { MilestoneRewards: { Count: > 0 } rewards })
            milestones = new IceMilestones(rewards, IceEvent.ReachedMilestones, IceEvent.GetMilestonePrize);
        return [RoundButton.Info(ShowInfo), description, new TimePill(IceEvent)];
    }

    /// <summary>Adds the player's own drawer, between the time that is left and the freezer.</summary>
    protected override Node MakeTimer()
    {
        ownDrawer = new OwnFreezerDrawer(milestones, IceEvent.Icon, IceEvent.Score);
        return new PictureWindow(ownDrawer.Height.Value, new WinterLandscape(), ownDrawer)
        {
            CoveredHeight = 24,
        };
    }

    private static void ShowInfo() => OpenOver(PopupType.ZodedeDariduriEventInfo);

    // ---- milestones
    public override void Open()
    {
        base.Open();
        IceEvent.MarkIntroSeen();
        if (IceEvent.infoPopupShowFirstTime)
        {
            IceEvent.infoPopupShowFirstTime = false;
            if (!IsOver) ShowInfo();
        }
        // The check keeps a second call of Open from starting another payment while one still
        // runs.
        if (milestones != null && !IsPaying) payRoutine = Start(PayMilestones(milestones));
    }

    private bool IsPaying => payRoutine.IsRunning;

    /// <summary>
    /// Shows the progress since the last look: it fills up to the milestone, the milestone pays, and the progress goes
    /// on.
    /// </summary>
    private Steps PayMilestones(IceMilestones milestones)
    {
        // This has to come before the saved score is overwritten below, because the progress
        // starts from what the player saw last.
        milestones.Show(Data.currentMilestone, Data.iceCreamsCollectedBeforePopup);
        if (Data.iceCreamsCollectedBeforePopup != IceEvent.Score)
        {
            Data.iceCreamsCollectedBeforePopup = IceEvent.Score;
            Data.Save();
        }
        yield return ArrivalAround(this);
        if (IceEvent.HasPlayerReachedNextMilestone)
        {
            using (BlockInput("givingReward"))
            {
                // Several milestones can be due at once. With 1 paid and 3 reached, the bar fills
                // up at index 2, and ClaimMilestones then pays indexes 1 and 2 together.
                milestones.AnimateTo(IceEvent.ReachedMilestones - 1, IceEvent.Score);
                yield return Wait.Seconds(2);
                milestones.Show(IceEvent.ReachedMilestones, 0);  // the way to the next one fills up after the rewards
                yield return Wait.Seconds(.5f);
            }
            if (IceEvent.ClaimMilestones() is { Count: > 0 } rewards)
                yield return Start(ShowOver(PopupType.Reward, new RewardParam(rewards)));
        }
        // ClaimMilestones has raised currentMilestone by now, so this fills the way to the next
        // milestone.
        milestones.AnimateTo(Data.currentMilestone, IceEvent.Score);
    }

    // ---- the other players
    protected override Steps ShowRanking(Node into)
    {
        description.Text = DescriptionText;
        if (HasWon) Find<InfoButton>()?.Active = false;  // the rules are of no use any more
        if (!FitsFreezer)
        {
            yield return Start(base.ShowRanking(into));
            yield break;
        }
        // The first seat goes to the player's own drawer and the rest to the freezer, so Seats
        // must not be empty and has to begin with the player.
        var players = IceEvent.Leaderboard.Seats
            .Select(seat => (seat.Standing, Box: RankBox.Of(seat.Rank, IceEvent.PrizeAt, 88))).ToArray();
        ownDrawer.ShowPrizeBox(players[0].Box);
        var freezer = new Freezer(players[1..], players.Max(player => player.Standing.Score));
        into.Add(new PictureWindow(ReservedHeight, freezer) { NeedsFullWidth = true });
        if (IsRankingShown) yield break;
        // ToArray starts all slides at once. Without it, each would start only when the loop below
        // reaches it, and none while the event still runs.
        var slides = freezer.Drawers.Select(drawer => drawer.Start(drawer.SlideOutLolly())).ToArray();
        if (!IsOver) yield break;
        foreach (var slide in slides) yield return slide;  // the prize comes after the player has seen the others
    }

    protected override RankBox? MyBox =>
        FitsFreezer ? ownDrawer.Find<RankBox>() : base.MyBox;

    protected override void OnRankingShown() => Start(FinishAfterMilestones());

    private Steps FinishAfterMilestones()
    {
        // Keeps the prize for the rank from being collected while the milestones are still being
        // paid.
        yield return Wait.Until(() => !IsPaying);
        CollectPrizeIfWon();
    }
}
