namespace Zimoweave;

/// <summary>
/// Reminds of the energy, after everything else: the player came back from a level with too little of it.
/// </summary>
public sealed class InteractionShowNoEnergyLater : ZimoInteraction
{
    public InteractionShowNoEnergyLater() => priority = 0;

    public override void Run()
    {
        if (Player.Currencies.HaveEnergy
            || !Game.IsLastGameModePlayedInSessionEnergyBased) Game.RunMapInteractionQueue();
        else PopupManager.Instance.ShowPopupLater(PopupType.NoEnergy, onHideCallback: Game.RunMapInteractionQueue);
    }
}

/// <summary>A popup made way for news: it comes again with what it has to show now, unless that is nothing.</summary>
public sealed class InteractionShowAgain : ZimoInteraction
{
    private readonly PopupType popup;
    private readonly Func<bool> hasAny;

    public InteractionShowAgain(PopupType popup, Func<bool> hasAny) =>
        (this.popup, this.hasAny, priority) = (popup, hasAny, int.MaxValue);

    public override void Run()
    {
        if (hasAny()) PopupManager.Instance.ShowPopupNow(popup);
        if (Game.mapState != SelectLevelState.ChapterAnimations) Game.RunMapInteractionQueue();     // when it is closed
    }
}

/// <summary>A parcel with what a link has given: the player has it already.</summary>
public sealed class InteractionDeepLinkRewards : ZimoInteraction
{
    private static readonly PopupInfo info =
        new(PopupGroup.Rewarding, PopupPlacement.Enter, PopupPlacementType.Daily, "deep_link_reward");

    public InteractionDeepLinkRewards() => priority = 9_999_999;

    public override void Run()
    {
        var rewards = Player.Settings.ConsumePendingDeepLinkRewards();
        if (rewards.Count == 0) Game.RunMapInteractionQueue();
        else PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Reward,
            new RewardParam(rewards) { title = "parcel", box = BoxesRank.Paper, isParcel = true },
            onHideCallback: Game.RunMapInteractionQueue, popupInfo: info);
    }
}

/// <summary>An update made the player start over: coins for the way that was already made.</summary>
public sealed class InteractionResetProgressRewardLater(int coins) : ZimoInteraction
{
    private static readonly PopupInfo info =
        new(PopupGroup.Basic, PopupPlacement.None, PopupPlacementType.Info, "basic_info_reset_progress_reward");

    public override void Run() => PopupManager.Instance.ShowPopupLater(PopupType.ResetProgressReward, coins,
        onHideCallback: Game.RunMapInteractionQueue, popupInfo: info);
}
