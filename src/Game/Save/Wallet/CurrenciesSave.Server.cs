using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Converts the wallet to and from the server's copy: texts under the names of the currencies and boosters.
/// </summary>
public sealed partial class CurrenciesSave
{
    private const string ClockKey = nameof(lastTimeEnergyReceived), BoostersKey = "TimeLimitedBoosters";

    /// <summary>Returns the texts of one currency or booster, or those of the whole wallet for None.</summary>
    public Dictionary<string, string> ToDatabaseFormat(Consumable consumable)
    {
        var copy = new Dictionary<string, string>();
        if (consumable is Consumable.None or Consumable.Energy) copy[ClockKey] = $"{lastTimeEnergyReceived}";
        if (consumable != Consumable.None) CheckSet(consumable);
        foreach (var (currency, amount) in Stash)
        {
            if (consumable != Consumable.None && consumable != currency) continue;
            copy[$"{currency}"] = $"{amount}";
            if (TimesEmptied.TryGetValue(currency, out int times)) copy[Bucket.EmptiedPrefix + currency] = $"{times}";
        }
        if (consumable == Consumable.None) copy[BoostersKey] = JsonConvert.SerializeObject(BoosterEffects);
        return copy;
    }

    /// <summary>Takes over the values that the copy contains. Invalid ones are skipped.</summary>
    public void FromDatabaseFormat(Dictionary<string, string> copy)
    {
        foreach (var (key, text) in copy)
            if (key == BoostersKey) ReadBoosters(text);
            else if (key == ClockKey || IsConsumable(key)) ReadNumber(key, text);
        foreach (var currency in Stash.Keys)
            if (int.TryParse(copy.GetValueOrDefault(Bucket.EmptiedPrefix + currency), out int times))
                TimesEmptied[currency] = times;
    }

    /// <summary>
    /// Returns how much energy the player can have now by time alone, beginning with the amount that the server last
    /// had.
    /// </summary>
    internal static int EnergyByTime(BucketMarks marks)
    {
        long periods = (EnergyClockNow - (marks.GetSharedAmount(ClockKey) ?? 0)) / ConfigVariables.EnergyPeriod;
        long gain = Math.Max(0, periods) * ConfigVariables.EnergyPerPeriod;
        return (int)Math.Min(MaximumEnergy, gain + (marks.GetSharedAmount(nameof(Consumable.Energy)) ?? 0));
    }

    internal static bool IsConsumable(string key) => Enum.GetNames<Consumable>().Contains(key);

    private void ReadNumber(string key, string text)
    {
        if (!long.TryParse(text, CultureInfo.InvariantCulture, out long value)) Log.Warn($"bad {key}: {text}");
        else if (key == ClockKey) lastTimeEnergyReceived = Math.Clamp(value, 0, EnergyClockNow);
        else Stash[Enum.Parse<Consumable>(key)] = (int)Math.Clamp(value, 0, int.MaxValue);
    }

    /// <summary>
    /// Merges the server's booster effects with those that were won here since. Only time ends an effect.
    /// </summary>
    private void ReadBoosters(string text)
    {
        try
        {
            var serverEffects = JsonConvert.DeserializeObject<List<BoosterEffect>>(text) ?? [];
            var ownEffects = BoosterEffect.FindMissing(BoosterEffects, serverEffects);
            BoosterEffects = BoosterEffect.Merge([.. serverEffects, .. ownEffects]);
        }
        catch (Exception e)
        {
            Log.Error(e, "stash: " + BoostersKey);
        }
    }
}
