using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A reward as the player sees it: its picture, how much of it, and how long it lasts.</summary>
public sealed class RewardIcon : RewardTile
{
    private readonly Badge timeBadge = new("") { Active = false, Anchor = Place.Top, Offset = new(0, 2) };
    private bool isAlone;

    public Consumable type { get; private set; }
    public int ammount { get; private set; }
    /// <summary>How often the booster is free in each level.</summary>
    public int timeLimitedBoosterAmount { get; private set; }
    /// <summary>How long the booster is free, in minutes.</summary>
    public int timeLimitedBoosterTime { get; private set; }

    public RewardIcon() : base("coin", "") => Add(timeBadge);

    /// <summary>Shows one entry of a bundle, with the texts that the bundle has for it.</summary>
    public RewardIcon Setup(Consumable consumable, List<string>? texts)
    {
        type = consumable;
        string firstText = texts?.FirstOrDefault() ?? "";
        string secondText = texts?.ElementAtOrDefault(1) ?? "";
        bool hasAmount = int.TryParse(firstText, out int number);
        ammount = hasAmount ? number : 1;
        Icon.IconName = GameConstants.GetIconFor(consumable, ammount);
        switch (consumable)
        {
            case Consumable.TimeLimitedBooster:
                ShowBooster(secondText);
                break;
            case Consumable.TrialCosmetic:
                ShowTrial(firstText);
                break;
            case Consumable.CosmeticTile or Consumable.CosmeticBackground:
                ShowCosmetic(new(consumable, hasAmount ? secondText : firstText));
                break;
            case Consumable.Avatar:
                SetAmount("");
                break;
            default:
                SetAmount(ammount < 2 ? "" : Numbers.Format(ammount));
                break;
        }
        return this;
    }

    /// <summary>
    /// Shows a single reward in a list of an event or an offer, where an amount of 1 is visible, too.
    /// </summary>
    public RewardIcon Setup(Reward reward)
    {
        Setup(reward.type, [reward.amount.ToString(), reward.descriptionData]);
        if (Amount.Text == "" && Icon.Active) SetAmount(reward.GetIconAndText().Text);
        return this;
    }

    public RewardIcon Setup(string iconName, int amount)
    {
        Icon.IconName = iconName;
        ammount = amount;
        SetAmount(amount < 2 ? "" : "x" + Numbers.Format(amount));
        return this;
    }

    /// <summary>Shows the amount. Without one, the picture uses all the space.</summary>
    private void SetAmount(string text)
    {
        Amount.Text = text;
        Amount.Active = text != "";
        float size = text == "" ? 168 : 124;
        if (isAlone) size = 196;
        Icon.Width = size;
        Icon.Height = size;
    }

    /// <summary>
    /// Shows the only reward of a popup: without a tile, and with its amount below. A cosmetic keeps its frame.
    /// </summary>
    public void StandAlone()
    {
        if (isAlone || !Icon.Active) return;
        isAlone = true;
        Fill = null;
        Padding = default;
        Layout = Layout.Column(-14);
        Amount.Colour = Palette.Paper;
        Amount.OutlineColour = GiftBackdrop.OutlineColour;
        Amount.OutlineWidth = 8;
        timeBadge.Scale = .62f;
        timeBadge.Offset = new(66, 158);
        SetAmount(Amount.Text);
        Icon.Add(new Glints());
    }

    private void ShowBooster(string text)
    {
        SetAmount("");
        if (text == "") return;
        try
        {
            var effect = JsonConvert.DeserializeObject<BoosterEffect>(text);
            var limits = effect.GetTimeLimitedBoosterEffect();
            timeLimitedBoosterAmount = limits.count;
            timeLimitedBoosterTime = limits.duration;
            Icon.IconName = GameConstants.GetIconForTimeLimitedBoosterPreview(effect.BoosterId);
            SetAmount(limits.count.ToString());
            ShowTime();
        }
        catch (JsonException e) { Log.Warn(e.Message); }
    }

    private void ShowTime(bool inHours = false)
    {
        timeBadge.Active = true;
        timeBadge.Text = inHours ? timeLimitedBoosterTime / 60 + TimeLimitedBoosterEffect.UnitText("hour")
            : timeLimitedBoosterTime + TimeLimitedBoosterEffect.UnitText("minute");
    }

    private void ShowTrial(string text)
    {
        try
        {
            var trial = JsonConvert.DeserializeObject<TrialCosmetic>(text);
            ShowCosmetic(trial.cosmetic, height: 150);
            SetAmount($"<size=40>{Text.Misc("trial_levels", ("levels", trial.remainingLevels))}");
        }
        catch (JsonException e) { Log.Warn(e.Message); }
    }

    /// <summary>Shows a cosmetic as it looks on the board, above the text if there is one.</summary>
    private void ShowCosmetic(CosmeticStruct cosmetic, float height = 190)
    {
        SetAmount("");
        if (cosmetic.id == "") return;
        Icon.Active = false;
        Add<Node>(cosmetic.type == Consumable.CosmeticTile
            ? new TilePattern(CosmeticLoader.GetThemeTiles(cosmetic.id), ["##", "##"], 84)
            : new Node
            {
                Width = MathF.Min(170, height), Height = height,
                Children = [new ThemePicture(cosmetic.id), new CornerMask(30, Palette.Mist)],
            }, 0);
    }

    /// <summary>Multiplies the amount that is shown, when a video has given the reward again.</summary>
    public void MultiplyAmmount(int factor)
    {
        ammount *= factor;
        if (timeBadge.Active)
        {
            timeLimitedBoosterTime *= factor;
            ShowTime(inHours: timeLimitedBoosterTime % 60 == 0);
        }
        else if (type != Consumable.Avatar) SetAmount("x" + Numbers.Format(ammount));
    }

    /// <summary>Lets the picture flash.</summary>
    public void ShowMe() => Icon.Flash();
}
