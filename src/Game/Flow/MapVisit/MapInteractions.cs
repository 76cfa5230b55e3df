namespace Zimoweave;

/// <summary>
/// Tells the player about missing energy, after everything else, if they come back from a level with too little. Does
/// nothing if a timed level comes next, because that costs none.
/// </summary>
public sealed class InteractionShowNoEnergyLater : ZimoInteraction
{
    public InteractionShowNoEnergyLater() => priority = 0;

    public override void Run()
    {
        bool needsEnergy = !Player.Currencies.HaveEnergy && Game.IsLastGameModePlayedInSessionEnergyBased
            && !Player.TimedLevels.TimeForATimedLevel();
        if (needsEnergy)
            PopupManager.Instance.ShowPopupLater(PopupType.NoEnergy, onHideCallback: Game.RunMapInteractionQueue);
        else Game.RunMapInteractionQueue();
    }
}

/// <summary>
/// Opens a popup again that was closed to make way for newer data, unless it has nothing to show now.
/// </summary>
public sealed class InteractionShowAgain : ZimoInteraction
{
    private readonly PopupType popup;
    private readonly Func<bool> hasContent;

    public InteractionShowAgain(PopupType popup, Func<bool> hasContent)
    {
        this.popup = popup;
        this.hasContent = hasContent;
        priority = int.MaxValue;
    }

    public override void Run()
    {
        if (hasContent()) PopupManager.Instance.ShowPopupNow(popup);
        // The queue goes on when the popup is closed. While a mission waits to be completed, it doesn't go on at all.
        if (Game.mapState != SelectLevelState.ChapterAnimations) Game.RunMapInteractionQueue();
    }
}

/// <summary>Shows the rewards of a link as a parcel. The player already has them.</summary>
public sealed class InteractionDeepLinkRewards : ZimoInteraction
{
    private static readonly PopupInfo info =
        new(PopupGroup.Rewarding, PopupPlacement.Enter, PopupPlacementType.Daily, "deep_link_reward");

    public InteractionDeepLinkRewards() => priority = 9_999_999;  // before nearly everything else

    public override void Run()
    {
        var rewards = Player.Settings.ConsumePendingDeepLinkRewards();
        if (rewards.Count == 0) Game.RunMapInteractionQueue();
        else PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Reward,
            new RewardParam(rewards) { title = "parcel", box = BoxesRank.Paper, dropsIn = true },
            onHideCallback: Game.RunMapInteractionQueue, popupInfo: info);
    }
}

/// <summary>Gives coins to players whose progress was reset by an update.</summary>
public sealed class InteractionResetProgressRewardLater(int coins) : ZimoInteraction
{
    private static readonly PopupInfo info =
        new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.Info, "basic_info_reset_progress_reward");

    public override void Run() => PopupManager.Instance.ShowPopupLater(PopupType.ResetProgressReward, coins,
        onHideCallback: Game.RunMapInteractionQueue, popupInfo: info);
}
