using SkiaSharp;

/// <summary>
/// Checks that players with weak eyes can read the game, also on a pale screen in daylight. Small text needs a contrast
/// of 4.5 with what is behind it; large letters and signs need 3.
/// </summary>
public class ContrastTests
{
    [Fact]
    public void Texts_can_be_read_on_all_cards()
    {
        foreach (var card in new[] { Palette.Paper, Palette.Mist, Palette.Cream })
        {
            Assert.InRange(GetContrast(Palette.Ink, card), 4.5, 21);
            Assert.InRange(GetContrast(Palette.Soft, card), 4.5, 21);
        }
        Assert.InRange(GetContrast(Palette.Faint, Palette.Paper), 3, 21);
    }

    [Fact]
    public void White_letters_have_a_dark_outline_in_every_tone()
    {
        Tone[] tones = [Tone.Warm, Tone.Green, Tone.Blue, Tone.Red, Tone.Violet, Tone.Lava, Tone.Grey,
            .. SeasonLook.All.Select(look => look.Tone)];
        foreach (var tone in tones)
        {
            var outline = tone.Face.FirstColour.Mix(tone.Rim.WithAlpha(255), tone.Rim.Alpha / 255f);
            Assert.InRange(GetContrast(Palette.Paper, outline), 3, 21);
        }
    }

    /// <summary>
    /// Returns the contrast as WCAG defines it, from 1 (the same brightness) to 21 (black and white).
    /// </summary>
    private static double GetContrast(SKColor a, SKColor b)
    {
        double first = GetLuminance(a), second = GetLuminance(b);
        return (Math.Max(first, second) + .05) / (Math.Min(first, second) + .05);
    }

    private static double GetLuminance(SKColor c) =>
        .2126 * GetLinear(c.Red) + .7152 * GetLinear(c.Green) + .0722 * GetLinear(c.Blue);

    private static double GetLinear(byte channel) =>
        channel <= 10 ? channel / 255.0 / 12.92 : Math.Pow((channel / 255.0 + .055) / 1.055, 2.4);
}
