namespace Zimoweave;

public enum DiceTileKind { Plain, Start, Gift, Bank }

/// <summary>
/// A thick tile with its number on a plate at the lower edge, where no token hides it. The tile can turn over in the
/// air and show another number.
/// </summary>
public sealed class DiceTile : Node
{
    public const float FullWidth = 190, FullHeight = 160;
    internal const float Thickness = 15;
    /// <summary>An opacity at which the face can't be seen but is still painted.</summary>
    private const float InvisibleOpacity = .003f;
    private static readonly Cuboid slab = new(new Vector3(FullWidth / 2, FullHeight / 2, Thickness / 2), 20);

    private readonly DiceTileFace face;
    private readonly DiceTileKind kind;
    private int number, nextNumber;
    private float flipProgress;
    private Tween? glowTween;
    private float glow;

    /// <param name="direction">The direction to the next tile, with length 1.</param>
    public DiceTile(DiceTileKind kind, int number, Vector2 direction)
    {
        this.kind = kind;
        this.number = number;
        Width = FullWidth;
        Height = FullHeight;
        Anchor = Place.TopLeft;
        face = Add(new DiceTileFace(kind, number, direction));
    }

    public bool IsSpecial => kind is DiceTileKind.Gift or DiceTileKind.Bank;

    /// <summary>Hides the number while true, because its points have gone into the pouch.</summary>
    public bool IsTaken { set => face.Show(value ? 0 : number); }

    /// <summary>Leaps up, turns over and slaps down with the new number.</summary>
    public void Flip(int newNumber, float delay = 0) => Start(PlayFlip(newNumber, delay));

    private Steps PlayFlip(int newNumber, float delay)
    {
        yield return Wait.Seconds(delay);
        nextNumber = newNumber;
        face.Opacity = InvisibleOpacity;
        face.Show(newNumber);
        yield return Tween(.46f, t =>
        {
            flipProgress = t;
            if (t >= 1)
            {
                number = newNumber;
                flipProgress = 0;
                face.Opacity = 1;
            }
            Redraw();
        }, Ease.InOut);
        face.Pulse(.2f, growth: .05f, swings: 2);
    }

    /// <summary>Makes the tile give way under a token and light up.</summary>
    /// <param name="stays">True if the token stays here: then the light fades slowly.</param>
    public void Sink(bool stays = false)
    {
        Tween(.26f, t => Translation = V(0, 9 * MathF.Sin(t * MathF.PI)), Ease.Linear);
        glowTween?.End();
        glowTween = Tween(stays ? 1.4f : .5f, t =>
        {
            glow = 1 - t;
            Redraw();
        }, Ease.In);
    }

    /// <summary>Shakes the tile after a knock on the wood near by.</summary>
    public void Shake(float force) => Tween(.3f, t =>
    {
        Translation = V(0, -9 * force * MathF.Abs(t));
        Rotation = .018f * force * t;
    }, Ease.Punch(4));

    protected override void Draw(Pen pen)
    {
        if (flipProgress > 0) DrawFlip(new ClayPen(pen, Light.Noon));
        else if (glow > 0)
            pen.Box(Rect.Create(-9, -9, FullWidth + 18, FullHeight + 20), 38, new Color(0xFFFFF1A0).Fade(glow));
    }

    /// <summary>Draws the tile while it turns over in the air, and its shadow.</summary>
    private void DrawFlip(ClayPen c)
    {
        float angle = flipProgress * MathF.PI, lift = MathF.Sin(angle);
        var shadow = Oval(FullWidth / 2 + 16 * lift, FullHeight / 2 + 40 * lift, FullWidth * .46f,
            FullHeight * (.46f - .2f * lift));
        c.Flat(shadow, new Color(0xFF5A2A30).Fade(.28f));
        c.Canvas.Translate(FullWidth / 2, FullHeight / 2);
        var orientation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, angle);
        slab.Draw(c, new Vector3(0, 0, 90 * lift), orientation, kind.Colour(), kind.Edge(), (_, side) =>
        {
            if (side is 0 or 5) DiceTilePrint.Draw(c, kind, side == 0 ? number : nextNumber);
        });
    }
}
