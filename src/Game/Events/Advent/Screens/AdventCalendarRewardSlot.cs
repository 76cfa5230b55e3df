using static Zimoweave.AdventCalendarRewardSlotState;

namespace Zimoweave;

/// <summary>
/// A simple door, for a day for which the house has no window. Today's door opens with a tap. A missed door has its
/// price below it, and a tap on the price buys the door at once.
/// </summary>
public sealed class AdventCalendarRewardSlot : ZimoButton
{
    public const float FullWidth = 160, FullHeight = 200;
    private const float HopSeconds = .5f, HopInterval = 2.2f, HopHeight = 16;

    private readonly AdventCalendarPopup calendar;
    private readonly Icon picture = new("door", 124) { Anchor = Place.Top, Offset = new(0, HopHeight) };
    private readonly Icon collectedMark =
        new("check-mark-button", 54) { Anchor = Place.TopRight, Offset = new(0, HopHeight) };
    private readonly BigButton buyButton;

    public AdventCalendarRewardSlot(AdventCalendarPopup calendar, int day)
    {
        this.calendar = calendar;
        Name = $"door {day}";
        Width = FullWidth;
        Height = FullHeight;
        buyButton = new BigButton("", () => calendar.OnBuyTapped(day))
        {
            Name = "buy", Width = 150, Height = 76, Radius = 34, Padding = new(12, 0, 12, 12), Tone = Tone.Green,
            Anchor = Place.Bottom, buttonText = { FontSize = 42 },
        };
        Children =
        [
            picture, collectedMark,
            new Label($"{day}")
            {
                FontSize = 46, Weight = 800, Colour = Palette.Paper, OutlineColour = Tone.Violet.Rim, OutlineWidth = 6,
                Offset = new(0, -23),
            },
            buyButton,
        ];
    }

    public void Setup(AdventCalendarRewardSlotState state, int cost)
    {
        IsDefault = state == AvailableToday;
        picture.Opacity = state == Opened ? .45f : 1;
        collectedMark.Active = state == Opened;
        buyButton.Active = state == Missed && cost > 0;
        buyButton.buttonText.Text = $"<icon=coin> {cost}";
        SetOnClickEvent(IsDefault ? calendar.OnDoorTapped : null);
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        float time = IsDefault ? (float)(App.Current.Time % HopInterval) : HopSeconds;
        float y = time < HopSeconds ? -HopHeight * MathF.Abs(MathF.Sin(time / HopSeconds * MathF.Tau)) : 0;
        picture.Translation = new(0, y);
    }
}
