namespace Zimoweave;

/// <summary>Makes new colours from others.</summary>
public static class Tints
{
    /// <summary>Returns a colour between two others: a for 0, b for 1.</summary>
    public static Color Mix(this Color a, Color b, float t)
    {
        return new Color(MixChannel(a.Red, b.Red), MixChannel(a.Green, b.Green), MixChannel(a.Blue, b.Blue),
            MixChannel(a.Alpha, b.Alpha));

        byte MixChannel(byte x, byte y) => (byte)(x + (y - x) * t + .5f);
    }

    /// <summary>Returns the same colour with another opacity, from 0 to 1.</summary>
    public static Color Fade(this Color c, float opacity) => c.WithAlpha((byte)(255 * Math.Clamp(opacity, 0, 1)));

    /// <summary>
    /// Returns a darker and richer colour, not a greyer one, for shaded parts. Red turns towards magenta, yellow
    /// towards orange.
    /// </summary>
    public static Color Darker(this Color c)
    {
        c.ToHsl(out float hue, out float saturation, out float lightness);
        if (saturation < 12) return c.Mix(new(0xFFA9B4EE), .55f).WithAlpha(c.Alpha);  // white and grey turn lilac
        var (hueShift, saturationFactor) = hue switch
        {
            > 170 and < 290 => (10, 1f),
            > 70 and <= 170 => (16, 1f),
            > 12 and <= 70 => (-13, 1.12f),
            _ => (-24, 1.12f),
        };
        return Color.FromHsl((hue + hueShift + 360) % 360, MathF.Min(100, saturation * saturationFactor),
            lightness * .80f, c.Alpha);
    }

    /// <summary>Returns a paler colour for lit parts; its hue turns a little towards yellow.</summary>
    public static Color Lighter(this Color c)
    {
        c.ToHsl(out float hue, out float saturation, out float lightness);
        float hueShift = Math.Clamp((55 - hue + 540) % 360 - 180, -12, 12);
        return Color.FromHsl((hue + hueShift + 360) % 360, saturation, lightness, c.Alpha).Mix(SKColors.White, .38f);
    }
}
