namespace Zimoweave;

/// <summary>A pointing hand at the corner of something that a tap continues.</summary>
public sealed class TapToContinue : Icon
{
    public TapToContinue() : base("backhand-index-pointing-up", 84)
    {
        Anchor = Place.BottomRight;
        Pivot = Place.Center;
        Offset = new(26, 20);
    }

    protected override void OnArranged() => this.EnlargeIfWide(App.Current.ScreenSize, 1.55f);
    protected override bool IsAmbient => true;
    protected override void Update(float delta) => Translation = new(0, 9 * (float)Math.Sin(App.Current.Time * 7));
}
