namespace Zimoweave;

/// <summary>The player begins the very first level, after the first lesson.</summary>
public sealed class EnterLevelOneEvent() : BaseAnalitycsEvent("enter_level1");

/// <summary>An attempt at a level begins.</summary>
public sealed class LevelStartedEvent(LevelStats stats) : BaseAnalitycsEvent("level_started", ("stats", stats))
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.UseCurrentGroup;
}

/// <summary>An attempt at a level has ended, or was given up.</summary>
public sealed class LevelPlayedEvent(LevelStats stats, bool manualQuit = false) : BaseAnalitycsEvent("level_played",
    ("stats", stats), ("manual_quit", manualQuit))
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.CloseGroupAfterEvent;
}

/// <summary>The player has come as far as this.</summary>
public sealed class LevelMilestoneEvent(int level) : BaseAnalitycsEvent($"level_{level}_played")
{
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;
}

/// <summary>A failed level is continued.</summary>
public sealed class ExtraLifeEvent(string currencyUsed, string placement, string gameMode, int goldSpent, string type,
    string popupSpec)
    : BaseAnalitycsEvent("extra_life_used",
        ("level", Game.levelStats.levelNumber), ("currency", currencyUsed), ("gold_spent", goldSpent),
        ("type", type), ("placement", placement), ("game_mode", gameMode), ("popup_spec", popupSpec))
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.UseCurrentGroup;
}

public sealed class TutorialStartEvent(TutorialType tutorial, int level) : BaseAnalitycsEvent("tutorial_start",
    ("tutorial", tutorial.ToAnalyticsName()), ("level", level));

/// <summary>A tutorial has ended, after so many steps.</summary>
public sealed class TutorialFinishEvent(TutorialType tutorial, bool skipped, int steps, int level)
    : BaseAnalitycsEvent("tutorial_finish",
        ("tutorial", tutorial.ToAnalyticsName()), ("skipped", skipped), ("steps", steps), ("level", level));
