namespace Zimoweave;

/// <summary>The gift box of a place. A finger on it shows what is inside.</summary>
public sealed class PrizeBox : ZimoButton
{
    public PrizeBox(BoxesRank dress, Func<List<Reward>?> prize, float size)
    {
        (Width, Height) = (size, size);
        Add(new RewardBoxSkin(size)).SetupBoxSkin(dress);
        OnPointerDownAction = () => RewardPeek.Show(this, prize());
        OnPointerUpAction = RewardPeek.Hide;
    }
}

/// <summary>The number of a place; one that is paid stands on its gift box.</summary>
public sealed class RankBadge : Node
{
    private readonly Label number;

    public RankBadge(int rank, BoxesRank? dress, Func<List<Reward>?> prize, Color color)
    {
        (Width, Height) = (112, 112);
        if (dress is { } skin) Add(new PrizeBox(skin, prize, 112));
        number = Add(new Label($"{rank}") { FontSize = 54, Weight = 800, Color = color, Touchable = false });
        if (dress != null)
            (number.Offset, number.Color, number.Outline, number.OutlineWidth) =
                (new(0, 22), Palette.Paper, Tone.Warm.Rim, 7);
    }

    /// <summary>While a row travels, it counts.</summary>
    public int Rank { set => number.Text = $"{value}"; }
}
