/*
 * Converts between 8-bit sRGB colours and OKLab, and measures and mixes colours there. Icon
 * converts its pixels with From, compares them with DistanceTo, merges similar ones with Towards
 * and gets displayable colours back from ToColor. Alpha plays no part: From ignores it, and
 * ToColor returns opaque colours.
 */
using SkiaSharp;

namespace LevelMaker;

/// <summary>A colour in the OKLab colour space, where distances match the differences that people see.</summary>
readonly record struct OkLab(float L, float A, float B)
{
    public float DistanceTo(OkLab other)
    {
        float l = L - other.L, a = A - other.A, b = B - other.B;
        // Differences in A and B count double under the root: 0.05 in A alone gives about 0.071,
        // while 0.05 in L alone gives 0.05.
        return MathF.Sqrt(l * l + a * a * 2 + b * b * 2);
    }

    /// <summary>
    /// A share of 0 gives this colour and 1 gives the other.
    /// </summary>
    public OkLab Towards(OkLab other, float share) =>
        new(L + (other.L - L) * share, A + (other.A - A) * share, B + (other.B - B) * share);

    public static OkLab From(SKColor c)
    {
        // Undoes the sRGB curve, because the matrix below needs linear light.
        static float Linear(byte v) =>
            v / 255f <= 0.04045f ? v / 255f / 12.92f : MathF.Pow((v / 255f + 0.055f) / 1.055f, 2.4f);
        float r = Linear(c.Red), g = Linear(c.Green), b = Linear(c.Blue);
        float l = MathF.Cbrt(0.4122214708f * r + 0.5363325363f * g + 0.0514459929f * b);
        float m = MathF.Cbrt(0.2119034982f * r + 0.6806995451f * g + 0.1073969566f * b);
        float s = MathF.Cbrt(0.0883024619f * r + 0.2817188376f * g + 0.6299787005f * b);
        return new(0.2104542553f * l + 0.7936177850f * m - 0.0040720468f * s,
            1.9779984951f * l - 2.4285922050f * m + 0.4505937099f * s,
            0.0259040371f * l + 0.7827717662f * m - 0.8086757660f * s);
    }

    public SKColor ToColor()
    {
        float l = L + 0.3963377774f * A + 0.2158037573f * B;
        float m = L - 0.1055613458f * A - 0.0638541728f * B;
        float s = L - 0.0894841775f * A - 1.2914855480f * B;
        l = l * l * l;
        m = m * m * m;
        s = s * s * s;
        return new(Byte(4.0767416621f * l - 3.3077115913f * m + 0.2309699292f * s),
            Byte(-1.2684380046f * l + 2.6097574011f * m - 0.3413193965f * s),
            Byte(-0.0041960863f * l - 0.7034186147f * m + 1.7076147010f * s));

        static byte Byte(float f)
        {
            // Colours outside the sRGB range give values below 0 or above 1, which would not fit
            // into a byte.
            f = Math.Clamp(f, 0, 1);
            f = f <= 0.0031308f ? f * 12.92f : 1.055f * MathF.Pow(f, 1 / 2.4f) - 0.055f;
            return (byte)MathF.Round(f * 255);
        }
    }
}
