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
        return Enumerable.Range(1, ranks).ToDictionary(rank => rank, rank => DressOf(prize(rank))).GetValueOrDefault;

        BoxesRank? DressOf(List<Reward>? won)
        {
            if (won is not { Count: > 0 }) return null;
            if (!kinds.Exists(won.SequenceEqual)) kinds.Add(won);
            return (BoxesRank)Math.Min(kinds.FindIndex(won.SequenceEqual) + 1, (int)BoxesRank.Poor);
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
            (number.Offset, number.Color, number.OutlineColor, number.OutlineWidth) = box == null
                ? (default(Vector2), color, default(Color), 0) : (new(0, 22), Palette.Paper, Tone.Warm.Rim, 7);
        }
    }

    /// <summary>Marks the gift box as taken.</summary>
    public void ShowTaken() => Add(new Icon("check-mark-button", 72) { Offset = new(0, -22) });
}
