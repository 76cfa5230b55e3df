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
        FontSize = 42, Weight = 800, Colour = Palette.Paper, OutlineColour = new(0xC02A1F66), OutlineWidth = 6,
    };
    private readonly BigButton mainButton, bankButton;
    private readonly Badge diceLeft = new("", Palette.Coral);

    private static VedarudoController Dice => EventsManager.VedarudoController;
    private static VedarudoPlayerData Data => Dice.PlayerData;

    /// <param name="onDiceForVideo">Called when an advert has brought dice. It must refresh the controls that are there
    /// then: a resize replaces them even while the advert plays.</param>
    /// <param name="isUpright">True if the buttons stand one below the other beside the board, false if they are in a
    /// row below it.</param>
    public DiceControls(Action onThrow, Action onBank, Action onDiceForVideo, bool isUpright)
    {
        Layout = Layout.Column(34);
        advice.Width = isUpright ? WideWidth : 1000;
        advice.Height = isUpright ? 150 : 56;
        advice.MaxLines = isUpright ? 2 : 1;
        if (isUpright) advice.FontSize = 58;
        bankButton = new BigButton(Text.LiveOps("vedarudo_bank"), onBank, "bank")
        {
            Name = "bank", Width = 390, Tone = Tone.Blue,
        };
        var videoButton = MakeVideoButton(onDiceForVideo);
        mainButton = new BigButton(Text.LiveOps("vedarudo_throw"), onThrow) { Name = "throw", Width = 390 };
        mainButton.Add(diceLeft);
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

    private static AdButton MakeVideoButton(Action onDice)
    {
        int diceForVideo = Dice.EventData!.AdWatchDiceRolls;
        var placement = AdsController.Instance.GetAdPlacement<AdFreeVedarudoDice>();
        placement?.Prize = new(Dice.Icon, $"{diceForVideo}");
        var button = new AdButton(placement, "vedarudo_popup", () =>
        {
            Dice.AddAdWatchDiceRolls();
            onDice();
        })
        {
            Name = "film", StaysVisible = true, IsOnlyOne = true, Width = 180, Height = 168,
            buttonText = { Active = false },
        };
        button.Active = diceForVideo > 0;
        button.Add(new DiceForVideoAd()).SetPositiveAddValue(diceForVideo);
        return button;
    }

    /// <summary>
    /// Updates the number of dice left. While a throw is still being shown, nothing else here is updated.
    /// </summary>
    public void UpdateDiceLeft() => diceLeft.Text = $"{Data.DiceRolls}";

    public void Refresh()
    {
        UpdateDiceLeft();
        mainButton.Tone = Data.DiceRolls > 0 ? Tone.Warm : Tone.Blue;  // stands out only while there are dice
        bankButton.IsEnabled = Data.HasMoreThanBanked;
        ShowAdvice(Data.HasMoreThanBanked && Dice.RemainingTime < lastDay ? "vedarudo_only_banked" : null);
    }

    public void ShowAdvice(string? textKey) => advice.Text = textKey == null ? "" : Text.LiveOps(textKey);

    private sealed class DiceForVideoAd() : ButtonCornerWidget(Consumable.None)
    {
        protected override string IconName => Dice.Icon;
    }
}
