namespace Zimoweave;

/// <summary>The gift box of a rank. Pressing it shows what is inside.</summary>
public sealed class RankBox : ZimoButton
{
    public readonly BoxesRank Style;
    /// <summary>True if the player gets this box.</summary>
    public bool IsMine { get; init; }

    public RankBox(BoxesRank dress, Func<List<Reward>?> prize, float size)
    {
        Style = dress;
        Width = size;
        Height = size;
        Add(new RewardBoxSkin(size, dress));
        OnPointerDownAction = () => RewardPreview.Show(this, prize() ?? []);
    }

    /// <summary>
    /// Returns how the gift box of each rank looks. Equal prizes look the same, and ranks without a prize have no box.
    /// </summary>
    public static Func<int, BoxesRank?> GetStyles(int ranks, Func<int, List<Reward>?> prize)
    {
        List<List<Reward>> kinds = [];
        Dictionary<int, BoxesRank?> styles = [];
        for (int rank = 1; rank <= ranks; rank++) styles[rank] = StyleOf(prize(rank));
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

/// <summary>The number of a rank. If the rank has a prize, the number stands on its gift box.</summary>
public sealed class RankBadge : Node
{
    private readonly Func<int, BoxesRank?> boxStyleOf;
    private readonly Func<int, List<Reward>?> prize;
    private readonly Color color;
    private readonly bool isMine;
    private readonly Label number = new("") { FontSize = 54, Weight = 800, Touchable = false };
    private RankBox? box;

    public RankBadge(int rank, Func<int, BoxesRank?> dress, Func<int, List<Reward>?> prize, Color color,
        bool isMine = false)
    {
        this.boxStyleOf = dress;
        this.prize = prize;
        this.color = color;
        this.isMine = isMine;
        Width = 112;
        Height = 112;
        Add(number);
        Rank = rank;
    }

    /// <summary>
    /// Sets the number, and the gift box that belongs to it. While the player's row moves, both change with every rank.
    /// </summary>
    public int Rank
    {
        set
        {
            if (number.Text == $"{value}") return;
            number.Text = $"{value}";
            box?.Remove();
            box = boxStyleOf(value) is { } skin
                ? Add(new RankBox(skin, () => prize(value), 112) { IsMine = isMine }, at: 0) : null;
            bool hasBox = box != null;
            number.Offset = hasBox ? new(0, 22) : default;
            number.Color = hasBox ? Palette.Paper : color;
            number.OutlineColor = hasBox ? Tone.Warm.Rim : default;
            number.OutlineWidth = hasBox ? 7 : 0;
        }
    }

    /// <summary>Marks the gift box as taken.</summary>
    public void ShowTaken() => Add(new Icon("check-mark-button", 72) { Offset = new(0, -22) });
}
