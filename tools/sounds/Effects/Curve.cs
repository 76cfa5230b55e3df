using Sounds.Music;
using Sounds.Studio;

namespace Sounds.Effects;

/// <summary>A pitch that glides through several stops in equal times: "300>900" (hertz) or "G4>D5>B4".</summary>
public sealed class Curve(string text)
{
    private readonly double[] stops = [.. text.Split('>').Select(Hertz)];

    /// <summary>Returns the pitch in hertz. A moment of 0 is the beginning, 1 is the end.</summary>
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

    /// <summary>Returns the volume of a sound that is soft at both ends and loudest at a moment from 0 to 1.</summary>
    public static double Bump(double moment, double top)
    {
        double way = moment < top ? moment / top : (1 - moment) / (1 - top);
        return Math.Pow(Math.Sin(Math.PI / 2 * Math.Clamp(way, 0, 1)), 2);
    }
}
