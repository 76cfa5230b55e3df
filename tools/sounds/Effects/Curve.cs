using Sounds.Music;
using Sounds.Studio;

namespace Sounds.Effects;

/// <summary>A value that moves: "300>900" or "G4>D5>B4" glides through these pitches in equal times.</summary>
public sealed class Curve(string text)
{
    private readonly double[] stops = [.. text.Split('>').Select(Hertz)];

    /// <summary>The pitch in hertz at a moment from 0 to 1.</summary>
    public double At(double moment)
    {
        double place = Math.Clamp(moment, 0, 1) * (stops.Length - 1);
        int before = Math.Min((int)place, stops.Length - 2);
        if (before < 0)
            return stops[0];
        double way = (1 - Math.Cos(Math.PI * (place - before))) / 2;
        return stops[before] * Math.Pow(stops[before + 1] / stops[before], way);
    }

    private static double Hertz(string stop) =>
        char.IsLetter(stop[0]) ? Pitch.Hertz(Pitch.Of(stop)) : Settings.NumberOf(stop);

    /// <summary>Soft at both ends, loudest at the moment "top".</summary>
    public static double Hump(double moment, double top)
    {
        double way = moment < top ? moment / top : (1 - moment) / (1 - top);
        return Math.Pow(Math.Sin(Math.PI / 2 * Math.Clamp(way, 0, 1)), 2);
    }
}
