namespace Zimoweave;

/// <summary>The gift box of a rank. Pressing it shows what is inside.</summary>
public sealed class RankBox : ZimoButton
{
    public readonly BoxesRank Style;
    /// <summary>True if the player gets this box.</summary>
    public bool IsMine { get; init; }

    public RankBox(BoxesRank style, Func<List<Reward>?> getPrize, float size)
    {
        Style = style;
        Size = size;
        Add(new RewardBoxSkin(size, style));
        OnPointerDownAction = () => RewardPreview.Show(this, getPrize() ?? []);
    }

    /// <summary>Creates the box with the prize of a rank. Returns null if there is no prize.</summary>
    public static RankBox? Of(int rank, Func<int, List<Reward>?> getPrize, float size) =>
        getPrize(rank) is { Count: > 0 } ? new RankBox((BoxesRank)rank, () => getPrize(rank), size) : null;

    /// <summary>
    /// Returns how the gift box of each rank looks. Equal prizes look the same, and ranks without a prize have no box.
    /// </summary>
    public static Func<int, BoxesRank?> GetStyles(int ranks, Func<int, List<Reward>?> getPrize)
    {
        List<List<Reward>> kinds = [];
        Dictionary<int, BoxesRank?> styles = [];
        for (int rank = 1; rank <= ranks; rank++) styles[rank] = StyleOf(getPrize(rank));
        return rank => styles.GetValueOrDefault(rank);

        BoxesRank? StyleOf(List<Reward>? rewards)
        {
            if (rewards is not { Count: > 0 }) return null;
            if (!kinds.Exists(rewards.SequenceEqual)) kinds.Add(rewards);
            int kind = kinds.FindIndex(rewards.SequenceEqual) + 1;
            return (BoxesRank)Math.Min(kind, (int)BoxesRank.Poor);
        }
    }
}
