using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Fish that come out of the blue, pass, and are gone again.</summary>
public sealed class FishSpawner : Node
{
    /// <summary>From where they come.</summary>
    public enum Side { Left = 0, Right = 1 }

    private const int AtOnce = 5;
    private const float FishLife = 11;
    private static readonly (float Min, float Max) scales = (.7f, 1.25f), speeds = (50, 130), pauses = (3, 6);
    private readonly Side side;
    private readonly string[] fishTemplates;

    public FishSpawner(Side side, params string[] fishTemplates)
    {
        (this.side, this.fishTemplates) = (side, fishTemplates);
        (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);
    }

    /// <summary>How far the water has gone by.</summary>
    public float Drift { set => Shift = V(0, value); }

    private static float Between((float Min, float Max) range) =>
        range.Min + (range.Max - range.Min) * App.Current.Random.NextSingle();

    protected override void OnShow() => Start(Spawn());

    private Steps Spawn()
    {
        yield return Wait.Layout;
        for (int i = 0; i < AtOnce; i++) SpawnFish();
        while (true)
        {
            SpawnFish();
            yield return Wait.Seconds(Between(pauses));
        }
    }

    private void SpawnFish()
    {
        string kind = fishTemplates[App.Current.Random.Next(fishTemplates.Length)];
        float size = 110 * Between(scales), way = Between(speeds) * FishLife * (side == Side.Right ? -1 : 1);
        Node fish = side == Side.Right ? new Icon(kind, size) : new Mirrored(kind, size);
        (fish.Anchor, fish.Offset) = (Place.TopLeft, GetRandomFishPosition() - Shift);
        Add(fish);
        float swing = Between((0, 6));
        fish.Tween(FishLife, t =>
        {
            fish.Shift = V(way * t, 16 * MathF.Sin(t * 9 + swing));
            fish.Opacity = MathF.Min(1, 9 * MathF.Min(t, 1 - t));
            if (t >= 1) fish.Remove();
        }, Ease.Linear);
    }

    private Vector2 GetRandomFishPosition() =>
        Extent * V(App.Current.Random.NextSingle(), App.Current.Random.NextSingle());
}
