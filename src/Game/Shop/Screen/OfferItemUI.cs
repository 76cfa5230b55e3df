using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>One reward of an offer, and how much of it; of a booster that is free for a while, the minutes.</summary>
public sealed class OfferItemUI : Box
{
    private readonly Label countText = new() { FontSize = 42, Weight = 800 };

    public OfferItemUI(Reward reward)
    {
        (Width, Height, Radius, Fill, Layout) = (132, 156, 32, Palette.Paper, Layout.Column(0));
        string icon = GameConstants.GetIconFor(reward.type, reward.amount);
        countText.Text = reward.type == Consumable.Avatar ? "" : $"{reward.amount}";
        if (reward.type == Consumable.TimeLimitedBooster)
        {
            var effect = JsonConvert.DeserializeObject<BoosterEffect>(reward.descriptionData);
            icon = GameConstants.GetIconForTimeLimitedBoosterPreview(effect.BoosterId);
            countText.Text = $"{effect.GetTimeLimitedBoosterEffect().duration}Min";
        }
        Children = [new Icon(icon, 88), countText];
    }

    public void AddMultiplierToText() => countText.Text += "x";
}
