namespace Zimoweave;

/// <summary>Enter and space tap what leads on: whoever plays by keys needs no mouse for it.</summary>
public sealed partial class PopupManager
{
    private void LeadOn(Key key)
    {
        if (key is Key.Enter or Key.Space && TransitionsInProgress == 0 && WayOn is { } way) Start(Tap(way));
    }

    private static Steps Tap(Node way)
    {
        yield return null;                                  // the board hears the key, too, and is still covered
        App.Current.Input.Tap(way);
    }

    /// <summary>
    /// The only warm button, unless it costs something. Where there is none: what a lesson's hand taps, or whatever
    /// waits for a tap anywhere. A key pressed twice closes nothing that has only just come.
    /// </summary>
    private Node? WayOn
    {
        get
        {
            if (popupStack.Front is { } popup && !popup.popuper.StandsFor(PopupBase.LookTime)) return null;
            var root = App.Current.Root;
            BigButton[] main = [.. (popupStack.Front ?? root).All<BigButton>()
                .Where(button => (button.Tone == Tone.Warm || button is PlayLevelButtonUi) && CanBeTapped(button))];
            if (main.Length > 0) return main is [var only] && !Costs(only) ? only : null;
            return root.All<TutorialHandHelper>().Select(ButtonUnder).FirstOrDefault(CanBeTapped)
                ?? root.All<SpotlightImage>().FirstOrDefault(CanBeTapped)
                ?? (Node?)root.All<TapAnywhere>().FirstOrDefault(CanBeTapped);
        }
    }

    private static ZimoButton? ButtonUnder(TutorialHandHelper hand) => !hand.Shown || hand.startPos != hand.endPos ? null
        : App.Current.Root.All<ZimoButton>().FirstOrDefault(button => button is not SpotlightImage
            && App.Current.Input.Reaches(button, hand.ToTouch(hand.startPos))
            && !(button is BigButton big && Costs(big)));

    private static bool CanBeTapped(Node? node) => node is { Shown: true } and not ZimoButton { Interactable: false }
        && App.Current.Input.Reaches(node, node.Center);

    private static bool Costs(BigButton button) =>
        button.Costs || button.All<ButtonCornerWidget>().Any(badge => badge.IsPrice);
}
