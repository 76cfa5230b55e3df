namespace Zimoweave.LocalServices;

/// <summary>How a player that the computer controls plays.</summary>
/// <param name="Pace">Seconds that it needs to read an easy line. Harder ones take several times as long.</param>
/// <param name="Looks">How many lines it still reads when it could already play, because it may find a longer
/// stroke.</param>
/// <param name="Slips">How often its finger goes one cell too far, from 0 to 1.</param>
/// <param name="Attention">How much of the opponent's turn it uses to think, from 0 to 1.</param>
/// <param name="Crosses">How often it remembers that crosses earn points, too, from 0 to 1.</param>
/// <param name="Haste">The real seconds that it takes for one second of thought.</param>
public sealed record DuelHabits(
    double Pace, int Looks, double Slips, double Attention, double Crosses, double Haste = 1)
{
    /// <summary>
    /// The haste of the computer's players. They need as much thought as a person, but play faster, because nobody
    /// likes to wait that long for them.
    /// </summary>
    private const double BotSpeed = .65;

    /// <summary>The lowest strength. A weaker player would be too slow to watch.</summary>
    public const int MinStrength = -60;

    /// <summary>
    /// Returns the habits for a strength: 0 is a beginner, 100 is beaten by hardly anybody. Below 0 it lets the player
    /// win.
    /// </summary>
    public static DuelHabits Of(int strength)
    {
        double share = strength / 100.0;
        return new(3.3 - 2.6 * share, (int)Math.Round(4 * share), .13 - .12 * share, .1 + .5 * share, .1 + .8 * share,
            BotSpeed);
    }
}
