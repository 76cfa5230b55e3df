namespace Zimoweave;

/// <summary>The number of a rank. If the rank has a prize, the number stands on its gift box.</summary>
public sealed class RankBadge : Node
{
    private readonly Func<int, BoxesRank?> boxStyleOf;
    private readonly Func<int, List<Reward>?> getPrize;
    private readonly Color colour;
    private readonly bool isMine;
    private readonly Label number = new("") { FontSize = 54, Weight = 800, Touchable = false };
    private RankBox? box;

    public RankBadge(int rank, Func<int, BoxesRank?> boxStyleOf, Func<int, List<Reward>?> getPrize, Color colour,
        bool isMine = false)
    {
        this.boxStyleOf = boxStyleOf;
        this.getPrize = getPrize;
        this.colour = colour;
        this.isMine = isMine;
        Size = 112;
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
            box = boxStyleOf(value) is { } style
                ? Add(new RankBox(style, () => getPrize(value), 112) { IsMine = isMine }, at: 0) : null;
            bool hasBox = box != null;
            number.Offset = hasBox ? new(0, 22) : default;
            number.Colour = hasBox ? Palette.Paper : colour;
            number.OutlineColour = hasBox ? Tone.Warm.Rim : isMine ? Tone.Blue.Rim : default;
            number.OutlineWidth = 7;
        }
    }

    /// <summary>Marks the gift box as taken.</summary>
    public void ShowTaken() => Add(new Icon("check-mark-button", 72) { Offset = new(0, -22) });
}
