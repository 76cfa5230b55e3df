namespace Zimoweave;

/// <summary>The strip of cloth above the stage, with the name of the game.</summary>
internal sealed class Pelmet : ClayPicture
{
    private const int Swags = 6;
    private static readonly Color violet = new(0xFF6A55DC), honey = new(0xFFFFC65A);
    private readonly Node logo = new Picture("title-logo") { Width = 396, Height = 264 };

    public Pelmet()
    {
        Height = Length.Share(.075f);
        Anchor = Place.Top;
        Touchable = false;
        Children = [logo];
    }

    /// <summary>
    /// Places the name of the game: beside the stage in a wide window, and on the cloth otherwise. It is smaller on a
    /// tablet, where the stage begins right below.
    /// </summary>
    protected override void OnArranged()
    {
        bool isWide = App.Current.Root.ActualSize.IsWide();
        bool isTablet = Film.ShowsMoreThanPhone && !isWide;
        logo.Anchor = isWide ? Place.TopLeft : Place.Top;
        if (isWide) logo.Offset = V(8, 190);
        else logo.Offset = V(0, isTablet ? -6 : 26);
        logo.Origin = Place.Top;
        logo.Scale = isTablet ? .6f : 1;
    }

    protected override void Paint(ClayPen c)
    {
        float swagWidth = ActualSize.X / Swags, height = ActualSize.Y;
        SKPath MakeBend(int i, float depth) => Arc(V(i * swagWidth, height - 20),
            V((i + .5f) * swagWidth, height + depth), V((i + 1) * swagWidth, height - 20));
        var cloth = Union([RoundRect(-20, -260, ActualSize.X + 40, height + 244),
            .. Enumerable.Range(0, Swags).Select(i => Oval((i + .5f) * swagWidth, height - 22, swagWidth / 2, 50))]);
        c.Blur(cloth.Moved(0, 16), 14, Light.Noon.Shade.Fade(.4f));
        c.Shape(cloth, violet, 18, .5f, .3f);
        for (int i = 0; i < Swags; i++)
        {
            c.Line(MakeBend(i, 62), 16, honey.Darker());
            c.Line(MakeBend(i, 56), 13, honey);
        }
        for (int i = 0; i <= Swags; i++) c.Ball(i * swagWidth, height - 12, 15, 19, honey, 7);
    }
}
