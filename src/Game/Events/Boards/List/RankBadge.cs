namespace Zimoweave;

/// <summary>The gift box of a place: a touch tells what is inside.</summary>
public sealed class RankBox : ZimoButton
{
    public readonly BoxesRank Dress;

    public RankBox(BoxesRank dress, Func<List<Reward>?> prize, float size)
    {
        (Dress, Width, Height) = (dress, size, size);
        Add(new RewardBoxSkin(size, dress));
        OnPointerDownAction = () => RewardPeek.Show(this, prize() ?? []);
    }
}

/// <summary>The number of a place; one that is paid stands on its gift box.</summary>
public sealed class RankBadge : Node
{
    private readonly Label number;

    public RankBadge(int rank, BoxesRank? dress, Func<List<Reward>?> prize, Color color)
    {
        (Width, Height) = (112, 112);
        if (dress is { } skin) Add(new RankBox(skin, prize, 112));
        number = Add(new Label($"{rank}") { FontSize = 54, Weight = 800, Color = color, Touchable = false });
        if (dress != null)
            (number.Offset, number.Color, number.Outline, number.OutlineWidth) =
                (new(0, 22), Palette.Paper, Tone.Warm.Rim, 7);
    }

    /// <summary>While a row travels, it counts.</summary>
    public int Rank { set => number.Text = $"{value}"; }
}
