/*
 * Runs map interactions one at a time: each carries a priority, does its work in Run, and then has
 * to get Game.RunMapInteractionQueue called, or the ones still waiting would stall. Feature set-up
 * calls it directly, while the popup interactions hand it over as the hide callback.
 */
namespace Zimoweave;

/// <summary>Prepares the record of a feature that has just been unlocked, before the map shows the feature.</summary>
public abstract class InteractionInitFeature : ZimoInteraction
{
    protected InteractionInitFeature() => priority = 1000;

    protected abstract void Begin();

    public override void Run()
    {
        // Begin opens nothing that could resume the queue on closing, so the next line does it at
        // once.
        Log.Guard(Begin, this);
        Game.RunMapInteractionQueue();
    }
}

public sealed class InteractionGenerateDailyQuests : InteractionInitFeature
{
    protected override void Begin() => Player.DailyQuests.Init();
}

public sealed class InteractionInitDailyPrize : InteractionInitFeature
{
    protected override void Begin() => Player.DailyPrize.Init();
}

public sealed class InteractionInitAchievements : InteractionInitFeature
{
    protected override void Begin() => Player.Achievements.Init();
}

/// <summary>Shows the quests, or another page of their popup.</summary>
public abstract class InteractionShowQuests : ZimoInteraction
{
    private readonly PopupType page;
    private readonly string reason;

    protected InteractionShowQuests(PopupType page, int priority, string reason)
    {
        this.page = page;
        this.priority = priority;
        this.reason = reason;
    }

    /// <summary>
    /// Both pages share one popup type; ShowQuestsPopup.AfterOnSnow receives the page as its
    /// parameter and opens there first.
    /// </summary>
    public override void Run() => PopupManager.Instance.ShowPopupLater(PopupType.ShowQuests, page,
        onHideCallback: Game.RunMapInteractionQueue,
        popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, reason));
}

public sealed class InteractionShowDailyQuestsLater()
    : InteractionShowQuests(PopupType.ShowQuests, 200, "basic_info_map_quest");

/// <summary>
/// If achievements are still locked, SetupContentByPopupType falls back to the quests' page.
/// </summary>
public sealed class InteractionShowAchievementsPopupLater()
    : InteractionShowQuests(PopupType.Achievements, 130, "basic_info_map_achievement");
