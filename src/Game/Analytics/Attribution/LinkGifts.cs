using System.Globalization;

namespace Zimoweave;

/// <summary>
/// Limits the gifts of links that open the game. Anybody could write a link with any gift, so only these things are
/// given, and no more than these amounts for all links of a day together.
/// </summary>
public static class LinkGifts
{
    private static readonly Dictionary<Consumable, int> dailyLimits = new()
    {
        [Consumable.Energy] = 200, [Consumable.FreeExtraLives] = 3, [Consumable.Coin] = 1000,
        [Consumable.BoosterShovel] = 3, [Consumable.BoosterRocket] = 3, [Consumable.BoosterPaint] = 3,
        [Consumable.Ticket] = 3,
    };

    /// <summary>Returns what links have given today. Setting the clock back does not start a new day.</summary>
    private static Dictionary<Consumable, int> GetGivenToday()
    {
        var settings = Player.Settings;
        Util.CorrectFutureDay(ref settings.deepLinkDay);
        if (settings.deepLinkDay < Util.Day)
        {
            settings.deepLinkDay = Util.Day;
            settings.deepLinkGifts = [];
        }
        return settings.deepLinkGifts;
    }

    /// <summary>
    /// Reads the gifts of a link. Call <see cref="CountGiven"/> when they are paid. An amount that exceeds the rest of
    /// the daily limit is reduced. Halves are rounded to the even number.
    /// </summary>
    /// <param name="onRefused">Called for each gift that is not allowed.</param>
    public static List<Reward> Read(IReadOnlyDictionary<string, object?> link, Action<string> onRefused)
    {
        List<Reward> rewards = [];
        var givenToday = GetGivenToday();
        foreach (var kind in Enum.GetValues<Consumable>())
        {
            if (!link.TryGetValue($"{kind}", out object? value)) continue;
            int maxAmount = dailyLimits.GetValueOrDefault(kind) - givenToday.GetValueOrDefault(kind);
            double amount = Math.Min(ParseNumber(value), maxAmount);
            if (amount > 0) rewards.Add(new(kind, (int)amount));
            else onRefused($"{kind}: {value}");
        }
        return rewards;
    }

    private static double ParseNumber(object? value)
    {
        string? text = Convert.ToString(value, CultureInfo.InvariantCulture);
        return double.TryParse(text, CultureInfo.InvariantCulture, out double number) ? Math.Round(number) : 0;
    }

    public static void CountGiven(List<Reward> rewards)
    {
        var givenToday = GetGivenToday();
        foreach (var reward in rewards)
            givenToday[reward.type] = givenToday.GetValueOrDefault(reward.type) + reward.amount;
        Player.Settings.Save();
    }
}
