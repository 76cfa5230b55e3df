using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The things that stand or float in a landscape.</summary>
internal abstract partial class Landscape
{
    /// <summary>
    /// Where things stand in a lower corner: the distance from the side, the height above the bottom, and the size. The
    /// things at the back come first.
    /// </summary>
    private static readonly (float X, float Up, float Size)[]
        phoneCorner = [(92, 172, 300), (178, 94, 158), (58, 28, 172)],
        // here X is a part of the room beside the board
        wideCorner = [(.17f, 200, 330), (.34f, 66, 170), (.78f, 150, 150)],
        flankedCorner = [(.15f, 200, 330), (.09f, 60, 170)],  // Zimo and the tools stand further in
        cardCorner = [phoneCorner[0], (70, 22, 150)];  // a card stands further in

    /// <summary>Draws the floating things, away from Zimo and from the controls at the upper edge.</summary>
    private void DrawFloatingThings()
    {
        float top = FullWidth > WindowShape.Broad ? 60 : 170, room = Horizon - top;
        float small = HasLargeLandmarks ? 1 : MathF.Min(1, room / 500);
        (float X, float Y, float Size)[] at =
            [(FullWidth - 96 - CurtainWidth, .33f, 250), (110 + CurtainWidth, .21f, 210), (FullWidth - 300, .14f, 130)];
        if (IsBesideCard) at[2] = (VisibleWidth * .6f, -.45f, 350);
        // In a wide level the hearts and the gear button are in the corners. The sky between the board and the gear is
        // free.
        if (IsFlanked && CurtainWidth == 0) at = [(FullWidth - 420, .25f, 230)];
        // The first place is partly covered by controls. That suits a cloud, but not a moon.
        else if (IsTablet && scenery.FloatingThings is [not "cloud", ..]) (at[0], at[1]) = (at[1], at[0]);
        foreach (var (name, (x, y, size)) in scenery.FloatingThings.Zip(at).Take(room < 500 && !IsBesideCard ? 2 : 3))
            c.Floating(name, V(x, top + 40 * (1 - small) + room * y * small), size * small, scenery);
    }

    /// <summary>Draws a thing that stands at this place.</summary>
    /// <param name="air">How much haze is in front of it, from 0 to 1.</param>
    protected void DrawThing(string name, float x, float y, float size, float air = 0)
    {
        if (air > 0) c.Canvas.SaveLayer(new Rect(x - size, y - size * 1.3f, x + size, y + size * .4f), null);
        c.Thing(name, x, y, size);
        if (air == 0) return;
        c.Canvas.DrawColor(Haze.Fade(air), SKBlendMode.SrcATop);
        c.Canvas.Restore();
    }

    /// <summary>Draws the things beside the board, for which a phone has no room.</summary>
    private void DrawThingsBeside()
    {
        // The distance from the side, how far down the ground, and the size. The things at the back come first.
        (float X, float Down, float Size)[] at = [(440, .20f, 200), (88, .27f, 250), (318, .41f, 290)];
        float room = (FullWidth - 1200) / 2 - 10;
        for (int i = 0; i < room / 28; i++)
        {
            float aside = random.NextSingle() * room, down = .24f + random.NextSingle() * .6f;
            DrawGroundCover(V(i % 2 == 0 ? aside : FullWidth - aside, Down(down)), i);
        }
        for (int i = 0; i < at.Length; i++)
        {
            var (x, down, size) = at[i];
            if (x > room || !HasTrees(0)) continue;
            // it would overlap the large thing in the corner
            if (HasNoBoard && MathF.Abs(x - phoneCorner[0].X * NearScale) < 60) continue;
            string left = scenery.Left[0], right = scenery.Right[0];
            if (i == 0) (left, right) = (right, left);  // each side gets both kinds of tree
            float y = Down(down);
            DrawThing(left, x, y, size, .1f + darkness);
            DrawThing(right, FullWidth - x * .93f, y + 26, size, .1f + darkness);
        }
    }

    /// <summary>The scale of near things. They are larger if there is room beside the row of buttons.</summary>
    private float NearScale => IsTablet ? MathF.Min(1.7f, (FullWidth - 1010) / 500) : 1;

    private void DrawCorners()
    {
        float grown = NearScale;
        for (int i = 0; i < 12; i++)
        {
            float aside = (20 + random.NextSingle() * 215) * grown, up = (14 + random.NextSingle() * 320) * grown;
            DrawGroundCover(V(i % 2 == 0 ? aside : FullWidth - aside, Bottom - up), i);
        }
        var corner = phoneCorner;
        float wide = grown;
        if (HasLargeLandmarks)
        {
            corner = IsFlanked ? flankedCorner : wideCorner;
            wide = SideWidth;
        }
        foreach (var (name, (x, up, size)) in scenery.Left.Zip(corner)) Put(name, x * wide, up * grown, size * grown);
        foreach (var (name, (x, up, size)) in scenery.Right.Zip(HasNoBoard && IsTablet ? cardCorner : corner))
            Put(name, FullWidth - x * .96f * wide, (up - 14) * grown, size * grown);

        void Put(string name, float x, float up, float size)
        {
            if (size > 250 * grown) DrawBed(V(x, Bottom - up), size);
            DrawThing(name, x, Bottom - up, size, darkness);
        }
    }

    /// <summary>Draws what the large thing in a corner stands on.</summary>
    protected virtual void DrawBed(Vector2 at, float size) { }

    /// <summary>Draws one of the small things that cover the ground, such as grass.</summary>
    protected virtual void DrawGroundCover(Vector2 at, int i) { }
}
