namespace Zimoweave;

// A list is read before an arrow goes past it, or out of it: also what lies between its buttons, and behind the last.
public sealed partial class KeyFinger
{
    /// <summary>So much of it may be passed over without a look.</summary>
    private const float Unread = 100;

    private static Scroll? ListOnWay(Node from, Vector2 way, Node? next)
    {
        var arrow = new Arrow(from, way);
        bool isBack = way.X + way.Y < 0;
        return Front.All<Scroll>().FirstOrDefault(list => list.Across == (way.X != 0) && CanBeTapped(list)
            && (isBack ? list.At > 1 : list.At < list.Max - 1)
            && (next?.IsIn(list) == true ? IsFar(list, next)
                : from.IsIn(list) || (next == null ? way.X == 0 || !HasButtons(list) : IsBetween(list, next))));

        bool IsBetween(Node list, Node end) => !list.Bounds.Contains(end.Center.X, end.Center.Y)        // nor on it
            && arrow.Beside(list) == 0 && arrow.Along(list) > 0 && arrow.Along(list) < arrow.Along(end);
        static bool HasButtons(Node list) => list.All<Button>().Any(CanBeChosen);               // it is read from these
        bool IsFar(Node list, Node button) => isBack
            ? MathF.Max(list.Bounds.Left - button.Bounds.Right, list.Bounds.Top - button.Bounds.Bottom) > Unread
            : MathF.Max(button.Bounds.Left - list.Bounds.Right, button.Bounds.Top - list.Bounds.Bottom) > Unread;
    }

    /// <summary>It lies beyond the edge, or beneath the row that stops there.</summary>
    private static bool Hides(Scroll list, Node button) => !list.Bounds.Contains(button.Bounds)
        || list.Float is { Shown: true } row && !button.IsIn(row) && row.Bounds.IntersectsWith(button.Bounds);

    /// <summary>Who comes into a list sees others there, that it doesn't hide.</summary>
    private static bool IsPassedBy(Button button, Node from, Button[] all) =>
        button.Up<Scroll>() is { } list && !from.IsIn(list) && Hides(list, button)
        && all.Any(other => other.IsIn(list) && !Hides(list, other));

    /// <summary>It lies in the row that stops at the edge: it is met at its own place.</summary>
    private static bool Floats(Button button) =>
        button.Up<Scroll>()?.Float is { } row && row.Shift != default && button.IsIn(row);
}
