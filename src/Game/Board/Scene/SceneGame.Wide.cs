namespace Zimoweave;

// In a wide window the board is as high as the window: on its left stand lives and Zimo, on its right what the hand
// needs.
public sealed partial class SceneGame
{
    private const float Edge = 28, MostColumn = 680;
    /// <summary>In a lesson the board leaves room for words that are to be read, and the switch needs little.</summary>
    private const float LessonEdge = 100, LessonWords = 900, LessonTools = 560;
    /// <summary>A boss leans on the board's upper edge.</summary>
    private const float BossRoom = 430;
    /// <summary>Around the board; the edges of the card are whole pixels, too.</summary>
    private const float Slack = 12;

    /// <summary>So much room is used on the left of the board; none: all lies above and below it.</summary>
    public float Column { get; private set; }
    /// <summary>So large Zimo stands there, and so far above the board's foot.</summary>
    public static float ZimoBeside(float column) => MathF.Min(column, 560);
    public const float ZimoAboveFoot = 20;

    private static float Above => Game.CurrentModel?.GetBossName() != null ? BossRoom : 0;
    private float Side => Extent.Y - (Above > 0 ? Above + 2 * Edge : 2 * (teaches ? LessonEdge : Edge));

    private void LieBeside()
    {
        float side = Side, free = Extent.X - side, tooled = MathF.Min(free / 2, teaches ? LessonTools : MostColumn);
        Column = MathF.Min(free - tooled, teaches ? LessonWords : MostColumn);
        // Board and columns lie in the window's middle together.
        Aisle left = new((side + tooled) / -2, Column), right = new((side + Column) / 2, tooled);
        float tall = ZimoBeside(Column);
        (stack.Layout, stack.Padding, perch.Active) = (Layout.Free, default, false);
        desk.Offset = new((Column - tooled) / 2, Above / 2);
        HugBoard();
        (tools.Offset, tools.Scale, tools.StandsScaled) = (new(right.Middle, 366), 1.2f, true);
        tools.StandUpright();
        bar.LieBeside(left, right);
        focus.description.LieBeside(right, tools.BoosterMenuUi);
        options.Across = skip.Width = Length.Fill;
        SetSkipButton(besideGear);
        (zimo.Scale, zimo.StandsScaled) = (tall / ZimoSize, true);
        (zimo.Anchor, zimo.Offset) = (Place.BottomLeft, new(-Column / 2, -ZimoAboveFoot));
    }

    /// <summary>Its cells are whole pixels: the card leaves them no more room than they take.</summary>
    private void HugBoard()
    {
        if (!Extent.IsWide()) return;
        var frame = card.Padding.Sum + new Vector2(Slack);
        var board = BoardView.SizeIn(new Vector2(Side) - frame);
        (desk.Width, desk.Height) = (board.X + frame.X, board.Y + frame.Y);
    }
}

/// <summary>A column beside a board: where its middle lies, seen from that of the window, and how wide it is.</summary>
public readonly record struct Aisle(float Middle, float Width);
