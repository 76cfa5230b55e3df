namespace Zimoweave;

// The card of a popup is as large as the window allows.
public partial class Card
{
    internal const float ScaleLimit = 1.25f;
    /// <summary>The largest scale of a card in this window: 1 on a phone or tablet, more in a broader window.</summary>
    internal static float MaxScale => App.Current.ScreenSize.RelativeWidth(ScaleLimit);

    /// <summary>The space that a card leaves free above and below in a wide window.</summary>
    private const float WideWindowMargin = 126;
    /// <summary>
    /// The space that a large card leaves free at its left and right, because its close button sticks out.
    /// </summary>
    internal const float SideMargin = 80;
    /// <summary>The space that any card leaves free above and below, for its ribbon and the counters.</summary>
    private const float MinMargin = 140;
    /// <summary>
    /// The space that an enlarged card leaves free above and below, so that the energy timer stays visible, too.
    /// </summary>
    private const float EnlargedMargin = 270;
    private bool wasScaled, hasNoPopup;
    private float popInScale = 1;

    /// <summary>
    /// The space to keep free above and below the card. A card that is too high for that is scaled down.
    /// </summary>
    public float VerticalMargin { private get; init; }

    /// <summary>
    /// The node into which the card has to fit. Null if the card isn't in the middle of the height: then it isn't
    /// scaled.
    /// </summary>
    private Node? Screen
    {
        get
        {
            if (Anchor.Y != Place.Center.Y) return null;
            return hasNoPopup ? Parent : Popup;
        }
    }
    private PopupBase? Popup => Parent as PopupBase ?? Parent?.Parent as PopupBase;

    /// <summary>Lets a card appear that belongs to no popup, such as a card over a level or a video.</summary>
    public void PopIn()
    {
        hasNoPopup = true;
        Tween(.25f, t =>
        {
            popInScale = .8f + .2f * t;
            Fit();
        }, Ease.OutBack);
    }

    protected override void Update(float delta)
    {
        PlacePicture();
        Fit();
    }

    internal virtual void Fit()
    {
        if (Screen == null)
        {
            if (wasScaled)
            {
                // the card has moved to a place where it isn't scaled
                Scale = 1;
                wasScaled = false;
            }
            return;
        }
        float scale = popInScale * ScaleFor(ActualSize);
        bool isScaled = MaxScale > 1 || scale != 1;
        if (isScaled || wasScaled) Scale = scale;
        wasScaled = isScaled;
        PaintsAtScale = MaxScale > 1;
    }

    /// <summary>Returns the scale at which a card of this size fits into its screen.</summary>
    private float ScaleFor(Vector2 size)
    {
        if (Screen is not { ActualSize: var screen }) return 1;
        float unenlargedScale = MathF.Min(1, ScaleForMargin(MinMargin));
        if (MaxScale == 1) return unenlargedScale;
        float heightScale = App.Current.IsWide() ? ScaleForMargin(WideWindowMargin + MathF.Abs(Offset.Y))
            : MathF.Max(unenlargedScale, ScaleForMargin(EnlargedMargin - Offset.Y));
        return MathF.Min(MaxScale, MathF.Min(heightScale, (screen.X - 2 * SideMargin) / size.X));

        float ScaleForMargin(float margin) => (screen.Y - 2 * MathF.Max(VerticalMargin, margin)) / size.Y;
    }
}
