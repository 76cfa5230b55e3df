namespace Zimoweave;

/// <summary>
/// What the support team or a link has given to this player. Each change is read as a whole, applied and saved, and
/// only then confirmed: one that can't be read changes nothing, and stays with the server.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>Rewards that are paid when the player next comes to the map.</summary>
    public List<Reward> CustomStashChange { get; private set; } = [];

    private string customStashText = "";

    private static WebServiceController Server => WebServiceController.Instance;
    private static SupportChangesSave SupportChanges => SaveSystem.GetData<SupportChangesSave>();

    /// <summary>Asks at the start and whenever the player comes back, but no more often than this.</summary>
    private static readonly TimeSpan supportPause = TimeSpan.FromMinutes(15);
    /// <summary>Who sets it back lets the next check ask at once.</summary>
    public DateTime lastSupportToolChangesCheck;

    public void CheckSupportToolChanges()
    {
        if (!Util.IsInternetEnabled || (Util.DateNow - lastSupportToolChangesCheck).Duration() < supportPause) return;
        lastSupportToolChangesCheck = Util.DateNow;
        Server.Request(Server.GetSupportToolChanges());
    }

    public void SetSupportToolChanges(IReadOnlyDictionary<string, string> changes)
    {
        Apply("rewards", value =>
            (CustomStashChange, customStashText) = (ServerList.Read<List<Reward>>(value, "gifts") ?? [], value));
        Apply("forceSetProgress", value => ForceSetProgress(int.Parse(value), value));
        Apply("forceSetHotStreak", value => ForceSetHotStreak(int.Parse(value), value));

        void Apply(string key, Action<string> apply)
        {
            if (changes.GetValueOrDefault(key) is not { Length: > 0 } value) return;
            DebugLogger.Log(LoggingTopic.Backend, $"SUPPORT TOOL CHANGES {key} = {value}");
            if (SupportChanges.Done.GetValueOrDefault(key) == value) Confirm(key);      // it wasn't heard the last time
            else Log.Guard(() => apply(value), key);
        }
    }

    /// <summary>A change and the note of it reach the disk together; only then the server hears of it.</summary>
    private void Note(string key, string value)
    {
        SupportChanges.Done[key] = value;
        SupportChanges.Save();
    }

    private static void Confirm(string key)
    {
        SaveSystem.ForceFlaggedSaves();
        Server.Request(Server.SupportToolChangeDone(key));
    }

    private void ForceSetProgress(int level, string text)
    {
        if (level < 0 || level > maxLevel) throw new ArgumentOutOfRangeException(nameof(level), level, "No such level");
        LastLevelCompleted = level;
        playerInfo.SetLevelAndChapter(level + 1, false);
        playerInfo.Levels.timesSet++;
        playerInfo.Tutorials.MarkTutorialsCompletedUpToLevel(level);
        Note("forceSetProgress", text);
        Confirm("forceSetProgress");
        Server.Changed(playerInfo.Levels, playerInfo.Chapters, playerInfo.Tutorials);
        Server.StartAnew();
    }

    private void ForceSetHotStreak(int count, string text)
    {
        StreakController.Instance.LevelsPassedCount = Math.Max(0, count);
        playerInfo.Achievements.CheckAchievements();
        Note("forceSetHotStreak", text);
        Confirm("forceSetHotStreak");
        Server.Changed(playerInfo.Levels);
    }

    /// <summary>Gives what is positive, takes what is negative, and shows the gifts.</summary>
    private void ClaimSupportToolRewards()
    {
        if (CustomStashChange.Count == 0) return;
        var changes = CustomStashChange;
        CustomStashChange = [];
        const string location = "player_support_custom_reward";
        using (SaveSystem.Hold(this, "support rewards"))
        {
            Note("rewards", customStashText);
            AnalyticsController.Instance.CreateNewGroup();
            foreach (var reward in changes)
                if (reward.amount > 0) playerInfo.Currencies.Increase(reward.type, reward.amount, "suport", location);
                else playerInfo.Currencies.Decrease(reward.type, -reward.amount, "Suport", location);
            AnalyticsController.Instance.CloseCurrentGroup();
        }
        Confirm("rewards");
        List<Reward> gifts = [.. changes.Where(reward => reward.amount > 0)];
        if (gifts.Count > 0) PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam(gifts));
    }

    /// <summary>Rewards that came by a link are shown before everything else.</summary>
    public void CheckDeepLinkReward()
    {
        if (!playerInfo.Settings.HasPendingDeepLinkRewards) return;
        AddMapInteraction(new InteractionDeepLinkRewards());
        if (mapState == SelectLevelState.Player) RunMapInteractionQueue();
    }
}
