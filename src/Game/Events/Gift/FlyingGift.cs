/*
 * Paints a still sky and moves nodes over it: clouds drift sideways, while gift, balloons, Zimo
 * and the snore bob as one group. Animate derives these positions from Time alone, so no motion
 * adds up from frame to frame. Wake runs beside it as a sequence of steps, and isAwake tells
 * Animate to leave the snore's opacity alone from then on.
 */
namespace Zimoweave;

/// <summary>A gift box that hangs on balloons in the sky, with Zimo asleep on its lid.</summary>
public sealed class FlyingGift : AmbientNode
{
    private static readonly Fill sky = new(new(0xFF6FC3F5), new(0xFFB9E6FB), new(0xFFFFF3DC));
    private static readonly (float X, float Y, float Size, float Speed)[] clouds =
        [(-300, -190, 190, 26), (240, -60, 150, 18), (-180, 190, 230, 34), (330, 230, 120, 15)];

    /// <summary>The gift with its balloons and Zimo, which float together.</summary>
    private readonly Node floatingGroup;
    private readonly Icon[] cloudIcons, balloons;
    private readonly Zimo zimo = new(330, ZimoPose.Sleep) { Pivot = Zimo.Feet, Offset = new(0, 66) };
    private readonly Label snore = new("z") { FontSize = 70, Weight = 800, Colour = Palette.Paper };
    private bool isAwake;

    public FlyingGift()
    {
        Size = Length.Fill;
        Touchable = false;
        cloudIcons = [.. clouds.Select(cloud => new Icon("cloud", cloud.Size)
        {
            Offset = new(cloud.X, cloud.Y), Opacity = .75f,
        })];
        balloons = [.. new[] { -1, 1 }.Select(side => new Icon("balloon", 250)
        {
            Offset = new(side * 190, -120), Rotation = side * .22f, Order = -1,
        })];
        floatingGroup = new Node
        {
            Children = [.. balloons, new RewardBoxSkin(360) { Offset = new(0, 170) }, zimo, snore],
        };
        Children = [.. cloudIcons, floatingGroup];
    }

    protected override object? PaintKey => typeof(FlyingGift);
    protected override void Paint(Pen pen) => pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y), 0, sky);

    protected override void Animate()
    {
        floatingGroup.Translation = new(18 * MathF.Sin(Time * .9f), 14 * MathF.Sin(Time * 1.3f));
        // The extra 140 is more than half the largest cloud (230 / 2 = 115), so clouds jump from
        // right to left outside the screen.
        float halfWidth = ActualSize.X / 2 + 140;
        for (int i = 0; i < clouds.Length; i++)
        {
            var cloud = clouds[i];
            // On a width of 1000, halfWidth is 640: the first cloud starts at -300, reaches 640
            // after about 36 seconds and goes on from -640. Its Offset already holds cloud.X,
            // hence the subtraction below.
            float x = (cloud.X + halfWidth + Time * cloud.Speed) % (2 * halfWidth) - halfWidth;
            cloudIcons[i].Translation = new(x - cloud.X, 0);
        }
        // A breath lasts two seconds. The letter rises and grows, and the sine makes it invisible
        // at both ends, which hides the jump back to the start.
        float breath = Time * .5f % 1;
        snore.Translation = new(100 + 70 * breath, -190 - 130 * breath);
        snore.Scale = .5f + .7f * breath;
        if (!isAwake) snore.Opacity = MathF.Sin(breath * MathF.PI);
    }

    /// <summary>Wakes Zimo, who is startled at first and then cheers.</summary>
    public Steps Wake()
    {
        // Must be set before the opacity, or the next Animate would show the snore again.
        isAwake = true;
        snore.Opacity = 0;
        zimo.TakePose(ZimoPose.Ouch, .12f);
        yield return Wait.Seconds(.3f);
        zimo.TakePose(ZimoPose.Cheer, .25f);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Zimo);
        yield return Wait.Seconds(.55f);
    }
}
