namespace Zimoweave;

/// <summary>
/// Applies gifts and changes from the support team, and gifts from links. Each change is read completely, applied and
/// saved, and only then confirmed to the server. If a change can't be read, nothing happens and it stays on the server.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>Rewards that are paid when the player next comes to the map.</summary>
    public List<Reward> CustomStashChange { get; private set; } = [];

    /// <summary>
    /// The server's text of <see cref="CustomStashChange"/>, by which a later reply with the same rewards is
    /// recognised.
    /// </summary>
    private string customStashText = "";

    private static WebServiceController Server => WebServiceController.Instance;
    private static SupportChangesSave SupportChanges => SaveSystem.GetData<SupportChangesSave>();

    /// <summary>
    /// The shortest time between two requests for changes. They are made at the start and when the player comes back.
    /// </summary>
    private static readonly TimeSpan supportCheckInterval = TimeSpan.FromMinutes(15);
    /// <summary>When the server was last asked for changes. Reset it to let the next check ask at once.</summary>
    public DateTime lastSupportToolChangesCheck;

    /// <summary>Asks the server for changes, unless it was asked a short time ago.</summary>
    public void CheckSupportToolChanges()
    {
        if (!Util.IsInternetEnabled || (Util.DateNow - lastSupportToolChangesCheck).Duration() < supportCheckInterval)
            return;
        lastSupportToolChangesCheck = Util.DateNow;
        Server.Request(Server.GetSupportToolChanges());
    }

    /// <summary>Makes the changes in a reply of the server. Gifts wait until the player is on the map.</summary>
    public void SetSupportToolChanges(IReadOnlyDictionary<string, string> changes)
    {
        Apply("rewards", value =>
        {
            CustomStashChange = ServerListReader.Read<List<Reward>>(value, "gifts") ?? [];
            customStashText = value;
        });
        Apply("forceSetProgress", value => ForceSetProgress(int.Parse(value), value));
        Apply("forceSetHotStreak", value => ForceSetHotStreak(int.Parse(value), value));

        void Apply(string key, Action<string> apply)
        {
            if (changes.GetValueOrDefault(key) is not { Length: > 0 } value) return;
            DebugLogger.Log(LoggingTopic.Backend, $"SUPPORT TOOL CHANGES {key} = {value}");
            // If the change was made before, the server hasn't got the confirmation.
            if (SupportChanges.Done.GetValueOrDefault(key) == value) Confirm(key);
            else Log.Guard(() => apply(value), key);
        }
    }

    /// <summary>
    /// Forgets gifts that weren't paid yet, because the player may have got them on another device meanwhile. If not,
    /// the server tells of them again.
    /// </summary>
    internal void ForgetUnpaidGifts()
    {
        if (CustomStashChange.Count == 0) return;
        CustomStashChange = [];
        lastSupportToolChangesCheck = default;
    }

    /// <summary>
    /// Marks a change as made. The change and this mark are saved together, before the server is told.
    /// </summary>
    private void MarkChangeDone(string key, string value)
    {
        SupportChanges.Done[key] = value;
        SupportChanges.Save();
    }

    private static void Confirm(string key)
    {
        SaveSystem.ForceFlaggedSaves();
        Server.Request(Server.SupportToolChangeDone(key));
    }

    private void ForceSetProgress(int level, string originalText)
    {
        if (level < 0 || level > maxLevel) throw new ArgumentOutOfRangeException(nameof(level), level, "No such level");
        LastLevelCompleted = level;
        Player.SetLevelAndChapter(level + 1, false);
        Player.Levels.timesSet++;
        Player.Tutorials.MarkTutorialsCompletedUpToLevel(level);
        MarkChangeDone("forceSetProgress", originalText);
        Confirm("forceSetProgress");
        Server.Upload(Player.Levels, Player.Chapters, Player.Tutorials);
        Server.RestartGame();
    }

    private void ForceSetHotStreak(int count, string originalText)
    {
        StreakController.Instance.LevelsPassedCount = Math.Max(0, count);
        Player.Achievements.CheckAchievements();
        MarkChangeDone("forceSetHotStreak", originalText);
        Confirm("forceSetHotStreak");
        Server.Upload(Player.Levels);
    }

    /// <summary>
    /// Adds the positive amounts to the wallet, takes the negative ones from it, and shows the gifts.
    /// </summary>
    private void ClaimSupportToolRewards()
    {
        if (CustomStashChange.Count == 0) return;
        var changes = CustomStashChange;
        CustomStashChange = [];
        const string location = "player_support_custom_reward";
        using (SaveSystem.DelaySaving(this, "support rewards"))
        {
            MarkChangeDone("rewards", customStashText);
            AnalyticsController.Instance.CreateNewGroup();
            foreach (var reward in changes)
            {
                // Analytics knows these reasons in exactly this spelling.
                if (reward.amount > 0) Player.Currencies.Increase(reward.type, reward.amount, "suport", location);
                else Player.Currencies.Decrease(reward.type, -reward.amount, "Suport", location);
            }
            AnalyticsController.Instance.CloseCurrentGroup();
        }
        Confirm("rewards");
        List<Reward> gifts = [.. changes.Where(reward => reward.amount > 0)];
        if (gifts.Count > 0) PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam(gifts));
    }

    /// <summary>Shows rewards from links as soon as the player can act on the map, before everything else.</summary>
    public void CheckDeepLinkReward()
    {
        if (!Player.Settings.HasPendingDeepLinkRewards) return;
        AddMapInteraction(new InteractionDeepLinkRewards());
        if (mapState == SelectLevelState.Player) RunMapInteractionQueue();
    }
}
