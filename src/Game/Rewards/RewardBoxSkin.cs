/*
 * Draws a gift box from simple shapes, coloured by the current Skin. SetupBoxSkin picks the
 * colours by rank, SetupBoxMilestone removes parts from the current ones, and both call Repaint;
 * Paint then reads the skin. Set a milestone after the rank, because a listed rank replaces the
 * whole skin and brings its own parts back.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>How good a prize is, and so its box.</summary>
public enum BoxesRank { Gold = 1, Silver = 2, Bronze = 3, Wood = 4, Paper = 5, Poor = 6 }

/// <summary>A gift box in the dress of a rank: leaderboards and events show prizes in it.</summary>
public sealed class RewardBoxSkin : Node
{
    /// <summary>
    /// A Stripe or Ribbon of 0 means that Paint leaves this part out.
    /// </summary>
    private sealed record Skin(uint Box, uint Lid, uint Stripe, uint Ribbon);

    private static readonly Dictionary<BoxesRank, Skin> skins = new()
    {
        [BoxesRank.Gold] = new(0xFFFFC94A, 0xFFFFDB74, 0xFFFF6F6B, 0xFFFF6F6B),
        [BoxesRank.Silver] = new(0xFFB9C8E2, 0xFFD3DEF2, 0xFFFF6F6B, 0xFFFF6F6B),
        [BoxesRank.Bronze] = new(0xFFE09A66, 0xFFF0B183, 0xFFFF6F6B, 0xFFFF6F6B),
        [BoxesRank.Wood] = new(0xFFC08A5E, 0xFFD3A075, 0xFF8FC7F5, 0xFF8FC7F5),
        [BoxesRank.Paper] = new(0xFFE9D3AE, 0xFFF5E5C8, 0xFF8FC7F5, 0xFF8FC7F5),
        [BoxesRank.Poor] = new(0xFFE9D3AE, 0xFFF5E5C8, 0xFF8FC7F5, 0),
    };

    private Skin skin = skins[BoxesRank.Gold];

    public RewardBoxSkin(float size = 160) => (Width, Height) = (size, size);

    public void SetupBoxSkin(BoxesRank rank)
    {
        // A rank without an entry keeps the current skin.
        skin = skins.GetValueOrDefault(rank, skin);
        Repaint();
    }

    /// <summary>The second milestone's box has no ribbon, the first one's has no stripe either.</summary>
    public void SetupBoxMilestone(int milestone)
    {
        // The with expression makes a copy, so the shared entry in skins stays as it is.
        if (milestone is 1 or 2) skin = skin with { Ribbon = 0, Stripe = milestone == 1 ? 0 : skin.Stripe };
        Repaint();
    }

    protected override object? PaintKey => skin;
    protected override void Paint(Pen pen)
    {
        pen.Canvas.Save();
        // The shapes below use a grid 200 units wide, so a box of size 360 is drawn at 1.8 times.
        pen.Canvas.Scale(Extent.X / 200);
        var clay = new Clay(pen, Light.Noon);
        clay.Blur(Oval(100, 186, 86, 12), 8, Light.Noon.Shade.Fade(.3f));
        clay.Form(Slab(24, 92, 152, 92, 16), skin.Box, 14);
        if (skin.Stripe != 0) clay.Form(Slab(84, 92, 32, 92, 2), skin.Stripe, 6);
        // Drawn after the box and its stripe, because the lid overlaps their top edge, from 92 to
        // 104.
        clay.Form(Slab(14, 62, 172, 42, 14), skin.Lid, 10);
        if (skin.Stripe != 0) clay.Form(Slab(82, 62, 36, 42, 4), skin.Stripe, 6);
        if (skin.Ribbon != 0)
        {
            clay.Form(Oval(70, 44, 32, 20).Turned(.4f), skin.Ribbon, 8);
            clay.Form(Oval(130, 44, 32, 20).Turned(-.4f), skin.Ribbon, 8);
            clay.Form(Oval(100, 54, 16, 14), skin.Ribbon, 6);
        }
        pen.Canvas.Restore();
    }
}
