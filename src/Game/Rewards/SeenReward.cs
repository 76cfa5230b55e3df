using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A reward among others, the same in every list: its picture, and what is said of it.</summary>
public static class SeenReward
{
    /// <summary>How much of it there is; of a booster that is free for a while, how long. Some say it all alone.</summary>
    public static (string Icon, string Says) Seen(this Reward what)
    {
        string icon = GameConstants.GetIconFor(what.type, what.amount);
        return what.type switch
        {
            Consumable.TimeLimitedBooster => ReadBooster(what.descriptionData) ?? (icon, ""),
            Consumable.Avatar or Consumable.CosmeticTile or Consumable.CosmeticBackground => (icon, ""),
            _ => (icon, Numbers.Written(what.amount)),
        };
    }

    /// <summary>What dresses the board shows itself; nothing else does.</summary>
    /// <param name="behind">The colour on which it lies.</param>
    public static Node? Look(this Reward what, float size, Color behind) => what.descriptionData == "" ? null
        : what.type switch
        {
            Consumable.CosmeticTile =>
                new TilePattern(CosmeticLoader.GetThemeTiles(what.descriptionData), ["##", "##"], size / 2),
            Consumable.CosmeticBackground => new Node
            {
                Width = size, Height = size,
                Children = [new ThemePicture(what.descriptionData), new Corners(size * .18f, behind)],
            },
            _ => null,
        };

    private static (string, string)? ReadBooster(string text)
    {
        try
        {
            var effect = JsonConvert.DeserializeObject<BoosterEffect>(text);
            return (GameConstants.GetIconForTimeLimitedBoosterPreview(effect.BoosterId),
                Util.MinutesToString(effect.GetTimeLimitedBoosterEffect().duration));
        }
        catch (JsonException e)
        {
            Log.Warn(e.Message);
            return null;
        }
    }
}
