namespace Zimoweave.Gallery;

/// <summary>Quests, achievements, daily prizes and streaks.</summary>
public sealed class Quests : Page
{
    private static readonly DateTime noon = new DateTime(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);

    private static DailyQuestSave QuestSave => Player.DailyQuests;

    public Quests()
    {
        PlayQuests("quests first day", 7, 0, 2.2f);
        PlayQuests("quests first day claimed", 7, 0, 2.2f, nextSteps: host => Tap(host, "claim", 5));
        PlayQuests("quests some done", 40, 4, 2);
        PlayQuests("quests climbing", 40, 4, .9f);
        PlayQuests("quests all done", 40, 3, 3.5f, () => QuestSave.Quests!.ForEach(CompleteQuest));
        PlayQuests("quests claim", 40, 4, 2, nextSteps: host => Tap(host, "claim", .8f));
        PlayQuests("quests claim flies", 40, 4, 2, nextSteps: host => Tap(host, "claim", 1.9f));
        PlayQuests("quests gift ready", 40, 3, 3, ClaimAll);
        PlayQuests("quests gift opens", 40, 3, 3, ClaimAll, host => Tap(host, "master", 1.25f));
        PlayQuests("quests gift opened", 40, 3, 3, ClaimAll, host => Tap(host, "master", 3));
        PlayQuests("quests gift taken", 40, 3, 2, () =>
        {
            ClaimAll();
            QuestSave.ClaimMasterRewards();
        });

        PlayAchievements("achievements some", 1.5f);
        PlayAchievements("achievements opens", 1.8f, CustomStat.EnergySpent, 1000);
        PlayAchievements("achievements won", 4.5f, CustomStat.EnergySpent, 1000, host => Tap(host, "continue", 2.4f));
        PlayAchievements("achievements locked", .6f, areLocked: true);

        ShowPopup("survey", PopupType.Survey);
        Play("streak explained", host =>
        {
            OpenMap(host, 40, 4);
            SetHotStreak(7);
            PopupManager.Instance.ShowPopupNow(PopupType.HotStreak);
            host.Run(2.2f);
        });
        Play("streak before a level", host =>
        {
            OpenMap(host, 100, 4);
            SetHotStreak(7);
            PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
            host.Run(2);
        });
        Play("streak doubled", host =>
        {
            OpenMap(host, 100, 4);
            SetHotStreak(7);
            DoubleCoins();
            PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
            host.Run(2);
        });
        PlayWithStreak("streak after a level", 100, () => Game.EndGame(true), 4.5f);
        PlayWithStreak("streak doubled after a level", 100, () =>
        {
            DoubleCoins();
            Game.EndGame(true);
        }, 4.5f);
        PlayWithStreak("streak grows", 40, () => Game.EndGame(true), 2.75f);
        PlayWithStreak("streak at stake", 40, () => PopupManager.Instance.ShowPopupNow(PopupType.GamePause), 1.5f);

        PlayPrize("prize first day", 1, 1, 1.2f);
        PlayPrize("prize grows", 4, 4, .95f);
        PlayPrize("prize leaps", 4, 4, 2.2f);
        PlayPrize("prize taken", 4, 4, 6);
        PlayPrize("prize seventh day", 7, 7, 6);
        PlayPrize("prize milestone", 10, 10, 4.4f);
        PlayPrize("prize second month", 39, 39, 6);
    }

    private static void SetHotStreak(int wins)
    {
        HotStreakController.Instance.DbData =
            new() { streakBaseCoinValue = 1, streakLevelStep = 2, streakLevelRewards = [2, 3, 4, 5, 6] };
        StreakController.Instance.LevelsPassedCount = wins;
        HotStreakController.Instance.CheckActive();
    }

    private static void DoubleCoins()
    {
        Player.AdsSave.Init();
        Player.AdsSave.CoinMultiplierAdData.StartMultiplier();
    }

    private void PlayWithStreak(string name, int level, Action action, float seconds) => Play(name, host =>
    {
        StreakController.Instance.Init();
        OpenLevel(host, level);
        SetHotStreak(7);
        action();
        host.Run(seconds);
    });

    private void PlayAchievements(string name, float seconds, CustomStat stat = default, int amount = 0,
        Action<HeadlessHost>? nextSteps = null, bool areLocked = false) => Play(name, host =>
    {
        OpenMap(host, areLocked ? 40 : 150, 4);
        var record = Player.Achievements;
        record.Init();
        record.AddStat(CustomStat.HotStreakLevelsPassed, 3);
        record.AddStat(CustomStat.RegularTiles, 1420);
        record.AddStat(CustomStat.ShovelsUsed, 200);
        for (int i = 0; i < 3; i++)
        {
            record.CheckAchievements();
            foreach (var won in record.GetActiveAchievements()) record.ClaimAchievement(won);
        }
        record.AddStat(stat, amount);
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests, areLocked ? null : PopupType.Achievements);
        host.Run(seconds);
        if (areLocked) host.Tap(host.App.Root.Find<ShowQuestsPopup>()!.All<Tab>().Last());
        host.Run(.3f);
        nextSteps?.Invoke(host);
    });

    /// <summary>Adds a picture of the daily prize, after a number of days in a row.</summary>
    private void PlayPrize(string name, int streak, int highest, float seconds) => Play(name, host =>
    {
        OpenMap(host, 40, 0);
        PrizeSave.streak = streak;
        PrizeSave.highestStreak = highest;
        PrizeSave.currentPrizeAvailable = true;
        PrizeSave.showFirstWeek = true;
        PrizeSave.availableSpecialDay = streak == 10 ? 10 : 0;
        PopupManager.Instance.ShowPopupNow(PopupType.DailyPrize);
        host.Run(seconds);
    });

    private static DailyPrizeSave PrizeSave => Player.DailyPrize;

    private static void CompleteQuest(DailyQuestState quest) => quest.RaiseScoreTo(quest.requiredScore);

    private static void ClaimAll()
    {
        QuestSave.Quests!.ForEach(CompleteQuest);
        foreach (var quest in QuestSave.Quests!) QuestSave.ClaimReward(quest);
    }

    private static void Tap(HeadlessHost host, string button, float seconds)
    {
        host.Tap(host.App.Root.Find<BigButton>(button)!);
        host.Run(seconds);
    }

    /// <summary>Adds a picture of the quests on the map, on one of the player's first days.</summary>
    private void PlayQuests(string name, int level, int day, float seconds, Action? prepare = null,
        Action<HeadlessHost>? nextSteps = null) => Play(name, host =>
    {
        OpenMap(host, level, day);
        if (day > 0)
        {
            CompleteQuest(QuestSave.Quests![0]);
            QuestSave.Quests![1].RaiseScoreTo(QuestSave.Quests![1].requiredScore * 2 / 3);
        }
        prepare?.Invoke();
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        host.Run(seconds);
        nextSteps?.Invoke(host);
    });

    private static void OpenMap(HeadlessHost host, int level, int day)
    {
        host.App.Clock = () => noon.AddDays(-day);
        Player.SetLevelAndChapter(level, false);
        Player.Currencies.Increase(Consumable.Coin, 1240, "gallery", "");
        for (int i = 0; i <= day; i++)
        {
            var now = noon.AddDays(i - day);
            host.App.Clock = () => now;
            QuestSave.Init();
        }
        QuestSave.ShowDailyQuestTutorial = day == 0;
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(2);
        Game.ClearMapInteractions();
        PopupManager.Instance.CloseAllPopups();
        host.Run(1);
    }
}
