namespace Zimoweave;

/// <summary>Enter and space tap what leads on: whoever plays by keys needs no mouse for it.</summary>
public sealed partial class PopupManager
{
    /// <summary>A key pressed twice closes nothing that has only just come.</summary>
    private void LeadOn(Key key)
    {
        if (key is not (Key.Enter or Key.Space) || TransitionsInProgress > 0) return;
        if (popupStack.Front is { } popup && !popup.popuper.StandsFor(PopupBase.LookTime)) return;
        if (Pointed is { } place)
        {
            App.Current.Input.Send(Phase.Press, place);
            App.Current.Input.Send(Phase.Release, place);
        }
        else if (WayOn is { } way) Start(Tap(way));
        else if (popupStack.Front is { canBeClosed: false } front) front.TapBeside();   // the back key leaves it open
    }

    private static Steps Tap(Node way)
    {
        yield return null;                                  // the board hears the key, too, and is still covered
        App.Current.Input.Tap(way);
    }

    /// <summary>Where the hand of a lesson taps, unless that is a cell: those have keys of their own.</summary>
    private Vector2? Pointed => App.Current.Root.All<TutorialHandHelper>()
        .Where(hand => hand.Shown && hand.startPos == hand.endPos && hand.Up<PopupBase>() == popupStack.Front)
        .Select(hand => (Vector2?)hand.ToTouch(hand.startPos))
        .FirstOrDefault(place => !App.Current.Root.All<BoardView>()
            .Any(board => board.HasCellAt(place!.Value) && App.Current.Input.Reaches(board, place.Value)));

    /// <summary>
    /// The first button that leads on, unless one costs something. Where there is none: whatever waits for a tap
    /// anywhere.
    /// </summary>
    private Node? WayOn
    {
        get
        {
            var root = App.Current.Root;
            var front = root.Children.LastOrDefault(one => one is ScreenCover or FilmTheatre) ?? popupStack.Front ?? root;
            ZimoButton[] main = [.. front.All<ZimoButton>().Where(button => button.LeadsOn && CanBeTapped(button))];
            if (main.Length > 0) return main.Any(Costs) ? null : main[0];
            return root.All<SpotlightImage>().FirstOrDefault(CanBeTapped)
                ?? (Node?)root.All<TapAnywhere>().FirstOrDefault(CanBeTapped);
        }
    }

    private static bool CanBeTapped(Node node) => node is { Shown: true } and not ZimoButton { Interactable: false }
        && App.Current.Input.Reaches(node, node.Center);

    private static bool Costs(ZimoButton button) => button is BigButton { Costs: true }
        || button.All<ButtonCornerWidget>().Any(badge => badge is { Shown: true, IsPrice: true });
}
