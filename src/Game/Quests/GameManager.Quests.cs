namespace Zimoweave;

/// <summary>Quests and prizes on the map: the signs on their doors, and what comes by itself.</summary>
public sealed partial class GameManager
{
    private Countdown? newDay;

    private DailyQuestSave Quests => playerInfo.DailyQuests;

    public bool IsFirstQuestDay => DailyQuestSave.IsUnlocked && Quests.day == 0;

    /// <summary>On the first day the player is shown at once that a quest is done.</summary>
    public void CheckForFinishedQuests()
    {
        if (IsFirstQuestDay && Quests.HasAnyUnshownQuests) AddMapInteraction(new InteractionShowDailyQuestsLater());
    }

    /// <summary>Who wants to play on sees them first.</summary>
    public bool TryShowFirstDayFinishedQuests()
    {
        if (!IsFirstQuestDay || !Quests.HasAnyUnshownQuests) return false;
        RemoveMapInteractionType(typeof(InteractionShowDailyQuestsLater));
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "basic_info_map_quest"));
        return true;
    }

    /// <summary>Achievements behind it need no sign: they show themselves.</summary>
    public void RefreshQuestsIndicator() => AttentionIndicatorSpawner.Set(AttentionIndicatorType.Quests,
        DailyQuestSave.IsUnlocked && Quests.ShouldShowQuestsIndicator);

    /// <summary>Whoever has earned one is shown it.</summary>
    public void CheckForFinishedAchievements()
    {
        var achievements = playerInfo.Achievements;
        if (!AchievementsSave.IsUnlocked || !achievements.HasAnyContent) return;
        achievements.CheckAchievements();
        achievements.Save();
        if (achievements.HasClaimableAchievement) AddMapInteraction(new InteractionShowAchievementsPopupLater());
    }

    /// <summary>Is today's prize there? It shows itself when the game starts.</summary>
    public void CheckForDailyPrize()
    {
        playerInfo.DailyPrize.Init();
        bool waits = playerInfo.DailyPrize.currentPrizeAvailable;
        if (waits)
            PopupQueue.Instance.AddToActivePopup("daily_prize", () => playerInfo.DailyPrize.currentPrizeAvailable);
        AttentionIndicatorSpawner.Set(AttentionIndicatorType.DailyPrize, waits);
        AwaitDay();
    }

    private void AwaitDay()
    {
        newDay?.End();
        newDay = Until(Util.Day.AddDays(1), BeginDay, clock: () => Util.DateNow);
    }

    /// <summary>Another prize waits for certain: who has only looked on for a while sees the sign, too.</summary>
    private void BeginDay()
    {
        AwaitDay();
        CheckResetHelper();
        Server.Request(Server.GetInGameMessages());
        AttentionIndicatorSpawner.Set(AttentionIndicatorType.DailyPrize, DailyPrizeSave.IsUnlocked);
        ShowWhatIsDue();
    }
}
