namespace Zimoweave;

/// <summary>What is in a box that is still closed, in a bubble above it.</summary>
public static class RewardPeek
{
    /// <param name="lower">So far below the upper edge of the box.</param>
    public static ToolTipBubble Show(Node box, IEnumerable<Reward> rewards, float lower = 0) =>
        ToolTipBubble.ShowToolTip(string.Join("   ", rewards.Select(Written)),
            box.ToScreen(new(box.Extent.X / 2, lower)));

    private static string Written(Reward reward)
    {
        (string icon, string says) = reward.Seen();
        return $"<icon={icon}> {says}".TrimEnd();
    }
}
