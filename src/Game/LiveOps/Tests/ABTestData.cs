namespace Zimoweave;

/// <summary>A test in which some players get other numbers than the rest, as this player holds it.</summary>
public sealed class ABTestData
{
    /// <summary>It is stored, sent and compared by name.</summary>
    public enum State { Inactive, Active, Finished, Paused }

    public string name = "";
    /// <summary>Which of the lists of variables is the player's.</summary>
    public int group;
    /// <summary>The one that everybody gets when the test is over.</summary>
    public int winningGroup;
    public string state = "", type = "";
    /// <summary>Values by name, for each group in order.</summary>
    public List<Dictionary<string, string?>> variables = [];
    /// <summary>The group is that of the player's <see cref="SegmentationMonetizationSave"/>.</summary>
    public bool UsesSegmentationMonetizationGroup;

    public bool Is(State asked) => state == asked.ToString();
}
