namespace Zimoweave;

public enum Mood { Watching, Fuming, Angry, Puzzled, Hurt, Beaten }

/// <summary>The expression of a boss's face, as numbers that can be blended.</summary>
public readonly record struct BossPose() : IPose<BossPose>
{
    /// <summary>1 open, 0 squeezed shut.</summary>
    public float Eyes { get; init; } = 1;
    /// <summary>How far the lids and brows slope down towards the middle. Below 0 they rise there.</summary>
    public float Cross { get; init; }
    /// <summary>How far one brow is raised.</summary>
    public float BrowRaise { get; init; }
    public float Mouth { get; init; }
    /// <summary>From -1 (in pain) to 1 (glad).</summary>
    public float Smile { get; init; }
    /// <summary>From 0 to 1. The eyes of a dizzy boss turn into spirals.</summary>
    public float Dizzy { get; init; }

    public static BossPose Of(Mood mood) => mood switch
    {
        Mood.Watching => new() { Eyes = .84f, Cross = .35f, Smile = .7f },
        Mood.Fuming => new() { Eyes = .8f, Cross = 1, Smile = -.8f },
        Mood.Angry => new() { Eyes = 1.1f, Cross = .9f, Mouth = 1 },
        Mood.Puzzled => new() { Eyes = 1.05f, Cross = -.1f, BrowRaise = 1, Smile = -.4f },
        Mood.Hurt => new() { Eyes = 0, Cross = .5f, Mouth = .5f, Smile = -1 },
        Mood.Beaten => new() { Cross = -.8f, Mouth = .3f, Smile = -1, Dizzy = 1 },
        _ => throw new ArgumentOutOfRangeException(nameof(mood)),
    };

    public static BossPose Lerp(BossPose a, BossPose b, float t)
    {
        float Blend(float from, float to) => from + (to - from) * t;
        return new()
        {
            Eyes = Blend(a.Eyes, b.Eyes), Cross = Blend(a.Cross, b.Cross), BrowRaise = Blend(a.BrowRaise, b.BrowRaise),
            Mouth = Blend(a.Mouth, b.Mouth), Smile = Blend(a.Smile, b.Smile), Dizzy = Blend(a.Dizzy, b.Dizzy),
        };
    }
}
