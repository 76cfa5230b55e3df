namespace Zimoweave;

/// <summary>What the player has saved, the rewards on the way, and the freezer with what the others have.</summary>
public sealed class ZodedeDariduriPopup() : BoardPopup(EventName.ZodedeDariduri, "zodede_dariduri_title")
{
    private IceMilestones? milestones;
    private Routine? paying;

    private static ZodedeDariduriEventController Ices => EventsManager.Get<ZodedeDariduriEventController>();
    private static ZodedeDariduriPlayerData Data => Ices.PlayerData;
    private bool FitsFreezer => Ices.MaxPlayers <= Freezer.Drawers;

    protected override float Tall => FitsFreezer ? Freezer.HeightFor(Ices.MaxPlayers) : base.Tall;

    protected override Node[] Above()
    {
        if (Ices.EventData is { MilestoneRewards: { Count: > 0 } ladder })
            milestones = new IceMilestones(ladder, Data.currentMilestone);
        return
        [
            RoundButton.Info(ShowInfo),
            new Words(Text.LiveOps("zodede_dariduri_desc" + (IsOver ? "_end_popup" : ""))) { FontSize = 48 },
            .. When(milestones != null, () => milestones!),
        ];
    }

    private static void ShowInfo() =>
        PopupManager.Instance.ShowPopupNow(PopupType.ZodedeDariduriEventInfo, showOverCurrentPopup: true);

    // ---- on the way
    public override void Open()
    {
        base.Open();
        Ices.SetSeen();
        if (Ices.infoPopupShowFirstTime)
        {
            Ices.infoPopupShowFirstTime = false;
            ShowInfo();
        }
        if (milestones != null && !IsPaying) paying = Start(PayMilestones(milestones));
    }

    private bool IsPaying => paying is { Ended: false };

    /// <summary>From what the player saw last: each milestone fills, then all of them pay, and on it goes.</summary>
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
                for (int next = Data.currentMilestone; next < Ices.Reached; next++)
                {
                    way.Run(next, Ices.Score);
                    yield return Wait.Seconds(1.3f);
                    way.Show(next + 1, 0);
                    yield return Wait.Seconds(.4f);
                }
            if (Ices.ClaimMilestones() is { Count: > 0 } paid)
                yield return Start(ShowOver(PopupType.Reward, new RewardParam(paid)));
        }
        way.Run(Data.currentMilestone, Ices.Score);
    }

    /// <summary>Whoever is gone before the last milestones have filled gets what they give all the same.</summary>
    protected override void OnLeave()
    {
        if (IsOver && Ices.ClaimMilestones() is { Count: > 0 } paid)
            PopupManager.Instance.ShowPopupLater(PopupType.Reward, new RewardParam(paid));
        base.OnLeave();
    }

    // ---- the others
    protected override Steps Show(Node into)
    {
        if (!FitsFreezer)
        {
            yield return Start(base.Show(into));
            yield break;
        }
        var freezer = new Freezer([.. Ices.Leaderboard.Standings.Select((who, i) => (who, BoxOf(i + 1)))
            .OrderByDescending(one => one.who.IsMe)]);
        into.Add(new PictureWindow(Tall, freezer));
        foreach (var lane in freezer.Lanes) lane.Grow();
    }

    private static RankBox? BoxOf(int rank) =>
        Ices.PrizeAt(rank) is { Count: > 0 } ? new RankBox((BoxesRank)rank, () => Ices.PrizeAt(rank), 88) : null;

    protected override RankBox? MyBox =>
        FitsFreezer ? All<FreezerDrawer>().FirstOrDefault()?.Find<RankBox>() : base.MyBox;

    protected override void AfterShown() => Start(FinishAfterMilestones());

    private Steps FinishAfterMilestones()
    {
        yield return Wait.Until(() => !IsPaying);
        FinishIfWon();
    }
}
