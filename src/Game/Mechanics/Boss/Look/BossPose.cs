namespace Zimoweave;

public enum BossMood { Watching, Fuming, Angry, Puzzled, Hurt, Beaten }

/// <summary>The expression of a boss's face, as numbers that can be blended.</summary>
public readonly record struct BossPose()
{
    /// <summary>1 open, 0 squeezed shut.</summary>
    public float EyeOpening { get; init; } = 1;
    /// <summary>How far the lids and brows slope down towards the middle. Below 0 they rise there.</summary>
    public float Frown { get; init; }
    /// <summary>How far one brow is raised.</summary>
    public float BrowRaise { get; init; }
    public float MouthOpening { get; init; }
    /// <summary>From -1 (in pain) to 1 (glad).</summary>
    public float Smile { get; init; }
    /// <summary>From 0 to 1. The eyes of a dizzy boss turn into spirals.</summary>
    public float Dizzy { get; init; }

    public static BossPose Of(BossMood mood) => mood switch
    {
        BossMood.Watching => new() { EyeOpening = .84f, Frown = .35f, Smile = .7f },
        BossMood.Fuming => new() { EyeOpening = .8f, Frown = 1, Smile = -.8f },
        BossMood.Angry => new() { EyeOpening = 1.1f, Frown = .9f, MouthOpening = 1 },
        BossMood.Puzzled => new() { EyeOpening = 1.05f, Frown = -.1f, BrowRaise = 1, Smile = -.4f },
        BossMood.Hurt => new() { EyeOpening = 0, Frown = .5f, MouthOpening = .5f, Smile = -1 },
        BossMood.Beaten => new() { Frown = -.8f, MouthOpening = .3f, Smile = -1, Dizzy = 1 },
        _ => throw new ArgumentOutOfRangeException(nameof(mood)),
    };
}
