/*
 * Exposes a static signal, fetched through Events on each access, not stored here.
 */
namespace Zimoweave;

public sealed class TimeLimitedBoosterTimer : Node
{
    public static Signal OnTimerCheck => Events<TimeLimitedBoosterTimer>.Get<Signal>();
}
