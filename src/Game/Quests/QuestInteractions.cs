namespace Zimoweave;

/// <summary>A feature opens: before it is shown, its record is set up.</summary>
public abstract class InteractionBegin : ZimoInteraction
{
    protected InteractionBegin() => priority = 1000;

    protected abstract void Begin();

    public override void Run()
    {
        Log.Guard(Begin, this);
        Game.RunMapInteractionQueue();
    }
}

public sealed class InteractionGenerateDailyQuests : InteractionBegin
{
    protected override void Begin() => Player.DailyQuests.Init();
}

public sealed class InteractionInitDailyPrize : InteractionBegin
{
    protected override void Begin() => Player.DailyPrize.Init();
}

public sealed class InteractionInitAchievements : InteractionBegin
{
    protected override void Begin() => Player.Achievements.Init();
}

/// <summary>Shows the quests, or another page of their popup.</summary>
public abstract class InteractionShowQuests : ZimoInteraction
{
    private readonly PopupType page;
    private readonly string reason;

    protected InteractionShowQuests(PopupType page, int priority, string reason) =>
        (this.page, this.priority, this.reason) = (page, priority, reason);

    /// <summary>The player gets to know them.</summary>
    protected abstract bool IsFirst { get; }
    /// <summary>There is something that the player hasn't seen meanwhile.</summary>
    protected abstract bool HasNews { get; }

    public sealed override Patience Patience => IsFirst ? Patience.None : Patience.Rest;

    public sealed override void Run()
    {
        if (!IsFirst && !HasNews) Game.RunMapInteractionQueue();
        else PopupManager.Instance.ShowPopupLater(PopupType.ShowQuests, new QuestsParam(page),
            onHideCallback: Game.RunMapInteractionQueue,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, reason));
    }
}

public sealed class InteractionShowDailyQuestsLater()
    : InteractionShowQuests(PopupType.ShowQuests, 200, "basic_info_map_quest")
{
    private static DailyQuestSave Quests => Player.DailyQuests;

    protected override bool IsFirst => Quests.ShowDailyQuestTutorial;
    protected override bool HasNews => Quests.HasAnyUnshownQuests;
}

/// <param name="opens">There are achievements from now on.</param>
public sealed class InteractionShowAchievementsPopupLater(bool opens = false)
    : InteractionShowQuests(PopupType.Achievements, 130, "basic_info_map_achievement")
{
    protected override bool IsFirst => opens;
    protected override bool HasNews => Player.Achievements.HasClaimableAchievement;
}
