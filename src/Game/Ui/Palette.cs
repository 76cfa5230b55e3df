namespace Zimoweave;

/// <summary>All colours of the game. To change its look, change them here, not on single screens.</summary>
public static class Palette
{
    // ---- text, from strong to faint
    public static readonly Color Ink = new(0xFF33415F);
    public static readonly Color Soft = new(0xFF56668E);
    public static readonly Color Faint = new(0xFF8095BE);

    // ---- backgrounds
    public static readonly Color Paper = new(0xFFFFFFFF);
    public static readonly Color Mist = new(0xFFEAF2FE);
    public static readonly Color Cream = new(0xFFFFF3D9);
    public static readonly Color Shade = new(0x55284878);
    public static readonly Color Veil = new(0xA0203A66);
    public static readonly Fill Sky = new(new(0xFF58B7F0), new(0xFF9BDCFA), new(0xFFE3F6FB), new(0xFFFFF1D6));
    public static readonly Fill Glass = new(new(0xFFFFFFFF), new(0xFFF3F8FF));

    // ---- accents
    public static readonly Color Sun = new(0xFFFFB738);
    public static readonly Color Coral = new(0xFFFF6F6B);
    public static readonly Color Leaf = new(0xFF4CC38A);
    public static readonly Color Sea = new(0xFF4D8DF6);
    public static readonly Color Grape = new(0xFF8E6CF0);
    /// <summary>For shapes that stand for something off, free or still to come.</summary>
    public static readonly Color Grey = new(0xFFAAB8D0);

    // ---- the board
    public static readonly Fill Cell = new(new(0xFF6FB0FF), new(0xFF3D7BF0));
    public static readonly Color OpenCell = new(0xFFF8FBFF);
    public static readonly Color Grid = new(0xFFB4CBF0);
    public static readonly Color Strip = new(0xFFE3EEFD);
    public static readonly Color StripLight = new(0xFFEFF5FE);
    public static readonly Color OwnStrip = new(0xFFC9EFEA);
    public static readonly Color OwnStripLight = new(0xFFE0F7F3);
    public static readonly Color PaleGrey = new(0xFFDCE6F5);
    public static readonly Color Blush = new(0xFFFFDCD9);
    public static readonly Color PaleBlue = new(0xFF9CCBFF);

    public static readonly Color[] Confetti = [Coral, Sun, Leaf, Sea, Grape, Paper];

    /// <summary>Highlights a word or a number in a text: <c>$"You found the {Palette.Highlight("lion")}!"</c></summary>
    public static string Highlight(string words) => $"<color=#C9480A>{words}</color>";
}
