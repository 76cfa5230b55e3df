using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// Reads the game's own lists of products and offers from assets/offers. Rewards are written as plain text there: "Coin
/// 800, BoosterShovel 1", "BoosterRocket 10 min" for a booster that is free for a while, or "CosmeticTile Lava" for a
/// look. An item is written as its product and its rewards ("chainoffer_d_1: Coin 800"); without a product it is free.
/// </summary>
public static class OfferFiles
{
    private static readonly JsonSerializer serializer =
        JsonSerializer.Create(new() { Converters = { new RewardsConverter(), new ItemConverter() } });

    /// <summary>Starts to read files of assets/offers on another thread. Later files add to earlier ones.</summary>
    public static Task<T> Read<T>(params string[] files) where T : new()
    {
        string folder = App.Current.Assets.PathOf("offers");
        return Task.Run(() =>
        {
            var result = new T();
            foreach (string file in files)
            {
                using var text = File.OpenText(Path.Combine(folder, file + ".json"));
                serializer.Populate(text, result);
            }
            return result;
        });
    }

    /// <summary>Reads any other JSON in which rewards are written in this way.</summary>
    internal static T Read<T>(JToken json) => json.ToObject<T>(serializer)!;

    public static List<Reward> ParseRewards(string text) =>
        [.. text.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(ParseReward)];

    private static OfferItem ParseItem(string text) => text.Split(": ") is [var product, var rewards]
        ? new(product, ParseRewards(rewards)) : new("", ParseRewards(text));

    private static Reward ParseReward(string text)
    {
        string[] words = text.Split(' ');
        var type = Enum.Parse<Consumable>(words[0]);
        if (!int.TryParse(words[1], CultureInfo.InvariantCulture, out int number)) return new(type, 0, words[1]);
        return words.Length == 2 ? new(type, number)
            : new(Consumable.TimeLimitedBooster, 1, TimedBoosterText(type, number));
    }

    /// <summary>
    /// Returns the JSON text of a <see cref="BoosterEffect"/>, in the form that the server also uses.
    /// </summary>
    private static string TimedBoosterText(Consumable booster, int minutes) =>
        $$"""{"EffectType": 1, "BoosterId": {{(int)booster}}, "Parameters": """
        + $$"""
            "{\"count\": 1, \"duration\": {{minutes}}, \"activationTime\": 0}", "LocalUsesLeft": 1}
            """;

    private sealed class RewardsConverter : TextConverter<List<Reward>>
    {
        protected override List<Reward> Parse(string text) => ParseRewards(text);
    }

    private sealed class ItemConverter : TextConverter<OfferItem>
    {
        protected override OfferItem Parse(string text) => ParseItem(text);
    }

    private abstract class TextConverter<T> : JsonConverter
    {
        protected abstract T Parse(string text);
        public override bool CanConvert(Type type) => type == typeof(T);
        public override bool CanWrite => false;
        public override object? ReadJson(JsonReader reader, Type type, object? existingValue,
            JsonSerializer serializer) => Parse((string)reader.Value!);
        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
            throw new NotSupportedException();
    }
}
