namespace Zimoweave;

// The card of a popup is as large as the window allows.
public partial class Card
{
    internal const float Larger = 1.25f;
    private const float Edge = 126;
    /// <summary>Its ribbon and the counters above it need so much in any window.</summary>
    private const float Least = 140;
    private bool wasScaled;

    /// <summary>So much stays free above and below it: a higher card is shown smaller.</summary>
    public float Around { private get; init; }

    /// <summary>It stands alone in the middle or, beside a scene, at the right.</summary>
    private PopupBase? Popup =>
        Anchor.Y != Place.Center.Y ? null : Parent as PopupBase ?? Parent?.Parent as PopupBase;

    protected override void Update(float delta) => Fit();

    internal virtual void Fit()
    {
        if (Popup is not { } popup) return;
        bool isWide = PopupBase.IsWide;
        float free = MathF.Max(Around, isWide ? Edge + MathF.Abs(Offset.Y) : Least);
        float room = (popup.Extent.Y - 2 * free) / Extent.Y;                // for a card so many times as large
        bool isScaled = isWide || room < 1;
        if (isScaled || wasScaled) Scale = MathF.Min(isWide ? Larger : 1, room);
        (wasScaled, StandsScaled) = (isScaled, isWide);
    }
}
