namespace Zimoweave;

/// <summary>
/// The colours of a live event: its ribbon, its card, the card's lower edge, and the veil behind the popup. They tell
/// the player which event this is before a word is read.
/// </summary>
public sealed record CardColours(Tone Tone, Color Card, Color Lip, Color Veil)
{
    public static readonly CardColours Standard = new(Tone.Blue, Palette.Paper, new(0xFFCFDDF5), new(0xFF203A66));

    public static readonly CardColours Honey = From(new(0xFFFFA826));
    public static readonly CardColours Rose = From(new(0xFFFF7FA8));
    public static readonly CardColours Ice = From(new(0xFF4FA6F2));
    public static readonly CardColours Bay = From(new(0xFF2FBFA8));
    public static readonly CardColours Meadow = From(new(0xFF4FBB5E));
    public static readonly CardColours Kitchen = new(Tone.Red, new(0xFFFFF5F0), new(0xFFF7B8A8), new(0xFF5A2060));
    public static readonly CardColours Sea = new(Tone.Blue, new(0xFFF1F8FF), new(0xFFA9CFFA), new(0xFF123E7C));
    public static readonly CardColours Night = new(Tone.Violet, new(0xFFF7F3FF), new(0xFFC9B6F7), new(0xFF2A1F66));
    public static readonly CardColours Lava = new(Tone.Lava, new(0xFFFFF4EA), new(0xFFF7B07E), new(0xFF45164A));

    /// <summary>
    /// Creates all colours from one. Warm colours get a violet veil, because a warm veil looks grey over sea and sky.
    /// </summary>
    public static CardColours From(Color colour)
    {
        colour.ToHsl(out float hue, out _, out _);
        float veilHue = hue switch { < 75 => 268, > 290 => 288, _ => hue };
        return new(Tone.From(colour), colour.Mix(Palette.Paper, .91f), colour.Mix(Palette.Paper, .45f),
            Color.FromHsl(veilHue, 52, 27));
    }
}
