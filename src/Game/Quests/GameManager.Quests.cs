namespace Zimoweave;

/// <summary>Quests on the map: the badge on their door, and the first day's popup.</summary>
public sealed partial class GameManager
{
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

    public void RefreshQuestsIndicator()
    {
        if (DailyQuestSave.IsUnlocked && Quests.ShouldShowQuestsIndicator)
            AttentionIndicatorSpawner.AddIndicator(AttentionIndicatorType.Quests);
        else AttentionIndicatorSpawner.RemoveIndicator(AttentionIndicatorType.Quests);
    }
}
