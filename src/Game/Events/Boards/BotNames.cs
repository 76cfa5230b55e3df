/*
 * Picks random names for made-up rivals from a JSON asset.
 */
using Newtonsoft.Json;

namespace Zimoweave;

public static partial class GameConstants
{
    /// <summary>What rivals are called who were made up.</summary>
    public static string[] BotNames =>
        JsonConvert.DeserializeObject<string[]>(App.Current.Assets.Text("world/names.json") ?? "[]")!;

    public static string GetRandomBotName()
    {
        // Each read of BotNames parses the asset again, so one array serves both length and index.
        string[] names = BotNames;
        return names[App.Current.Random.Next(names.Length)];
    }
}
