namespace Zimoweave;

/// <summary>
/// The colours of something thick, such as a button or a ribbon: its face, the edge beneath, the tail and the fold of a
/// ribbon, and the outline of the text. Warm is only for the one button to tap next; others are green or blue.
/// </summary>
public sealed record Tone(Fill Face, Color Edge, Color Tail, Color Fold, Color Rim)
{
    public static readonly Tone Warm = Of(0xFFFFCB52, 0xFFFF9A2B, 0xFFD9741B, 0xFFF59A2C, 0xFFA8521A, 0xE89C4400);
    public static readonly Tone Green = Of(0xFF6FDBA0, 0xFF35B277, 0xFF22895A, 0xFF36AE76, 0xFF1C6E4B, 0xE8106840);
    public static readonly Tone Blue = Of(0xFF7CC0FF, 0xFF3F86F3, 0xFF2A62C4, 0xFF3A78E6, 0xFF1D4BA6, 0xE81F4FB0);
    public static readonly Tone Red = Of(0xFFFF9A8F, 0xFFF4605F, 0xFFC93F48, 0xFFEF5F66, 0xFFA82F45, 0xE8A02838);
    public static readonly Tone Violet = Of(0xFFB79CFF, 0xFF8362EE, 0xFF5F40C4, 0xFF7E5FE6, 0xFF4B3199, 0xE84C30A8);
    /// <summary>Glowing rock.</summary>
    public static readonly Tone Lava = Of(0xFFFFC24A, 0xFFF2592B, 0xFF8E2436, 0xFFE8562F, 0xFF7C1D33, 0xF0801A28);
    /// <summary>For disabled buttons.</summary>
    public static readonly Tone Grey = Of(0xFFD3DCEC, 0xFFB4C1D8, 0xFF8F9DB8, 0xFFAAB8D0, 0xFF7886A2, 0xE8667492);

    /// <summary>Creates all colours from one, for things with a colour of their own.</summary>
    public static Tone From(Color colour)
    {
        var dark = colour.Darker();
        return new(new Fill(colour.Lighter(), colour), dark.Darker(), colour.Mix(dark, .4f), dark.Darker(),
            dark.Darker().Darker());
    }

    private static Tone Of(uint light, uint face, uint edge, uint tail, uint fold, uint rim) =>
        new(new Fill(light, face), edge, tail, fold, rim);
}
