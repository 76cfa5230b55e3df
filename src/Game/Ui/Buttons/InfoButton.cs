/*
 * Swaps a round button's content for a text label that scales with it.
 */
namespace Zimoweave;

/// <summary>A button with a question mark.</summary>
public sealed class InfoButton : RoundButton
{
    /// <summary>
    /// The default size 116 gives font size 83.52, shifted down by 3.48.
    /// </summary>
    public InfoButton(Action onTap, float size = 116) : base("", onTap, size) => ReplaceChildren(
        new Label("?") { FontSize = size * .72f, Weight = 800, Colour = Tone.Blue.Edge, Offset = new(0, size * .03f) });
}
