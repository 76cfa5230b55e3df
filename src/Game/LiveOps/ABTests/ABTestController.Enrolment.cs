namespace Zimoweave;

/// <summary>Decides whether the player joins a test, in which group, and when to check again.</summary>
public sealed partial class ABTestController
{
    /// <summary>The last level after which tests are checked again.</summary>
    private const int RecheckMaxPassedLevels = 9;

    private bool recheckRunning;

    /// <summary>True if the player can join this test now, or is in it and still meets its conditions.</summary>
    private bool ShouldActivateABTest(ABTestConfig test)
    {
        if (!test.IsInState(ABTestData.State.Active) || IsWaitingForSegmentationMonetizationRow(test)) return false;
        var conditions = test.CustomConditions;
        if (!Groups.ContainsKey(test.Name))
        {
            if (IsExclusionGroupTaken(test.Name, conditions?.ExclusionGroup)) return false;
            if (conditions?.DependsOnAttribution == true && !AttributionManager.Instance.IsAttributionSettled)
                return false;
        }
        return conditions?.PassedConditions() != false;
    }

    /// <summary>True if the group for this test comes from the server and has not arrived yet.</summary>
    private static bool IsWaitingForSegmentationMonetizationRow(ABTestConfig test) =>
        test.Data.UsesSegmentationMonetizationGroup && !Groups.ContainsKey(test.Name)
        && !Player.SegmentationMonetizationSave.RowFoundThisSession;

    /// <summary>True if the player is in another test of the same exclusion group.</summary>
    private bool IsExclusionGroupTaken(string name, string? group)
    {
        if (string.IsNullOrWhiteSpace(group)) return false;
        var joined =
            Groups.Keys.Concat(CachedTests.Select(test => test.name)).Where(other => other != name).ToHashSet();
        return fetchedTests.Exists(other => joined.Contains(other.Name) && IsRunning(other) && IsInGroup(other));

        static bool IsRunning(ABTestConfig test) =>
            test.IsInState(ABTestData.State.Active) || test.IsInState(ABTestData.State.Paused);

        bool IsInGroup(ABTestConfig test) => string.Equals(
            test.CustomConditions?.ExclusionGroup?.Trim(), group.Trim(), StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>
    /// Returns the player's group in a test. Once assigned, it stays the same until the test is finished.
    /// </summary>
    private static int SetGroup(ABTestConfig test)
    {
        int suggested = test.SuggestedGroup;  // read first, because it throws if the test is damaged
        if (Groups.TryGetValue(test.Name, out int group)) return group;
        var segment = Player.SegmentationMonetizationSave;
        bool hasSegmentGroup = test.Data.UsesSegmentationMonetizationGroup && segment.RowFoundThisSession;
        return hasSegmentGroup ? segment.TestGroup : suggested;
    }

    // ---- checking again

    private bool CanRecheck => FetchComplete && !recheckRunning && HasUnjoinedActiveTest;

    private bool HasUnjoinedActiveTest => fetchedTests.Exists(test => test.IsInState(ABTestData.State.Active)
        && !Groups.ContainsKey(test.Name) && !IsWaitingForSegmentationMonetizationRow(test));

    /// <summary>Checks again which tests the player can join. Call it when more is known about the player.</summary>
    public void RecheckEnrollment()
    {
        if (CanRecheck) Init();
    }

    private void OnLevelEnded(LevelStats stats)
    {
        int playedLevel = stats.IsMode(GameMode.Regular) ? stats.levelNumber : 0;
        int level = Math.Max(Player.GetCurrentLevel(), playedLevel);
        if (level <= RecheckMaxPassedLevels && CanRecheck) Start(RecheckAfterAttribution());
    }

    private Steps RecheckAfterAttribution()
    {
        recheckRunning = true;
        try
        {
            if (AttributionManager.Instance.AFCampaignId == "")
                yield return Server.Start(Server.LoadServerAttribution());
            Init();
        }
        finally
        {
            recheckRunning = false;
        }
    }
}
