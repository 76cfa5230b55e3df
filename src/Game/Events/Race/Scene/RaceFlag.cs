/*
 * Combines a flag icon and a score label, whose offsets and font all derive from one size, so the
 * flag scales with its lane.
 */
namespace Zimoweave;

/// <summary>The flag that marks a racer's longest streak.</summary>
public sealed class RaceFlag : Node
{
    public RaceFlag(int score, float size)
    {
        Size = 0;
        Touchable = false;
        Children =
        [
            new Icon("triangular-flag", size) { Offset = V(.3f, -.42f) * size },
            new Label($"{score}")
            {
                Width = size, Offset = V(.3f, -.52f) * size, FontSize = size * .36f, Weight = 800,
                Colour = Palette.Paper,
            },
        ];
    }
}
