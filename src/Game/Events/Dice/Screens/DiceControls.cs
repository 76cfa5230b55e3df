namespace Zimoweave;

/// <summary>The buttons of the dice game (throw, bank, dice for an advert), with a line of advice above them.</summary>
public sealed class DiceControls : Node
{
    /// <summary>The width of the controls when they stand beside the board.</summary>
    public const float WideWidth = 760;
    private const float WideScale = 1.35f;
    /// <summary>How long before the event's end the advice says that only banked points count.</summary>
    private static readonly TimeSpan lastDay = TimeSpan.FromDays(1);

    private readonly Label advice = new()
    {
        FontSize = 42, Weight = 800, Color = Palette.Paper, OutlineColor = new(0xC02A1F66), OutlineWidth = 6,
    };
    private readonly BigButton mainButton, bankButton;
    private readonly Badge dice = new("", Palette.Coral);

    private static VedarudoController Dice => EventsManager.VedarudoController;
    private static VedarudoPlayerData Data => Dice.PlayerData;

    public DiceControls(Action throws, Action banks, bool isUpright)
    {
        Layout = Layout.Column(34);
        advice.Width = isUpright ? WideWidth : 1000;
        advice.Height = isUpright ? 150 : 56;
        advice.MaxLines = isUpright ? 2 : 1;
        if (isUpright) advice.FontSize = 58;
        bankButton = new BigButton(Text.LiveOps("vedarudo_bank"), banks, "bank")
        {
            Name = "bank", Width = 380, Tone = Tone.Blue,
        };
        int more = Dice.EventData!.AdWatchDiceRolls;
        var offer = AdsController.Instance.GetAdPlacement<AdFreeVedarudoDice>();
        offer?.Prize = new(Dice.Icon, $"{more}");
        var videoButton = new AdButton(offer, "vedarudo_popup", () =>
        {
            Dice.AddAdWatchDiceRolls();
            Refresh();
        })
        {
            Name = "film", StaysVisible = true, IsOnlyOne = true, Width = 180, Height = 168,
            buttonText = { Active = false },
        };
        videoButton.Add(new DiceForVideoAd()).SetPositiveAddValue(more);
        mainButton = new BigButton(Text.LiveOps("vedarudo_throw"), throws) { Name = "throw", Width = 400 };
        mainButton.Add(dice);
        Children =
        [
            advice, new Node
            {
                Scale = isUpright ? WideScale : 1, PaintsAtScale = true, Origin = Place.Top,
                Layout = isUpright ? Layout.Column(34) : Layout.Row(16),
                Children = isUpright ? [mainButton, bankButton, videoButton] : [videoButton, mainButton, bankButton],
            },
        ];
        Refresh();
    }

    /// <summary>
    /// Updates the number of dice left. While a throw is still being shown, nothing else here is updated.
    /// </summary>
    public void UpdateDiceLeft() => dice.Text = $"{Data.DiceRolls}";

    public void Refresh()
    {
        UpdateDiceLeft();
        mainButton.Tone = Data.DiceRolls > 0 ? Tone.Warm : Tone.Blue;  // stands out only while there are dice
        bankButton.IsEnabled = Data.HasMoreThanBanked;
        ShowAdvice(Data.HasMoreThanBanked && Dice.RemainingTime < lastDay ? "vedarudo_only_banked" : null);
    }

    public void ShowAdvice(string? words) => advice.Text = words == null ? "" : Text.LiveOps(words);

    private sealed class DiceForVideoAd() : ButtonCornerWidget(Consumable.None)
    {
        protected override string IconName => Dice.Icon;
    }
}
