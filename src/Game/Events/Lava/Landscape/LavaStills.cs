using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A picture of the treasure: a chest that is too full to close.</summary>
public sealed class LavaTreasurePicture : ClayPicture
{
    public LavaTreasurePicture()
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
    }

    protected override void Paint(ClayPen clay)
    {
        clay.Shape(Oval(ActualSize.X / 2, ActualSize.Y - 40, 400, 90), new(0xFFFFD9A0), 24);
        clay.DrawAt(ActualSize.X / 2, ActualSize.Y - 70, 100, () => LavaChest.Draw(clay));
    }
}

/// <summary>A picture for a lost run: the player floats on the lava in a swimming ring, unharmed.</summary>
public sealed class LavaSwimmerPicture : Node
{
    private readonly string me = GameConstants.GetAvatarIcon(Player.PlayerAvatar);
    private float time;

    public LavaSwimmerPicture()
    {
        Width = 440;
        Height = 440;
        Touchable = false;
        Offset = new(0, 40);
    }

    protected override void Update(float delta)
    {
        time += delta;
        Translation = V(30 * MathF.Sin(time * .6f), 12 * MathF.Sin(time * 1.9f));
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        pen.ReportArea(new Rect(0, 0, ActualSize.X, ActualSize.Y));
        pen.Canvas.Translate(ActualSize.X / 2, ActualSize.Y * .7f);
        LavaCrowd.DrawRing(pen, 170, front: false);
        pen.Icon(me, new Rect(-130, -230, 130, 30));
        LavaCrowd.DrawRing(pen, 170, front: true);
    }
}

/// <summary>A picture for the time between two runs: an empty pillow waits on the lava.</summary>
public sealed class LavaPausePicture : Node
{
    private readonly LavaEventPillowObject pillow = new(1) { Offset = default };
    private float time;

    public LavaPausePicture()
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
        Add(pillow);
    }

    protected override void Update(float delta)
    {
        time += delta;
        pillow.PlaceAt((V(ActualSize.X / 2, ActualSize.Y * .7f + 8 * MathF.Sin(time * 1.6f)), .5f));
    }
}

/// <summary>Draws the treasure chest. It stands on (0, 0) and is three hundred units wide.</summary>
public static class LavaChest
{
    private static readonly Color wood = new(0xFFB5703C), iron = new(0xFFFFC94A), gold = new(0xFFFFD45E);

    public static void Draw(ClayPen clay)
    {
        clay.Shadow(0, 190);
        clay.Shape(RoundRect(-160, -290, 320, 130, 60), wood.Darker(), 20);                    // the open lid
        clay.Shape(RoundRect(-140, -262, 280, 90, 40), new(0xFF7A4526), 14);
        for (int i = 0; i < 15; i++)
            clay.Ball(-120 + i % 8 * 34, -180 - i / 8 * 30 - 14 * MathF.Sin(i * 1.9f), 30, 27, gold, 7);
        clay.Icon("gem-stone", -70, -190, 92, 0);
        clay.Icon("crown", 40, -200, 120, 0);
        clay.Shape(RoundRect(-168, -170, 336, 170, 26), wood, 22);
        foreach (float x in (float[])[-140, 104]) clay.Block(x, -174, 36, 178, 10, iron, 9);
        clay.Block(-40, -150, 80, 86, 22, iron, 11);
        clay.Dot(V(0, -112), 13, new(0xFF7A4526));
    }
}
