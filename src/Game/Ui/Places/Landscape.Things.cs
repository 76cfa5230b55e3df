namespace Zimoweave;

/// <summary>The things that stand or float in a landscape.</summary>
internal abstract partial class Landscape
{
    /// <summary>
    /// Where things stand in a lower corner: the distance from the side, the height above the bottom, and the size. The
    /// things at the back come first.
    /// </summary>
    private static readonly (float X, float Height, float Size)[]
        phoneCorner = [(92, 172, 300), (178, 94, 158), (58, 28, 172)],
        // here X is a fraction of the width beside Zimo and the tools
        wideCorner = [(.15f, 200, 330), (.09f, 60, 170)],
        cardCorner = [phoneCorner[0], (70, 22, 150)];  // a card stands further in

    /// <summary>Draws the floating things, away from Zimo and from the controls at the upper edge.</summary>
    private void DrawFloatingThings()
    {
        float top = FullWidth > WindowShape.WiderThanHigh ? 60 : 170, space = Horizon - top;
        float scale = HasLargeLandmarks ? 1 : MathF.Min(1, space / 500);
        (float X, float Y, float Size)[] places =
            [(FullWidth - 96 - CurtainWidth, .33f, 250), (110 + CurtainWidth, .21f, 210), (FullWidth - 300, .14f, 130)];
        if (IsBesideCard) places[2] = (VisibleWidth * .6f, -.45f, 350);
        // In a wide level the hearts and the gear button are in the corners. The sky between the board and the gear is
        // free.
        if (HasLargeLandmarks && CurtainWidth == 0) places = [(FullWidth - 420, .25f, 230)];
        // The first place is partly covered by controls. That suits a cloud, but not a moon.
        else if (IsTablet && scenery.FloatingThings is [not "cloud", ..])
            (places[0], places[1]) = (places[1], places[0]);
        int count = space < 500 && !IsBesideCard ? 2 : 3;
        foreach (var (name, (x, y, size)) in scenery.FloatingThings.Zip(places).Take(count))
            c.Floating(name, V(x, top + 40 * (1 - scale) + space * y * scale), size * scale, scenery);
    }

    /// <summary>Draws a thing that stands at this place.</summary>
    /// <param name="haze">How much haze is in front of it, from 0 to 1.</param>
    protected void DrawThing(string name, float x, float y, float size, float haze = 0)
    {
        if (haze > 0) c.Canvas.SaveLayer(new Rect(x - size, y - size * 1.3f, x + size, y + size * .4f), null);
        c.Thing(name, x, y, size);
        if (haze == 0) return;
        c.Canvas.DrawColor(Haze.Fade(haze), SKBlendMode.SrcATop);
        c.Canvas.Restore();
    }

    /// <summary>Draws the things beside the board, for which a phone has no room.</summary>
    private void DrawThingsBeside()
    {
        // The distance from the side, how far down the ground, and the size. The things at the back come first.
        (float X, float Fraction, float Size)[] places = [(440, .20f, 200), (88, .27f, 250), (318, .41f, 290)];
        float space = (FullWidth - 1200) / 2 - 10;
        for (int i = 0; i < space / 28; i++)
        {
            float sideDistance = random.NextSingle() * space, fraction = .24f + random.NextSingle() * .6f;
            DrawGroundCover(V(i % 2 == 0 ? sideDistance : FullWidth - sideDistance, GroundY(fraction)), i);
        }
        for (int i = 0; i < places.Length; i++)
        {
            var (x, fraction, size) = places[i];
            if (x > space || !HasTrees(0)) continue;
            // it would overlap the large thing in the corner
            if (HasNoBoard && MathF.Abs(x - phoneCorner[0].X * NearScale) < 60) continue;
            string left = scenery.Left[0], right = scenery.Right[0];
            if (i == 0) (left, right) = (right, left);  // each side gets both kinds of tree
            float y = GroundY(fraction);
            DrawThing(left, x, y, size, .1f + darkness);
            DrawThing(right, FullWidth - x * .93f, y + 26, size, .1f + darkness);
        }
    }

    /// <summary>The scale of near things. They are larger if there is room beside the row of buttons.</summary>
    private float NearScale => IsTablet ? MathF.Min(1.7f, (FullWidth - 1010) / 500) : 1;

    private void DrawCorners()
    {
        float nearScale = NearScale;
        for (int i = 0; i < 12; i++)
        {
            float sideDistance = (20 + random.NextSingle() * 215) * nearScale;
            float height = (14 + random.NextSingle() * 320) * nearScale;
            DrawGroundCover(V(i % 2 == 0 ? sideDistance : FullWidth - sideDistance, Bottom - height), i);
        }
        var corner = phoneCorner;
        float sideScale = nearScale;
        if (HasLargeLandmarks)
        {
            corner = wideCorner;
            sideScale = SideWidth;
        }
        foreach (var (name, (x, height, size)) in scenery.Left.Zip(corner))
            DrawInCorner(name, x * sideScale, height * nearScale, size * nearScale);
        foreach (var (name, (x, height, size)) in scenery.Right.Zip(HasNoBoard && IsTablet ? cardCorner : corner))
            DrawInCorner(name, FullWidth - x * .96f * sideScale, (height - 14) * nearScale, size * nearScale);

        void DrawInCorner(string name, float x, float height, float size)
        {
            if (size > 250 * nearScale) DrawBed(V(x, Bottom - height), size);
            DrawThing(name, x, Bottom - height, size, darkness);
        }
    }

    /// <summary>Draws what the large thing in a corner stands on.</summary>
    protected virtual void DrawBed(Vector2 position, float size) { }

    /// <summary>Draws one of the small things that cover the ground, such as grass.</summary>
    protected virtual void DrawGroundCover(Vector2 position, int i) { }
}
