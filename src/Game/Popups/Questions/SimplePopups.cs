/*
 * Defines popups that differ only in their text keys and pose. Each subclass hands these to the
 * base constructor, and Build makes the card from them.
 */
namespace Zimoweave;

/// <summary>A popup with a picture, a short text and one button.</summary>
public abstract class SimplePopup(string title, string text, string button, ZimoPose pose) : PopupBase
{
    /// <summary>
    /// The three strings are keys, resolved by Text.Misc here, so pass keys and not finished text.
    /// </summary>
    protected override Node Build() => new PopupCard(Text.Misc(title))
    {
        Children =
        [
            new SceneryWindow(360, pose),
            new PopupText(Text.Misc(text)),
            new BigButton(Text.Misc(button), Close) { Name = "ok" },
        ],
    };
}

public sealed class NoMoreLevelsPopup() : SimplePopup("no_more_levels_title", "no_more_levels", "ok", ZimoPose.Cheer);
public sealed class DataDeletedPopup() : SimplePopup("data_deleted_title", "data_deleted", "ok", ZimoPose.Farewell);
public sealed class SolveInteractionPuzzlePopup() : SimplePopup("solve_title", "solve_text", "solve", ZimoPose.Point);
