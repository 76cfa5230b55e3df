using Newtonsoft.Json;

namespace Zimoweave;

public static partial class GameConstants
{
    /// <summary>The names of rivals that the game itself plays.</summary>
    public static string[] BotNames =>
        JsonConvert.DeserializeObject<string[]>(App.Current.Assets.ReadText("world/names.json") ?? "[]")!;

    public static string GetRandomBotName()
    {
        string[] names = BotNames;
        return names[App.Current.Random.Next(names.Length)];
    }
}
