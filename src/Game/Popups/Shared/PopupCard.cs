namespace Zimoweave;

/// <summary>
/// The card of most popups: the title on a ribbon, a cross on the corner, and what it holds one below the other. One
/// large picture, a line or two, rewards, one warm button.
/// </summary>
public sealed class PopupCard : Card
{
    public readonly Ribbon Ribbon;

    public PopupCard(string title, bool closes = true)
    {
        (Width, Padding, Layout, Glides, Thick) = (900, new(60, 130, 60, 64), Layout.Column(34), true, 18);
        Ribbon = Add(new Ribbon(title));
        if (closes) Add(RoundButton.Close(() => Up<PopupBase>()?.Close()));
    }

    protected override void Dress()
    {
        base.Dress();
        Ribbon?.Tone = Livery.Tone;                     // the first livery is set before there is a ribbon
    }

    protected override void OnEnter() => Up<PopupBase>()?.popuper.veil = Livery.Veil;
}
