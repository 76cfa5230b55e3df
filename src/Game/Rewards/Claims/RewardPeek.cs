namespace Zimoweave;

/// <summary>What is in a box that is still closed, in a bubble above it.</summary>
public static class RewardPeek
{
    public static ToolTipBubble Show(Node box, IEnumerable<Reward> rewards) => ToolTipBubble.ShowToolTip(
        string.Join("   ", rewards.Select(Written)), box.ToScreen(new(box.Extent.X / 2, 0)));

    private static string Written(Reward reward) =>
        $"<icon={GameConstants.GetIconFor(reward.type, reward.amount)}> {Numbers.Written(reward.amount)}";
}
