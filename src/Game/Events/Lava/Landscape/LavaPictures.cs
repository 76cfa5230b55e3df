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
public sealed class LavaSwimmerPicture : Node
{
    public LavaSwimmerPicture()
    {
        Size = 0;
        Offset = V(0, 130);
        Scale = 1.4f;
        PaintsAtScale = true;
        int avatar = Player.PlayerAvatar;
        var player = new DuelPlayer(avatar, Portrait.OwnColour, 280, DuelPose.Wobble, isSitting: true)
        {
            Anchor = Place.TopLeft, Pivot = DuelPlayer.Feet, Offset = V(0, 22),
        };
        Add(new SwimmingRing(player));
    }
}

/// <summary>
/// A picture for the time between two runs: the pillows wait on the lava, all the way to the treasure.
/// </summary>
public sealed class LavaPausePicture : AmbientNode
{
    /// <summary>The pillows are a little smaller than in the game, so that none covers the number of the next.</summary>
    private const float PillowScale = .88f;
    /// <summary>
    /// The smallest size of the island, compared with the pillow in front. Any smaller, nobody would recognise the
    /// treasure.
    /// </summary>
    private const float MinIslandScale = .26f;
    /// <summary>More pillows would be too small to see, and the island would cover the mountain.</summary>
    private const int MaxPillows = 5;
    private readonly LavaEventPillowObject[] pillows;

    public LavaPausePicture(int lastPillow)
    {
        Size = Length.Fill;
        Touchable = false;
        Add(new LavaLake()).Order = -1000;
        lastPillow = Math.Min(lastPillow, MaxPillows);
        pillows = [.. Enumerable.Range(1, lastPillow + 1).Select(i => Add(new LavaEventPillowObject(i, lastPillow)))];
    }

    protected override void Animate()
    {
        var path = new LavaPath(ActualSize, FrontPillow: 1);
        foreach (var pillow in pillows[..^1])
        {
            var (position, scale) = path.PlaceOf(pillow.PillowIndex);
            var bob = V(0, 8 * scale * MathF.Sin(Time * 1.6f + pillow.PillowIndex * 2));
            pillow.PlaceAt(new(position + bob, scale * PillowScale));
        }
        PlaceIsland(path);
    }

    private void PlaceIsland(LavaPath path)
    {
        var island = pillows[^1];
        var (position, scale) = path.PlaceOf(island.PillowIndex);
        float shownScale = MathF.Max(scale, path.PlaceOf(1).Scale * MinIslandScale);
        float rise = LavaEventPillowObject.FullHeight / 2 * (shownScale - scale);  // the shore stays where it is
        island.PlaceAt(new(position - V(0, rise), shownScale));
    }
}
