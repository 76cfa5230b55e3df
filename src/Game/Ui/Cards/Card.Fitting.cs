namespace Zimoweave;

// The card of a popup is as large as the window allows.
public partial class Card
{
    internal const float Larger = 1.25f;
    /// <summary>On a phone and on a tablet it is as large as it was made; the more room, the larger.</summary>
    internal static float Most => App.Current.Extent.Breadth(Larger);

    private const float Edge = 126;
    /// <summary>At each side of one that fills a wide window: its cross stands out.</summary>
    internal const float Side = 80;
    /// <summary>Its ribbon and the counters above it need so much in any window.</summary>
    private const float Least = 140;
    /// <summary>One that is larger than on a phone keeps off the energy's clock, too.</summary>
    private const float Counters = 270;
    private bool wasScaled, comesAlone;
    private float come = 1;

    /// <summary>So much stays free above and below it: a higher card is shown smaller.</summary>
    public float Around { private get; init; }

    /// <summary>What it stands in, alone in the middle or, beside a scene, at the right.</summary>
    private Node? Screen => Anchor.Y != Place.Center.Y ? null : comesAlone ? Parent : Popup;
    private PopupBase? Popup => Parent as PopupBase ?? Parent?.Parent as PopupBase;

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

    protected override void Update(float delta)
    {
        PlacePicture();
        Fit();
    }

    internal virtual void Fit()
    {
        if (Screen == null)
        {
            if (wasScaled) (Scale, wasScaled) = (1, false);                 // it lies elsewhere now
            return;
        }
        float scale = come * ScaleFor(Extent);
        bool isScaled = Most > 1 || scale != 1;
        if (isScaled || wasScaled) Scale = scale;
        (wasScaled, StandsScaled) = (isScaled, Most > 1);
    }

    /// <summary>How large it stands in its screen if it has this size.</summary>
    internal float ScaleFor(Vector2 size)
    {
        if (Screen is not { Extent: var screen }) return 1;
        float asMade = MathF.Min(1, Down(Least));
        if (Most == 1) return asMade;
        float down = App.Current.IsWide() ? Down(Edge + MathF.Abs(Offset.Y))
            : MathF.Max(asMade, Down(Counters - Offset.Y));
        return MathF.Min(Most, MathF.Min(down, (screen.X - 2 * Side) / size.X));

        float Down(float free) => (screen.Y - 2 * MathF.Max(Around, free)) / size.Y;
    }
}
