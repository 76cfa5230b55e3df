namespace Zimoweave;

// The card of a popup is as large as the window allows.
public partial class Card
{
    internal const float Larger = 1.25f;
    private const float Edge = 126;
    /// <summary>At each side of one that fills a wide window: its cross stands out.</summary>
    private const float Side = 80;
    /// <summary>Its ribbon and the counters above it need so much in any window.</summary>
    private const float Least = 140;
    private bool wasScaled, comesAlone;
    private float come = 1;

    /// <summary>So much stays free above and below it: a higher card is shown smaller.</summary>
    public float Around { private get; init; }

    /// <summary>What it stands in, alone in the middle or, beside a scene, at the right.</summary>
    private Node? Screen => Anchor.Y != Place.Center.Y ? null
        : comesAlone ? Parent : Parent as PopupBase ?? Parent?.Parent as PopupBase;

    /// <summary>Where no popup brings it in, as over a level or a film, it grows in by itself.</summary>
    public void ComeIn()
    {
        comesAlone = true;
        Tween(.25f, t =>
        {
            come = .8f + .2f * t;
            Fit();
        }, Ease.Settle);
    }

    protected override void Update(float delta) => Fit();

    internal virtual void Fit()
    {
        if (Screen is not { } screen)
        {
            if (wasScaled) (Scale, wasScaled) = (1, false);                 // it lies elsewhere now
            return;
        }
        bool isWide = App.Current.IsWide();
        float free = MathF.Max(Around, isWide ? Edge + MathF.Abs(Offset.Y) : Least);
        float room = (screen.Extent.Y - 2 * free) / Extent.Y;               // for a card so many times as large
        if (isWide) room = MathF.Min(room, (screen.Extent.X - 2 * Side) / Extent.X);
        bool isScaled = isWide || room < 1 || come != 1;
        if (isScaled || wasScaled) Scale = come * MathF.Min(isWide ? Larger : 1, room);
        (wasScaled, StandsScaled) = (isScaled, isWide);
    }
}
