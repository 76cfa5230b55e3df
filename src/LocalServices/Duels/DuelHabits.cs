namespace Zimoweave.LocalServices;

/// <summary>How a player that the computer controls plays.</summary>
/// <param name="SecondsPerLine">Seconds that it needs to read an easy line. Harder ones take several times as
/// long.</param>
/// <param name="ExtraLines">How many lines it still reads when it could already play, because it may find a longer
/// stroke.</param>
/// <param name="SlipChance">How often its finger goes one cell too far, from 0 to 1.</param>
/// <param name="Attention">How much of the opponent's turn it uses to think, from 0 to 1.</param>
/// <param name="CrossChance">How often it remembers that crosses earn points, too, from 0 to 1.</param>
/// <param name="TimeFactor">The real seconds that it takes for one second of thought.</param>
public sealed record DuelHabits(
    double SecondsPerLine, int ExtraLines, double SlipChance, double Attention, double CrossChance,
    double TimeFactor = 1)
{
    /// <summary>
    /// The computer's players need as much thought as a person, but play faster, because nobody likes to wait that long
    /// for them.
    /// </summary>
    private const double BotTimeFactor = .65;

    /// <summary>The lowest strength. A weaker player would be too slow to watch.</summary>
    public const int MinStrength = -60;

    /// <summary>
    /// Returns the habits for a strength: 0 is a beginner, 100 is beaten by hardly anybody. Below 0 it lets the player
    /// win.
    /// </summary>
    public static DuelHabits Of(int strength)
    {
        double skill = strength / 100.0;
        return new(
            SecondsPerLine: 3.3 - 2.6 * skill,
            ExtraLines: (int)Math.Round(4 * skill),
            SlipChance: .13 - .12 * skill,
            Attention: .1 + .5 * skill,
            CrossChance: .1 + .8 * skill,
            BotTimeFactor);
    }
}
