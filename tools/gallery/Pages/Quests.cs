namespace Zimoweave.Gallery;

/// <summary>Quests, achievements, daily prizes and streaks.</summary>
public sealed class Quests : Page
{
    private static readonly DateTime noon = new DateTime(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);

    private static DailyQuestSave Record => Player.DailyQuests;

    public Quests()
    {
        Open("quests first day", 7, 0, 2.2f);
        Open("quests first day claimed", 7, 0, 2.2f, then: host => Tap(host, "claim", 5));
        Open("quests some done", 40, 4, 2);
        Open("quests climbing", 40, 4, .9f);
        Open("quests all done", 40, 3, 3.5f, () => Record.Quests!.ForEach(CompleteQuest));
        Open("quests claim", 40, 4, 2, then: host => Tap(host, "claim", .8f));
        Open("quests claim flies", 40, 4, 2, then: host => Tap(host, "claim", 1.9f));
        Open("quests gift ready", 40, 3, 3, AllClaimed);
        Open("quests gift opens", 40, 3, 3, AllClaimed, host => Tap(host, "master", 1.25f));
        Open("quests gift opened", 40, 3, 3, AllClaimed, host => Tap(host, "master", 3));
        Open("quests gift taken", 40, 3, 2, () =>
        {
            AllClaimed();
            Record.ClaimMasterRewards();
        });

        Achievements("achievements some", 1.5f);
        Achievements("achievements opens", 1.8f, CustomStat.EnergySpent, 1000);
        Achievements("achievements won", 4.5f, CustomStat.EnergySpent, 1000, host => Tap(host, "continue", 2.4f));
        Achievements("achievements locked", .6f, level: 40);

        Popup("survey", PopupType.Survey);
        Play("streak explained", host =>
        {
            OnMap(host, 40, 4);
            SetHotStreak(7);
            PopupManager.Instance.ShowPopupNow(PopupType.HotStreak);
            host.Run(2.2f);
        });
        Play("streak before a level", host =>
        {
            OnMap(host, 100, 4);
            SetHotStreak(7);
            PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
            host.Run(2);
        });
        Play("streak doubled", host =>
        {
            OnMap(host, 100, 4);
            SetHotStreak(7);
            Double();
            PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
            host.Run(2);
        });
        WithStreak("streak after a level", 100, () => Game.EndGame(true), 4.5f);
        WithStreak("streak doubled after a level", 100, () =>
        {
            Double();
            Game.EndGame(true);
        }, 4.5f);
        WithStreak("streak grows", 40, () => Game.EndGame(true), 2.75f);
        WithStreak("streak at stake", 40, () => PopupManager.Instance.ShowPopupNow(PopupType.GamePause), 1.5f);

        Prize("prize first day", 1, 1, 1.2f);
        Prize("prize grows", 4, 4, .95f);
        Prize("prize leaps", 4, 4, 2.2f);
        Prize("prize taken", 4, 4, 6);
        Prize("prize seventh day", 7, 7, 6);
        Prize("prize milestone", 10, 10, 4.4f);
        Prize("prize second month", 39, 39, 6);
    }

    private static void SetHotStreak(int wins)
    {
        HotStreakController.Instance.DbData =
            new() { streakBaseCoinValue = 1, streakLevelStep = 2, streakLevelRewards = [2, 3, 4, 5, 6] };
        StreakController.Instance.LevelsPassedCount = wins;
        HotStreakController.Instance.CheckActive();
    }

    private static void Double()
    {
        Player.AdsSave.Init();
        Player.AdsSave.CoinMultiplierAdData.StartMultiplier();
    }

    private void WithStreak(string name, int level, Action happens, float after) => Play(name, host =>
    {
        StreakController.Instance.Init();
        OpenLevel(host, level);
        SetHotStreak(7);
        happens();
        host.Run(after);
    });

    private void Achievements(string name, float after, CustomStat stat = default, int amount = 0,
        Action<HeadlessHost>? then = null, int level = 150) => Play(name, host =>
    {
        OnMap(host, level, 4);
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
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests, level == 150 ? PopupType.Achievements : null);
        host.Run(after);
        if (level < 150) host.Tap(host.App.Root.Find<ShowQuestsPopup>()!.All<Tab>().Last());
        host.Run(.3f);
        then?.Invoke(host);
    });

    /// <summary>Adds a picture of the daily prize, after a number of days in a row.</summary>
    private void Prize(string name, int streak, int highest, float after) => Play(name, host =>
    {
        OnMap(host, 40, 0);
        Prizes.streak = streak;
        Prizes.highestStreak = highest;
        Prizes.currentPrizeAvailable = true;
        Prizes.showFirstWeek = true;
        Prizes.availableSpecialDay = streak == 10 ? 10 : 0;
        PopupManager.Instance.ShowPopupNow(PopupType.DailyPrize);
        host.Run(after);
    });

    private static DailyPrizeSave Prizes => Player.DailyPrize;

    private static void CompleteQuest(DailyQuestState quest) => quest.RaiseScoreTo(quest.requiredScore);

    private static void AllClaimed()
    {
        Record.Quests!.ForEach(CompleteQuest);
        foreach (var quest in Record.Quests!) Record.ClaimReward(quest);
    }

    private static void Tap(HeadlessHost host, string button, float after)
    {
        host.Tap(host.App.Root.Find<BigButton>(button)!);
        host.Run(after);
    }

    /// <summary>Adds a picture of the quests on the map, on one of the player's first days.</summary>
    private void Open(string name, int level, int day, float after, Action? before = null,
        Action<HeadlessHost>? then = null) => Play(name, host =>
    {
        OnMap(host, level, day);
        if (day > 0)
        {
            CompleteQuest(Record.Quests![0]);
            Record.Quests![1].RaiseScoreTo(Record.Quests![1].requiredScore * 2 / 3);
        }
        before?.Invoke();
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        host.Run(after);
        then?.Invoke(host);
    });

    private static void OnMap(HeadlessHost host, int level, int day)
    {
        host.App.Clock = () => noon.AddDays(-day);
        Player.SetLevelAndChapter(level, false);
        Player.Currencies.Increase(Consumable.Coin, 1240, "gallery", "");
        for (int i = 0; i <= day; i++)
        {
            var now = noon.AddDays(i - day);
            host.App.Clock = () => now;
            Record.Init();
        }
        Record.ShowDailyQuestTutorial = day == 0;
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(2);
        Game.ClearMapInteractions();
        PopupManager.Instance.CloseAllPopups();
        host.Run(1);
    }
}
