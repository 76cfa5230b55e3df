namespace Zimoweave.LocalServices;

/// <summary>How somebody plays.</summary>
/// <param name="Pace">Seconds for a line that is plain to see; others take a multiple.</param>
/// <param name="Looks">Lines that it still reads when it could play already: a longer stroke may come.</param>
/// <param name="Slips">How often the finger goes too far.</param>
/// <param name="Attention">The share of the other one's turn in which it thinks.</param>
/// <param name="Crosses">How often it remembers that crosses pay, too.</param>
/// <param name="Haste">What a second of thought takes of the turn.</param>
public sealed record DuelHabits(
    double Pace, int Looks, double Slips, double Attention, double Crosses, double Haste = 1)
{
    /// <summary>The house thinks as long as a person, but nobody likes to wait as long for it.</summary>
    private const double House = .65;

    /// <summary>Slower nobody likes to watch.</summary>
    public const int Kindest = -60;

    /// <summary>From 0, who has just begun, to 100, whom hardly anybody beats. Below 0 it lets one win.</summary>
    public static DuelHabits Of(int strength)
    {
        double share = strength / 100.0;
        return new(3.3 - 2.6 * share, (int)Math.Round(4 * share), .13 - .12 * share, .1 + .5 * share, .1 + .8 * share,
            House);
    }
}
