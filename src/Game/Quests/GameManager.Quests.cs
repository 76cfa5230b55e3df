namespace Zimoweave;

/// <summary>
/// Quests and daily prizes on the map: the signs on their buttons, and the popups that open by themselves.
/// </summary>
public sealed partial class GameManager
{
    private Countdown? newDayCountdown;
    /// <summary>The midnight to which <see cref="newDayCountdown"/> runs, in local time.</summary>
    private DateTime newDay;

    private DailyQuestSave Quests => Player.DailyQuests;

    public bool IsFirstQuestDay => DailyQuestSave.IsUnlocked && Quests.day == 0;

    /// <summary>Opens the quests when one has been completed, but only on the first day.</summary>
    public void CheckForFinishedQuests()
    {
        if (IsFirstQuestDay && Quests.HasAnyUnshownQuests) AddMapInteraction(new InteractionShowDailyQuestsLater());
    }

    /// <summary>
    /// On the first day, shows completed quests before the next level starts. Returns true if the popup was opened.
    /// </summary>
    public bool TryShowFirstDayFinishedQuests()
    {
        if (!IsFirstQuestDay || !Quests.HasAnyUnshownQuests) return false;
        RemoveMapInteractionType(typeof(InteractionShowDailyQuestsLater));
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "basic_info_map_quest"));
        return true;
    }

    /// <summary>
    /// Shows or hides the sign on the quests' button. Achievements on the other page need no sign, because they open by
    /// themselves.
    /// </summary>
    public void RefreshQuestsIndicator() => AttentionIndicatorSpawner.Set(AttentionIndicatorType.Quests,
        DailyQuestSave.IsUnlocked && Quests.ShouldShowQuestsIndicator);

    /// <summary>Opens the achievements if one of them can be claimed.</summary>
    public void CheckForFinishedAchievements()
    {
        var achievements = Player.Achievements;
        if (!AchievementsSave.IsUnlocked || !achievements.HasAnyContent) return;
        achievements.CheckAchievements();
        achievements.Save();
        if (achievements.HasClaimableAchievement) AddMapInteraction(new InteractionShowAchievementsPopupLater());
    }

    /// <summary>Checks whether today's prize is available. Its popup opens by itself when the game starts.</summary>
    public void CheckForDailyPrize()
    {
        Player.DailyPrize.Init();
        bool isPrizeAvailable = Player.DailyPrize.currentPrizeAvailable;
        if (isPrizeAvailable)
            PopupQueue.Instance.AddToActivePopup("daily_prize", () => Player.DailyPrize.currentPrizeAvailable);
        AttentionIndicatorSpawner.Set(AttentionIndicatorType.DailyPrize, isPrizeAvailable);
        ScheduleNewDay();
    }

    private void ScheduleNewDay()
    {
        // After a sleep, other checks may come first. The countdown must still call OnNewDay, in this frame.
        bool isOver = newDayCountdown is { Ended: false } && newDay <= Util.DateNow;
        if (isOver) return;
        newDayCountdown?.End();
        newDay = Util.Day.AddDays(1);
        newDayCountdown = CountDownTo(newDay, OnNewDay, clock: () => Util.DateNow);
    }

    /// <summary>Gives the player new hints on each new day.</summary>
    public void CheckResetHelper()
    {
        var lastDay = Player.LastDatePlayed;
        if (Util.CorrectFutureDay(ref lastDay)) Player.LastDatePlayed = lastDay;
        if (Util.Day <= lastDay.Date) return;
        Player.Levels.HardLevelHelpersLeft = HelperRules.HardLevelDailyAmount;
        Player.Levels.OtherLevelHelpersLeft = HelperRules.OtherLevelsDailyAmount;
        Player.Levels.Save();
        Player.LastDatePlayed = Util.Day;
    }

    /// <summary>
    /// Called at midnight. There is certainly a new prize, so its sign appears even if the player has been idle for a
    /// while.
    /// </summary>
    private void OnNewDay()
    {
        ScheduleNewDay();
        CheckResetHelper();
        Server.Request(Server.GetInGameMessages());
        AttentionIndicatorSpawner.Set(AttentionIndicatorType.DailyPrize, DailyPrizeSave.IsUnlocked);
        ShowDueInteractions();
    }
}
