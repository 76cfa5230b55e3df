namespace Zimoweave;

/// <summary>The gift box of a place: a touch tells what is inside.</summary>
public sealed class RankBox : ZimoButton
{
    public readonly BoxesRank Dress;
    /// <summary>It is for the player.</summary>
    public bool IsMine { get; init; }

    public RankBox(BoxesRank dress, Func<List<Reward>?> prize, float size)
    {
        (Dress, Width, Height) = (dress, size, size);
        Add(new RewardBoxSkin(size, dress));
        OnPointerDownAction = () => RewardPeek.Show(this, prize() ?? []);
    }

    /// <summary>The boxes of a board by rank: equal prizes look alike, and who wins nothing has none.</summary>
    public static Func<int, BoxesRank?> Dresses(int ranks, Func<int, List<Reward>?> prize)
    {
        var prizes = Enumerable.Range(1, ranks).Select(prize).Distinct().Where(won => won is { Count: > 0 }).ToList();
        return rank => prizes.IndexOf(prize(rank)) is >= 0 and var at ? (BoxesRank)Math.Min(at + 1, 6) : null;
    }
}

/// <summary>The number of a place; one that is paid stands on its gift box.</summary>
public sealed class RankBadge : Node
{
    private readonly Label number;

    public RankBadge(int rank, BoxesRank? dress, Func<List<Reward>?> prize, Color color, bool isMine = false)
    {
        (Width, Height) = (112, 112);
        if (dress is { } skin) Add(new RankBox(skin, prize, 112) { IsMine = isMine });
        number = Add(new Label($"{rank}") { FontSize = 54, Weight = 800, Color = color, Touchable = false });
        if (dress != null)
            (number.Offset, number.Color, number.Outline, number.OutlineWidth) =
                (new(0, 22), Palette.Paper, Tone.Warm.Rim, 7);
    }

    /// <summary>While a row travels, it counts.</summary>
    public int Rank { set => number.Text = $"{value}"; }
}
