/*
 * Builds a chest from separately painted parts, stacked from back to front, so that opening and
 * filling it only moves or hides parts instead of painting them again. Both FillLevel and
 * LidOpening end in UpdateParts, which derives each part's state from the two values together, so
 * they may be set in any order. Taps reach the owner through Tapped once something is inside.
 */
namespace Zimoweave;

/// <summary>The chest that collects the chosen prizes. It opens for each of them, and for good at the end.</summary>
public sealed class DuelChest : Camera
{
    private const string CoinPositions =
        "-62,-84 -34,-94 0,-102 34,-96 64,-84 -76,-70 -48,-74 -18,-82 16,-82 48,-76 76,-70";
    private static readonly Color wood = new(0xFF9B6BE0), gold = new(0xFFFFC843), eyeColour = new(0xFF45305E);

    private readonly PicturePart lid, inside, treasure, eyes;
    private readonly ZimoButton button;

    public Action? Tapped;

    public DuelChest(float size)
    {
        Size = size;
        FitArea = new Rect(-120, -205, 120, 35);
        Add(MakePart(c => c.Shadow(0, 96, .3f)));
        lid = Add(MakePart(DrawLid));
        inside = Add(MakePart(DrawInside));
        treasure = Add(MakePart(DrawTreasure));
        // Added between treasure and front, so that whatever is put into this node appears over
        // the coins but behind the chest's front.
        Mouth = Add(new Node { Anchor = Place.TopLeft, Size = 2, Offset = V(0, -96) });
        Add(MakePart(DrawFront));
        eyes = Add(MakePart(DrawEyes));
        // The lambda reads Tapped at each tap, so a handler may be assigned after construction.
        button = Add(new ZimoButton
        {
            Name = "chest", Anchor = Place.TopLeft, Offset = V(-100, -150), Width = 200, Height = 160,
            OnTap = () => Tapped?.Invoke(),
        });
        // This runs UpdateParts for the first time, so it has to follow the creation of the lid,
        // inside, treasure, eyes and button.
        LidOpening = 0;
    }

    private static PicturePart MakePart(Action<ClayPen> draw) => new(0, 0, Light.Noon, draw);

    /// <summary>The point that prizes fly to.</summary>
    public Node Mouth { get; }

    /// <summary>How full the chest is, from 0 to 1.</summary>
    public float FillLevel
    {
        get;
        set
        {
            field = value;
            UpdateParts();
        }
    }

    /// <summary>How far the lid is open: 0 is shut, 1 is wide open.</summary>
    public float LidOpening
    {
        get;
        set
        {
            field = value;
            UpdateParts();
        }
    }

    private void UpdateParts()
    {
        lid.Translation = V(0, -62 * LidOpening);
        // The inside and the treasure lie over the lid in the stack, so they would cover it if
        // they stayed visible while the chest is shut.
        float insideOpacity = LidOpening > .05f ? 1 : 0;
        treasure.Opacity = insideOpacity;
        inside.Opacity = insideOpacity;
        button.HasNoEffect = FillLevel == 0;
        // Lower fill sinks the treasure behind the front: with the lid wide open, it is 44 down
        // when empty, 22 at half and 0 when full. A shut lid adds 10, so the treasure also rises a
        // little during opening.
        treasure.Translation = V(0, 44 * (1 - FillLevel) + 10 * (1 - LidOpening));
        eyes.Translation = V(0, -3 * LidOpening);
    }

    /// <summary>Shakes the chest when a prize falls in.</summary>
    public void Shake() => Tween(.35f, t =>
    {
        Scale = 1 + .14f * t;
        Rotation = .05f * t;
    }, Ease.Punch(3));

    private static void DrawLid(ClayPen c)
    {
        var lid = Union([RoundRect(-98, -148, 196, 84, 42), RoundRect(-98, -108, 196, 40, 8)]);
        c.Shape(lid, wood.Lighter().Mix(wood, .4f), 15, .9f);
        // Cut to the lid's outline, because the bands' upper corners would stick out past its
        // round ones. Their x positions match those in DrawFront, so the bands run on across both
        // parts.
        foreach (int x in (int[])[-92, 66]) c.Shape(RoundRect(x, -148, 26, 80, 8).Within(lid), gold, 6);
        c.Shape(RoundRect(-98, -80, 196, 14, 7), gold, 5);
    }

    private static void DrawInside(ClayPen c) => c.Flat(RoundRect(-88, -128, 176, 90, 20), new(0xFF4A2B62));

    /// <summary>Draws coins with two jewels on them.</summary>
    private static void DrawTreasure(ClayPen c) => c.DrawInside(RoundRect(-88, -170, 176, 140, 20), () =>
    {
        foreach (var position in Points(CoinPositions)) c.Shape(Disc(position, 20), gold, 6, 1);
        c.Shape(Polygon(4, V(-26, -128), V(-4, -128), V(8, -112), V(-15, -88), V(-38, -112)), Palette.Coral, 7, 1);
        c.Shape(Polygon(4, V(28, -122), V(46, -122), V(56, -108), V(37, -88), V(18, -108)), new(0xFF4FD6B0), 6, 1);
    });

    private static void DrawFront(ClayPen c)
    {
        c.Shape(RoundRect(-92, -72, 184, 76, 16), wood, 14, .7f);
        foreach (int x in (int[])[-92, 66]) c.Shape(RoundRect(x, -72, 26, 76, 8), gold, 6);
        c.Shape(RoundRect(-92, -76, 184, 13, 6), gold, 5);
    }

    /// <summary>Draws the eyes and the smile on the front.</summary>
    private static void DrawEyes(ClayPen c)
    {
        foreach (int x in (int[])[-26, 26])
        {
            c.Dot(V(x, -40), 13, SKColors.White);
            c.Dot(V(x + 1, -42), 9, eyeColour);
            c.Dot(V(x + 4, -46), 3.4f, SKColors.White);
        }
        c.Line(Arc(V(-11, -22), V(0, -12), V(11, -22)), 5, eyeColour);
    }
}
