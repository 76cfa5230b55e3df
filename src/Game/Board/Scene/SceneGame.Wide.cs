namespace Zimoweave;

// In a wide window the board is as high as the window: on its left stand lives and Zimo, on its right what the hand
// needs.
public sealed partial class SceneGame
{
    private const float Edge = 56, MostColumn = 680;
    /// <summary>A boss leans on the board's upper edge.</summary>
    private const float BossRoom = 350;

    /// <summary>So much room is used at each side of the board; none: all lies above and below it.</summary>
    public float Column { get; private set; }
    /// <summary>So large Zimo stands there, and so far above the board's foot.</summary>
    public static float ZimoBeside(float column) => MathF.Min(column, 560);
    public const float ZimoAboveFoot = 20;

    private void LieBeside()
    {
        float above = Game.CurrentModel?.GetBossName() != null ? BossRoom : 0;
        float side = Extent.Y - 2 * Edge - above;
        Column = MathF.Min((Extent.X - side) / 2, MostColumn);
        float far = (side + Column) / 2, tall = ZimoBeside(Column);
        (stack.Layout, stack.Padding, perch.Active) = (Layout.Free, default, false);
        (desk.Width, desk.Height, desk.Offset) = (side, side, new(0, above / 2));
        (tools.Offset, tools.Scale) = (new(far, 366), 1.2f);
        tools.StandUpright();
        bar.LieBeside(side, Column);
        focus.description.LieBeside(Column, far);
        options.Across = skip.Width = side + 2 * Column;
        var button = tools.skipTutButton!;
        (button.Anchor, button.Offset) = (Place.Top, new(far, Game.Mode.RefillsBoard ? 320 : 200));
        (zimo.Scale, zimo.Anchor, zimo.Offset) =
            (tall / ZimoSize, Place.BottomLeft, new(-Column / 2, -ZimoAboveFoot));
        (praise.Rise, praise.Aside) = (tall + 20 - side, -far);
    }
}
