namespace Zimoweave;

// Scrolling lists. An arrow key scrolls through a list before the frame moves past the list or out of it, so that the
// player also sees the text between the buttons and after the last one.
public sealed partial class KeyboardFocus
{
    /// <summary>
    /// How far outside the visible part of a list the next button may lie. If it lies further away, the arrow scrolls
    /// first.
    /// </summary>
    private const float MaxHiddenDistance = 100;

    private static Scroll? FindListToScroll(Node from, Vector2 direction, Node? next)
    {
        var arrow = new Arrow(from, direction);
        bool isBack = direction.X + direction.Y < 0;
        return FrontScreen.All<Scroll>().FirstOrDefault(list => CanScroll(list) && ComesBeforeNext(list));

        bool CanScroll(Scroll list)
        {
            if (list.IsHorizontal != (direction.X != 0) || !CanBeTapped(list)) return false;
            return isBack ? list.ScrollOffset > 1 : list.ScrollOffset < list.Max - 1;
        }

        bool ComesBeforeNext(Scroll list)
        {
            if (next?.IsIn(list) == true) return IsFar(list, next);
            if (from.IsIn(list)) return true;
            if (next != null) return IsBetween(list, next);
            return direction.X == 0 || !HasButtons(list);
        }

        // a button on the list isn't behind it
        bool IsBetween(Node list, Node button) => !list.Bounds.Contains(button.Center.X, button.Center.Y)
            && arrow.SideGap(list) == 0 && arrow.DistanceAhead(list) > 0
            && arrow.DistanceAhead(list) < arrow.DistanceAhead(button);
        // a list with buttons scrolls while the frame is on one of them
        static bool HasButtons(Node list) => list.All<Button>().Any(CanBeChosen);

        bool IsFar(Node list, Node button)
        {
            Rect visible = list.Bounds, target = button.Bounds;
            float distance = isBack
                ? MathF.Max(visible.Left - target.Right, visible.Top - target.Bottom)
                : MathF.Max(target.Left - visible.Right, target.Top - visible.Bottom);
            return distance > MaxHiddenDistance;
        }
    }

    /// <summary>
    /// True if the list hides the button: it lies outside the visible part, or beneath the row that sticks to the edge.
    /// </summary>
    private static bool Hides(Scroll list, Node button)
    {
        if (!list.Bounds.Contains(button.Bounds)) return true;
        return list.StickyRow is { IsVisible: true } row && !button.IsIn(row)
            && row.Bounds.IntersectsWith(button.Bounds);
    }

    /// <summary>
    /// True for a hidden button of a list that the frame is about to enter, if other buttons of that list are visible.
    /// </summary>
    private static bool IsSkipped(Button button, Node from, Button[] buttons) =>
        button.Up<Scroll>() is { } list && !from.IsIn(list) && Hides(list, button)
        && buttons.Any(other => other.IsIn(list) && !Hides(list, other));

    /// <summary>
    /// True if the button lies in a row that currently sticks to the edge of its list. Arrows reach such a button only
    /// when the row is at its own place.
    /// </summary>
    private static bool IsInStickyRow(Button button) =>
        button.Up<Scroll>()?.StickyRow is { } row && row.Translation != default && button.IsIn(row);
}
