namespace Zimoweave;

/// <summary>How far a search goes below and above a rating.</summary>
public readonly record struct EloWindow
{
    public readonly int Below, Above;

    public EloWindow(int below, int above)
    {
        Below = Math.Max(0, below);
        Above = Math.Max(0, above);
    }

    public bool IsEmpty => Below < 1 && Above < 1;
    public bool Contains(int target, int elo) => target - Below <= elo && elo <= target + Above;

    /// <summary>Returns a window that is half as wide again, and at least 1 wider on each side.</summary>
    public EloWindow Widened()
    {
        return new(Widen(Below), Widen(Above));
        static int Widen(int distance) => Math.Max(distance + 1, distance + distance / 2);
    }

    public bool Exceeds(EloWindow other) => Below > other.Below || Above > other.Above;

    public override string ToString() => Below == Above ? $"+/-{Below}" : $"-{Below}/+{Above}";
}
