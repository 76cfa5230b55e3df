using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>For some weeks other events pay sweets. Who has enough of them gets an avatar that is never sold.</summary>
public sealed class SeasonalCollectionEvent : ZimoEventConfig
{
    /// <summary>0: it can't be reached, and sweets are only counted.</summary>
    public int TokensForReward;
    /// <summary>An avatar.</summary>
    public Reward FinalReward;
    public List<CollectionSource> Sources = [];
    /// <summary>Names the colours: see <see cref="SeasonLook"/>.</summary>
    public string? SeasonalCollectionEventTheme;
    /// <summary>So long after its end last prizes still count.</summary>
    public int ScreenOpenHoursAfterEnd;
    /// <summary>Prizes in which sweets take the place of something else.</summary>
    public List<PackRewardsPlacement>? CandyRewardsReplacements;
    /// <summary>The player may pay for twice as many.</summary>
    public bool DoubleRewardsEnabled;
    /// <summary>What a sweet is worth when the player can't have it any more.</summary>
    public int CoinsPerCandyWhenDone;

    public DateTime ScreenClosingTime => CustomConditions!.DateEnd.AddHours(ScreenOpenHoursAfterEnd);

    public CollectionSource? GetSource(CollectionSourceId id) =>
        id == CollectionSourceId.unknown ? null : Sources.Find(source => source.EventName == id);

    /// <summary>For the log.</summary>
    public string Describe() => string.Create(CultureInfo.InvariantCulture,
        $"v{Version}, runs {CustomConditions!.DateStart:yyyy-MM-dd HH:mm} -> "
            + $"{CustomConditions.DateEnd:yyyy-MM-dd HH:mm} UTC, theme '{SeasonalCollectionEventTheme}', "
            + $"{Sources.Count} sources, reward at {TokensForReward} tokens, "
            + $"screen stays open {ScreenOpenHoursAfterEnd}h after the end");

    /// <summary>The number of the avatar; 0: the configuration names none that there is.</summary>
    [JsonIgnore] public int RewardAvatar => FinalReward.type == Consumable.Avatar
        && AvatarConfig.Find((AvatarType)FinalReward.amount) != null ? FinalReward.amount : 0;
}
