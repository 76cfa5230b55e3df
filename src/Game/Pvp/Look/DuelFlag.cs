/*
 * Shows a turn by building a new cloth with the player's colour and name and sliding it up from
 * below; Hide slides the same cloth down again. The cloth stays a child until the next ShowTurn
 * replaces it, and before the first one Hide does nothing.
 */
namespace Zimoweave;

/// <summary>A flag behind the table's edge that says whose turn it is. Long names are shortened.</summary>
internal sealed class DuelFlag : Node
{
    public const float FullHeight = 130;
    private const float FullWidth = 330;
    private const int MaxLetters = 10;

    private Node? cloth;

    public DuelFlag()
    {
        Width = FullWidth;
        Height = FullHeight;
        Touchable = false;
    }

    public void ShowTurn(DuelSide side, string name)
    {
        // The right padding of 70 keeps the text clear of the hourglass, which takes 44 plus its
        // distance of 18.
        cloth = new Box
        {
            Anchor = Place.Bottom, Radius = 28, Fill = side.Colour(), Shadow = 8, Padding = new(24, 14, 70, 26),
            Layout = Layout.Row(),
            Children =
            [
                new Label(side.GetTurnText("turn", NameLabel.Shorten(name, MaxLetters)))
                {
                    IsPlainText = true, MaxLines = 2, FontSize = 36, Weight = 800, Colour = SKColors.White,
                    OutlineColour = side.Ink(), OutlineWidth = 6,
                },
                new Icon("hourglass-not-done", 44) { IgnoresLayout = true, Anchor = Place.Right, Offset = V(-18, -6) },
            ],
        };
        ReplaceChildren(cloth);
        Move(from: FullHeight, to: 0, Ease.Back(1.4f));
    }

    /// <summary>Hides the flag at the end of a turn.</summary>
    public void Hide() => Move(from: 0, to: FullHeight, Ease.In);

    /// <summary>
    /// The result isn't clamped, so an easing that overshoots carries the cloth past its goal:
    /// rising with t at 1.1 gives -13.
    /// </summary>
    private void Move(float from, float to, Curve ease) =>
        cloth?.Tween(.3f, t => cloth.Translation = V(0, from + (to - from) * t), ease);
}
