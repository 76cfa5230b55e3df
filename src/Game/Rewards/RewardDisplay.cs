using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Tells how a reward looks in all lists: its icon, and the text beside it.</summary>
public static class RewardDisplay
{
    /// <summary>
    /// Returns the icon and the text: an amount, or the duration of a booster that is free for a while. The text is
    /// empty if the icon alone says enough.
    /// </summary>
    public static (string Icon, string Says) GetIconAndText(this Reward what)
    {
        string icon = GameConstants.GetIconFor(what.type, what.amount);
        return what.type switch
        {
            Consumable.TimeLimitedBooster => ReadBooster(what.descriptionData) ?? (icon, ""),
            Consumable.Avatar or Consumable.CosmeticTile or Consumable.CosmeticBackground => (icon, ""),
            _ => (icon, Numbers.Format(what.amount)),
        };
    }

    /// <summary>Returns a picture of a theme or a tile set as it looks on the board; null for other rewards.</summary>
    /// <param name="behind">The colour behind the picture.</param>
    public static Node? MakePicture(this Reward what, float size, Color behind) => what.descriptionData == "" ? null
        : what.type switch
        {
            Consumable.CosmeticTile =>
                new TilePattern(CosmeticLoader.GetThemeTiles(what.descriptionData), ["##", "##"], size / 2),
            Consumable.CosmeticBackground => new Node
            {
                Width = size, Height = size,
                Children = [new ThemePicture(what.descriptionData), new CornerMask(size * .18f, behind)],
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
