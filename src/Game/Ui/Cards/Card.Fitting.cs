namespace Zimoweave;

// The card of a popup is as large as the window allows.
public partial class Card
{
    private const float Larger = 1.25f, Edge = 126;
    private bool isLarger;

    /// <summary>So much stays free above and below it: a higher card is shown smaller.</summary>
    public float Around { private get; init; }

    /// <summary>It stands alone in the middle or, beside a scene, at the right.</summary>
    private PopupBase? Popup =>
        Anchor.Y != Place.Center.Y ? null : Parent as PopupBase ?? Parent?.Parent as PopupBase;

    protected override void Update(float delta) => Fit();

    internal void Fit()
    {
        if (Popup is not { } popup) return;
        bool isWide = PopupBase.IsWide;
        float free = isWide ? MathF.Max(Edge + MathF.Abs(Offset.Y), Around) : Around;
        if (isWide || free > 0) Scale = MathF.Min(isWide ? Larger : 1, (popup.Extent.Y - 2 * free) / Extent.Y);
        else if (isLarger) Scale = 1;
        StandsScaled = isLarger = isWide;
    }
}
