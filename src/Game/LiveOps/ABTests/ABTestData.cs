namespace Zimoweave;

/// <summary>An A/B test as stored for the player. Each group of players gets other values.</summary>
public sealed class ABTestData
{
    /// <summary>
    /// The states of a test. They are stored, sent and compared by name, so a state must never be renamed.
    /// </summary>
    public enum State { Inactive, Active, Finished, Paused }

    public string name = "";
    /// <summary>The player's group: an index in <see cref="variables"/>.</summary>
    public int group;
    /// <summary>The group whose variables everybody gets when the test is over.</summary>
    public int winningGroup;
    public string state = "", type = "";
    /// <summary>The variables of each group, by name.</summary>
    public List<Dictionary<string, string?>> variables = [];
    /// <summary>True if the group comes from <see cref="SegmentationMonetizationSave"/>.</summary>
    public bool UsesSegmentationMonetizationGroup;

    public bool IsInState(State expected) => state == expected.ToString();
}
