/*
 * Pairs a booster with a time limit that is stored as JSON text in Parameters. Getters parse this
 * text anew on each call, and setters replace it. LocalUsesLeft is a separate counter, filled from
 * the limit's count on construction and by ResetLocalUsesLeft.
 */
using Newtonsoft.Json;

namespace Zimoweave;

public enum BoosterEffectType { Default = 0, TimeLimitedBooster = 1 }

/// <summary>Makes a booster free a few times in every level while its time runs.</summary>
public partial struct BoosterEffect(BoosterEffectType effectType, Consumable booster, string parameters)
{
    public BoosterEffectType EffectType = effectType;
    public Consumable BoosterId = booster;
    /// <summary>The JSON text of a <see cref="TimeLimitedBoosterEffect"/>.</summary>
    public string Parameters = parameters;
    /// <summary>Free uses left in this level.</summary>
    public int LocalUsesLeft = effectType == BoosterEffectType.TimeLimitedBooster ? ReadTimeLimit(parameters).count : 0;

    public BoosterEffect(BoosterEffectType effectType, Consumable booster, TimeLimitedBoosterEffect effect)
        : this(effectType, booster, JsonConvert.SerializeObject(effect)) { }

    private static TimeLimitedBoosterEffect ReadTimeLimit(string parameters) =>
        JsonConvert.DeserializeObject<TimeLimitedBoosterEffect>(parameters);

    [JsonIgnore] public readonly bool IsDefault => EffectType == BoosterEffectType.Default;
    public readonly TimeLimitedBoosterEffect GetTimeLimitedBoosterEffect() => ReadTimeLimit(Parameters);
    /// <summary>
    /// Leaves LocalUsesLeft alone, so a changed count reaches it only with the next
    /// ResetLocalUsesLeft.
    /// </summary>
    public void SetTimeLimitedBoosterEffect(TimeLimitedBoosterEffect effect) =>
        Parameters = JsonConvert.SerializeObject(effect);

    public void ResetLocalUsesLeft()
    {
        if (EffectType == BoosterEffectType.TimeLimitedBooster) LocalUsesLeft = GetTimeLimitedBoosterEffect().count;
    }

    public void StackDuration(int minutes)
    {
        // This is a parsed copy, so the longer duration would be lost without writing it back. If
        // 30 minutes are stored, adding 15 stores 45.
        var effect = GetTimeLimitedBoosterEffect();
        effect.duration += minutes;
        SetTimeLimitedBoosterEffect(effect);
    }
}
