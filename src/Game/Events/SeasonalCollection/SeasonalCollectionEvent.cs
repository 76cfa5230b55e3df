using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The configuration of a season of sweets: for some weeks other events also give sweets, and players with enough of
/// them win an avatar that can't be bought. The code also calls the sweets tokens.
/// </summary>
public sealed class SeasonalCollectionEvent : ZimoEventConfig
{
    /// <summary>The number of sweets that wins the avatar. If it is 0, sweets are only counted.</summary>
    public int TokensForReward;
    /// <summary>The reward for enough sweets, which must be an avatar.</summary>
    public Reward FinalReward;
    public List<CollectionSource> Sources = [];
    /// <summary>The name of the season's theme, which decides the colours: see <see cref="SeasonLook"/>.</summary>
    public string? SeasonalCollectionEventTheme;
    /// <summary>For this many hours after the end of the season, late prizes still give sweets.</summary>
    public int ScreenOpenHoursAfterEnd;
    /// <summary>The prizes in which sweets replace another reward.</summary>
    public List<PackRewardsPlacement>? CandyRewardsReplacements;
    /// <summary>True if the player can buy twice the number of sweets.</summary>
    public bool DoubleRewardsEnabled;
    /// <summary>The number of coins that replaces each sweet when the player can't get any more sweets.</summary>
    public int CoinsPerCandyWhenDone;

    public DateTime ScreenClosingTime => CustomConditions!.DateEnd.AddHours(ScreenOpenHoursAfterEnd);

    public CollectionSource? GetSource(CollectionSourceId id) =>
        id == CollectionSourceId.unknown ? null : Sources.Find(source => source.EventName == id);

    /// <summary>Returns a short description for the log.</summary>
    public string Describe() => string.Create(CultureInfo.InvariantCulture,
        $"v{Version}, runs {CustomConditions!.DateStart:yyyy-MM-dd HH:mm} -> "
            + $"{CustomConditions.DateEnd:yyyy-MM-dd HH:mm} UTC, theme '{SeasonalCollectionEventTheme}', "
            + $"{Sources.Count} sources, reward at {TokensForReward} tokens, "
            + $"screen stays open {ScreenOpenHoursAfterEnd}h after the end");

    /// <summary>The number of the avatar to be won; 0 if the configuration names none that exists.</summary>
    [JsonIgnore] public int RewardAvatar => FinalReward.type == Consumable.Avatar
        && AvatarConfig.Find((AvatarType)FinalReward.amount) != null ? FinalReward.amount : 0;
}
