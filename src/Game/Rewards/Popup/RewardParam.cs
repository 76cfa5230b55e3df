namespace Zimoweave;

/// <summary>What the reward popup shows. It only shows: who opens it has given the rewards, or gives them.</summary>
public sealed record RewardParam(ZimoRewardsHolder rewards)
{
    public RewardParam(IEnumerable<Reward> rewards) : this(ZimoRewardsHolder.Together(rewards)) { }

    /// <summary>Whatever the popup may be opened with.</summary>
    public static RewardParam Of(object? given) => given switch
    {
        RewardParam all => all,
        ZimoRewardsHolder rewards => new(rewards),
        IEnumerable<Reward> rewards => new(rewards),
        _ => throw new ArgumentException($"The reward popup needs rewards, not {given ?? "nothing"}"),
    };

    /// <summary>The rewards were bought: it thanks, and sounds so.</summary>
    public bool purchased { get; init; }
    /// <summary>A key of the Misc table, in place of the usual title.</summary>
    public string? title { get; init; }
    /// <summary>The same in words. With an empty one it has no title at all.</summary>
    public string? heading { get; init; }
    /// <summary>What else has come of it, below them.</summary>
    public string says { get; init; } = "";
    /// <summary>The rewards come out of this box, in place of the usual gift.</summary>
    public BoxesRank? box { get; init; }
    /// <summary>Where each was seen until now: it comes from there, and there is no gift.</summary>
    public Func<Consumable, Vector2>? from { get; init; }
    /// <summary>The picture of something that no wallet holds. It comes first.</summary>
    public string? also { get; init; }
    /// <summary>The box comes from somewhere else: it drops in.</summary>
    public bool isParcel { get; init; }
    /// <summary>Gives all of it once more: then the popup offers that for a video.</summary>
    public Action? again { get; init; }
    /// <summary>Beside what a tap on the button does anyway.</summary>
    public Action? onContinue { get; init; }
}
