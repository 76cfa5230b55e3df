namespace Zimoweave;

/// <summary>A picture of the treasure: a chest that is too full to close.</summary>
public sealed class LavaTreasurePicture : ClayPicture
{
    public LavaTreasurePicture() => Touchable = false;

    protected override void Paint(ClayPen clay)
    {
        clay.Shape(Oval(ActualSize.X / 2, ActualSize.Y - 40, 400, 90), new(0xFFFFD9A0), 24);
        clay.DrawAt(ActualSize.X / 2, ActualSize.Y - 70, 100, () => LavaChest.Draw(clay));
    }
}

/// <summary>A picture for a lost run: the player floats on the lava in a swimming ring, unharmed.</summary>
public sealed class LavaSwimmerPicture : AmbientNode
{
    private readonly string avatarIcon = GameConstants.GetAvatarIcon(Player.PlayerAvatar);

    public LavaSwimmerPicture()
    {
        Size = 440;
        Touchable = false;
        Offset = new(0, 40);
    }

    protected override void Animate()
    {
        Translation = V(30 * MathF.Sin(Time * .6f), 12 * MathF.Sin(Time * 1.9f));
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        pen.ReportArea(new Rect(0, 0, ActualSize.X, ActualSize.Y));
        pen.Canvas.Translate(ActualSize.X / 2, ActualSize.Y * .7f);
        LavaCrowd.DrawRing(pen, 170, isFrontHalf: false);
        pen.Icon(avatarIcon, new Rect(-130, -230, 130, 30));
        LavaCrowd.DrawRing(pen, 170, isFrontHalf: true);
    }
}

/// <summary>A picture for the time between two runs: an empty pillow waits on the lava.</summary>
public sealed class LavaPausePicture : AmbientNode
{
    private readonly LavaEventPillowObject pillow = new(1) { Offset = default };

    public LavaPausePicture()
    {
        Size = Length.Fill;
        Touchable = false;
        Add(pillow);
    }

    protected override void Animate() =>
        pillow.PlaceAt(new(V(ActualSize.X / 2, ActualSize.Y * .7f + 8 * MathF.Sin(Time * 1.6f)), .5f));
}
