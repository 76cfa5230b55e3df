namespace Zimoweave;

// What enter presses without an arrow.
public sealed partial class KeyFinger
{
    /// <summary>Where the hand of a lesson taps, unless that is a cell: those have keys of their own.</summary>
    private static Vector2? Pointed => Root.All<TutorialHandHelper>()
        .Where(hand => hand.Shown && hand.startPos == hand.endPos && hand.Up<PopupBase>() == Popup)
        .Select(hand => (Vector2?)hand.ToTouch(hand.startPos))
        .FirstOrDefault(place => !Root.All<BoardView>()
            .Any(board => board.CellOn(place!.Value) != null && Finger.Reaches(board, place.Value)));

    /// <summary>
    /// The first button that leads on and costs nothing. Where there is none: whatever waits for a tap anywhere.
    /// </summary>
    private static Node? WayOn
    {
        get
        {
            ZimoButton[] main = [.. Front.All<ZimoButton>().Where(button => button.LeadsOn && CanBeTapped(button))];
            if (main.Length > 0) return main.FirstOrDefault(button => !button.Costs);
            return Root.All<SpotlightImage>().FirstOrDefault(CanBeTapped)
                ?? (Node?)Root.All<TapAnywhere>().FirstOrDefault(CanBeTapped);
        }
    }

    /// <summary>It decides something for good: first one sees what enter would press.</summary>
    private static Button? Question =>
        Choices.FirstOrDefault(button => button is ZimoButton { LeadsOn: true, Costs: true } && !HasPrice(button));

    /// <summary>Past an offer, or out of a card on which there is nothing more to do.</summary>
    private static Button? WayPast =>
        Front == Popup && Popup?.closeButton is { } cross && CanBeTapped(cross) ? cross : null;

    /// <summary>
    /// Where there is no cross, declining may give something up: that is shown first, too, and only if no film helps.
    /// </summary>
    private static Button? WithoutPrice
    {
        get
        {
            Button[] free = [.. Choices.Where(button => !HasPrice(button))];
            return free.FirstOrDefault(button => button is AdButton && Util.IsInternetEnabled)
                ?? free.LastOrDefault(button => button is QuietButton) ?? First(free);
        }
    }
}
