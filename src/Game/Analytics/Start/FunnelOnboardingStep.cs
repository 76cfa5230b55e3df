/*
 * Defines the onboarding steps and the event that reports one of them. FunnelsSave builds a name
 * such as "enter_level6", looks it up in the enum and sends a FunnelEvent if the step is new. A
 * name missing from the enum is dropped, so the list also decides which levels, missions and
 * tutorials are reported.
 */
namespace Zimoweave;

/// <summary>
/// The steps that nearly every player takes in the first weeks, in their order. Analytics gets the names and the
/// numbers, so neither may change.
/// </summary>
public enum FunnelOnboardingStep
{
    /// <summary>
    /// The numbers come from the position, starting at 0 for unknown, so enter_level6 is 5. A step
    /// inserted in the middle would shift all later numbers. Names must match the built text
    /// exactly, including lower case for tutorials.
    /// </summary>
    unknown, tutorial_intro, map_first_enter, enter_level1, finish_level1, enter_level6, finish_level6, enter_level7,
    finish_level7, enter_level9, finish_level9, tutorial_cross, enter_level11, finish_level11, mission_complete1,
    tutorial_boostershovel, enter_level14, finish_level14, enter_level16, finish_level16, feature_dailyprize,
    enter_level17, finish_level17, enter_level20, finish_level20, enter_level21, finish_level21, mission_complete2,
    tutorial_worm, enter_level22, finish_level22, enter_level26, finish_level26, enter_level27, finish_level27,
    tutorial_lock, enter_level29, finish_level29, enter_level30, finish_level30, mission_complete3,
    tutorial_boosterrockets, enter_level34, finish_level34, enter_level38, finish_level38, enter_level43,
    finish_level43, mission_complete4, feature_achievements, tutorial_slime, enter_level44, finish_level44,
    enter_level47, finish_level47, enter_level52, finish_level52, mission_complete5, tutorial_boosterpaint,
    enter_level58, finish_level58, enter_level62, finish_level62, enter_level65, finish_level65,
    feature_weekly_leaderboard, mission_complete6, tutorial_bubble, enter_level73, finish_level73, enter_level79,
    finish_level79, mission_complete7, tutorial_hedge, enter_level85, finish_level85, enter_level99, finish_level99,
    chapter2_unlocked, tutorial_shell, enter_level114, finish_level114, tutorial_frost, enter_level148,
    finish_level148, tutorial_savethebee, enter_level214, finish_level214, enter_level268, tutorial_nomistake,
    /// <summary>
    /// FunnelsSave stops recording after level 322 is finished, so a step placed after this one
    /// could be lost unless its CloseFunnelLevel changes too.
    /// </summary>
    finish_level268, tutorial_hedgeboss, enter_level322, finish_level322,
}

public enum FunnelGroup { None, FTUE, Other, Init, Onboarding }
/// <summary>
/// The name is sent in lower case as the event's type, so renaming a member changes the reported
/// data.
/// </summary>
public enum FunnelStepType { None, Step, Popup, Loading, Level, Tutorial, Map, Mission }

public sealed class FunnelEvent(FunnelOnboardingStep step, FunnelStepType type) : BaseAnalitycsEvent("funnel", "1-0-1",
    100, ("funnel", "onboarding"), ("step", $"{step}"), ("type", $"{type}".ToLowerInvariant()),
    ("step_counter", (int)step))
{
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;
}
