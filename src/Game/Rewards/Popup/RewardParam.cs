namespace Zimoweave;

/// <summary>What the reward popup shows. The popup itself gives nothing: its caller pays the rewards.</summary>
public sealed record RewardParam(ZimoRewardsHolder rewards)
{
    public RewardParam(IEnumerable<Reward> rewards) : this(ZimoRewardsHolder.Combine(rewards)) { }

    /// <summary>Accepts everything that the popup may be opened with.</summary>
    public static RewardParam From(object? value) => value switch
    {
        RewardParam param => param,
        ZimoRewardsHolder rewards => new(rewards),
        IEnumerable<Reward> rewards => new(rewards),
        _ => throw new ArgumentException($"The reward popup needs rewards, not {value ?? "nothing"}"),
    };

    /// <summary>True if the rewards were bought. The popup then thanks the player, with another sound.</summary>
    public bool purchased { get; init; }
    /// <summary>The key of a title in the Misc texts, instead of the usual title.</summary>
    public string? title { get; init; }
    /// <summary>The title itself, instead of its key. An empty text removes the title.</summary>
    public string? titleText { get; init; }
    /// <summary>A text below the rewards, about everything else that was gained.</summary>
    public string message { get; init; } = "";
    /// <summary>The rewards come out of this box, in place of the usual gift.</summary>
    public BoxesRank? box { get; init; }
    /// <summary>
    /// Returns where each reward was visible until now. The rewards then start from there, and there is no gift box.
    /// </summary>
    public Func<Consumable, Vector2>? getStart { get; init; }
    /// <summary>The icon of something that isn't kept in the wallet. It is shown first.</summary>
    public string? extraIcon { get; init; }
    /// <summary>True if the box drops in from above.</summary>
    public bool dropsIn { get; init; }
    /// <summary>Gives all rewards once more. If this is set, the popup offers it for a video.</summary>
    public Action? giveAgain { get; init; }
    /// <summary>Called when the player taps the button, in addition to its usual effect.</summary>
    public Action? onContinue { get; init; }
}
