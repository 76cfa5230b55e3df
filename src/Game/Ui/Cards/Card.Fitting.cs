namespace Zimoweave;

// The card of a popup is as large as the window allows.
public partial class Card
{
    private const float Larger = 1.25f, Edge = 126;
    /// <summary>Its ribbon and the counters above it need so much in any window.</summary>
    private const float Least = 140;
    /// <summary>So little is seen by nobody, and whole pixels alone may cost it.</summary>
    private const float Slight = 8;
    private bool wasScaled;
    /// <summary>How high it is for what it holds, was seen before that, and how much of that is still to go.</summary>
    private float height, seen, trail;
    private Tween? going;
    private double changed;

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
        float free = MathF.Max(Around, isWide ? Edge + MathF.Abs(Offset.Y) : Least);
        float room = (popup.Extent.Y - 2 * free) / Extent.Y;                // for a card so many times as large
        bool isScaled = isWide || room < 1;
        if (isScaled || wasScaled) Scale = MathF.Min(isWide ? Larger : 1, room);
        (wasScaled, StandsScaled) = (isScaled, isWide);
    }

    // ---- it stands, and holds something else now: its edges go to their new places, they don't leap
    protected override Vector2 Content(Vector2 into) => base.Content(into) + new Vector2(0, trail);
    protected override Rect AreaIn(Vector2 extent) => base.AreaIn(extent - new Vector2(0, trail));

    protected override void OnArranged()
    {
        float now = Extent.Y - trail;
        if (MathF.Abs(now - height) < Slight) return;
        double time = App.Current.RealTime;
        bool wasSeen = changed < time;              // else somebody asked for a place while it was being filled
        bool follows = wasSeen && changed >= time - 1.5f * App.Current.RealDelta;
        if (wasSeen) seen = height + trail;
        (height, changed) = (now, time);
        if (follows) return;                        // something in it already goes from height to height
        going?.End();
        float way = seen - now;
        if (seen == 0 || Popup?.popuper.StandsFor(0) != true || App.Current.HasNewSize) SetTrail(0);
        else going = Tween(.2f, t => SetTrail(way * (1 - t)), Ease.Out);
    }

    private void SetTrail(float to)
    {
        if (trail == to) return;
        trail = to;
        Stale();
    }
}
