using Sounds.Music;
using Sounds.Studio;

namespace Sounds.Effects;

/// <summary>A pitch that glides through several stops in equal times: "300>900" (hertz) or "G4>D5>B4".</summary>
public sealed class PitchCurve(string text)
{
    private readonly double[] stops = [.. text.Split('>').Select(ParseHertz)];

    /// <summary>Returns the pitch in hertz. A progress of 0 is the beginning, 1 is the end.</summary>
    public double GetHertz(double progress)
    {
        double position = Math.Clamp(progress, 0, 1) * (stops.Length - 1);
        int index = Math.Min((int)position, stops.Length - 2);
        if (index < 0)
            return stops[0];
        double fraction = (1 - Math.Cos(Math.PI * (position - index))) / 2;
        return stops[index] * Math.Pow(stops[index + 1] / stops[index], fraction);
    }

    private static double ParseHertz(string stop) =>
        char.IsLetter(stop[0]) ? Pitch.ToHertz(Pitch.Parse(stop)) : Settings.ParseNumber(stop);

    /// <summary>Returns the volume of a sound that is soft at both ends and loudest at a moment from 0 to 1.</summary>
    public static double GetVolume(double progress, double loudestMoment)
    {
        double fraction = progress < loudestMoment ? progress / loudestMoment : (1 - progress) / (1 - loudestMoment);
        return Math.Pow(Math.Sin(Math.PI / 2 * Math.Clamp(fraction, 0, 1)), 2);
    }
}
