namespace Zimoweave;

/// <summary>The player begins the very first level, after the first tutorial.</summary>
public sealed class EnterLevelOneEvent() : BaseAnalitycsEvent("enter_level1");

/// <summary>A failed level is continued.</summary>
public sealed class ExtraLifeEvent(string currencyUsed, string placement, string gameMode, int goldSpent, string type,
    string popupSpec)
    : BaseAnalitycsEvent("extra_life_used", "1-0-4", 100,
        ("level", Game.levelStats.levelNumber), ("currency", currencyUsed), ("gold_spent", goldSpent),
        ("type", type), ("placement", placement), ("game_mode", gameMode), ("popup_spec", popupSpec))
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.UseCurrentGroup;
}

public sealed class TutorialStartEvent(TutorialType tutorial, int level) : BaseAnalitycsEvent("tutorial_start",
    "1-0-0", 100, ("tutorial", tutorial.ToAnalyticsName()), ("level", level));

/// <summary>A tutorial was finished or skipped after a number of steps.</summary>
public sealed class TutorialFinishEvent(TutorialType tutorial, bool skipped, int steps, int level)
    : BaseAnalitycsEvent("tutorial_finish", "1-0-0", 100,
        ("tutorial", tutorial.ToAnalyticsName()), ("skipped", skipped), ("steps", steps), ("level", level));
