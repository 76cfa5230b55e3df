using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Tells how a reward looks in all lists: its icon, and the text beside it.</summary>
public static class RewardDisplay
{
    /// <summary>
    /// Returns the icon and the text: an amount, or the duration of a booster that is free for a while. The text is
    /// empty if the icon alone says enough.
    /// </summary>
    public static (string Icon, string Text) GetIconAndText(this Reward reward)
    {
        string icon = GameConstants.GetIconFor(reward.type, reward.amount);
        return reward.type switch
        {
            Consumable.TimeLimitedBooster => ReadBooster(reward.descriptionData) ?? (icon, ""),
            Consumable.Avatar or Consumable.CosmeticTile or Consumable.CosmeticBackground => (icon, ""),
            _ => (icon, Numbers.Format(reward.amount)),
        };
    }

    /// <summary>Returns the icon and the text in places that write a count as "x3" or "3x".</summary>
    /// <param name="countFormat">The format of a count. A duration is written as usual.</param>
    public static (string Icon, string Text) GetIconAndText(this Reward reward, string countFormat)
    {
        (string icon, string text) = reward.GetIconAndText();
        bool isCount = text != "" && reward.type != Consumable.TimeLimitedBooster;
        return (icon, isCount ? string.Format(countFormat, text) : text);
    }

    /// <summary>Returns the icon and the amount as a part of a text. Both stay on one line.</summary>
    public static string ToInlineText(this Reward reward)
    {
        (string icon, string text) = reward.GetIconAndText();
        return $"<icon={icon}>\u00a0{text}".TrimEnd();
    }

    /// <summary>Returns a picture of a theme or a tile set as it looks on the board; null for other rewards.</summary>
    /// <param name="background">The colour behind the picture.</param>
    public static Node? MakePicture(this Reward reward, float size, Color background)
    {
        if (reward.descriptionData == "") return null;
        return reward.type switch
        {
            Consumable.CosmeticTile =>
                new TilePattern(CosmeticLoader.GetThemeTiles(reward.descriptionData), ["##", "##"], size / 2),
            Consumable.CosmeticBackground => new Node
            {
                Size = size,
                Children = [new ThemePicture(reward.descriptionData), new CornerMask(size * .18f, background)],
            },
            _ => null,
        };
    }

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
