namespace Zimoweave;

/// <summary>
/// The card of most popups: a title on a ribbon, a close button at the corner, and the content from top to bottom. A
/// good card has one large picture, a line or two of text, the rewards, and one warm button.
/// </summary>
public sealed class PopupCard : Card
{
    public readonly Ribbon Ribbon;

    public PopupCard(string title, bool closes = true)
    {
        Width = 900;
        Padding = new(60, 130, 60, 64);
        Layout = Layout.Column(34);
        AnimatesLayout = true;
        Thickness = 18;
        Ribbon = Add(new Ribbon(title));
        if (closes) Add(RoundButton.Close(() => Up<PopupBase>()?.Close()));
    }

    protected override void ApplyColours()
    {
        base.ApplyColours();
        Ribbon?.Tone = CardColours.Tone;  // the base class sets the colours before there is a ribbon
    }

    protected override void OnEnter() => Up<PopupBase>()?.popuper.veilColour = CardColours.Veil;
}
