namespace Zimoweave;

// What Enter presses while no button is framed.
public sealed partial class KeyboardFocus
{
    /// <summary>
    /// The place at which the hand of a tutorial tells the player to tap. Null if that is a cell, because boards have
    /// keys of their own.
    /// </summary>
    private static Vector2? TutorialTarget
    {
        get
        {
            foreach (var hand in Root.All<TutorialHandHelper>())
            {
                bool isTapping = hand.IsVisible && hand.startPos == hand.endPos;
                if (!isTapping || hand.Up<PopupBase>() != Popup) continue;
                var position = hand.ToScreenPosition(hand.startPos);
                if (!IsOnBoard(position)) return position;
            }
            return null;
        }
    }

    private static bool IsOnBoard(Vector2 position) =>
        Root.All<BoardView>().Any(board => board.ScreenToCell(position) != null && Input.Reaches(board, position));

    /// <summary>
    /// The first button that continues and costs nothing. If the screen has no button that continues: whatever waits
    /// for a tap anywhere.
    /// </summary>
    private static Node? DefaultTarget
    {
        get
        {
            ZimoButton[] defaultButtons =
                [.. FrontScreen.All<ZimoButton>().Where(button => button.IsDefault && CanBeTapped(button))];
            if (defaultButtons.Length > 0) return defaultButtons.FirstOrDefault(button => !button.IsCostly);
            return Root.All<SpotlightImage>().FirstOrDefault(CanBeTapped)
                ?? (Node?)Root.All<TapAnywhere>().FirstOrDefault(CanBeTapped);
        }
    }

    /// <summary>
    /// A button without a price that makes a final decision. Enter only frames it at first, so that the player sees
    /// what the next Enter would press.
    /// </summary>
    private static Button? DecisionButton =>
        Choices.FirstOrDefault(button => button is ZimoButton { IsDefault: true, IsCostly: true } && !HasPrice(button));

    /// <summary>
    /// The close button of the popup in front, which leads past an offer, or out of a popup with nothing more to do.
    /// </summary>
    private static Button? CloseButton =>
        FrontScreen == Popup && Popup?.closeButton is { } button && CanBeTapped(button) ? button : null;

    /// <summary>
    /// The button to frame in a popup without a close button: a video if one can be watched, or else the button that
    /// declines. Declining may give something up, so Enter only frames it at first.
    /// </summary>
    private static Button? FallbackButton
    {
        get
        {
            Button[] freeButtons = [.. Choices.Where(button => !HasPrice(button))];
            return freeButtons.FirstOrDefault(button => button is AdButton && Util.IsInternetEnabled)
                ?? freeButtons.LastOrDefault(button => button is QuietButton) ?? FindFirst(freeButtons);
        }
    }
}
