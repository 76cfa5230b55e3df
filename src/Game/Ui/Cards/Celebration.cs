/*
 * Decorates a moment of success with two independent nodes that take no touches: a row of stars
 * animated once by tweens started in OnShow, and a fan of rays turned a little in each Update.
 */
namespace Zimoweave;

/// <summary>Three stars that spring up one after another; those that were not earned stay pale.</summary>
public class Stars : Node
{
    public Stars(int earned = 3)
    {
        (Layout, Touchable) = (Layout.Row(-10), false);
        Children =
        [
            new Icon("star", 104) { Turn = -.18f, Offset = new(0, 12) },
            new Icon("star", 140) { Offset = new(0, -6) },
            new Icon("star", 104) { Turn = .18f, Offset = new(0, 12) },
        ];
        // Earned stars fill from the left: with earned = 1, indices 1 and 2 turn pale, and from 3
        // up none does.
        for (int i = earned; i < 3; i++) Children[i].Opacity = .3f;
    }

    protected override void OnShow()
    {
        for (int i = 0; i < Children.Count; i++)
        {
            // Declared inside the loop, so that each tween's callback keeps its own star.
            var star = Children[i];
            // The delays are .25, .37 and .49 seconds, so the stars overlap.
            star.Tween(.4f, t => star.Scale = t, Ease.Back(2.2f), .25f + .12f * i);
        }
    }
}

/// <summary>Light rays that turn slowly, behind something to be proud of.</summary>
public class Rays : Node
{
    private const int Count = 14;
    private const float Reach = 1700;
    private readonly SKPath path;

    public Rays()
    {
        (Width, Height, Touchable) = (10, 10, false);
        path = Outlines.Build(p =>
        {
            for (int i = 0; i < Count; i++)
            {
                // Rays are about .45 radians apart and .22 wide, so the gaps are about as wide as
                // the rays.
                float angle = i * MathF.Tau / Count, half = .11f;
                p.AddPoly([new(5, 5), End(angle - half), End(angle + half)], true);
            }
        });
        static SKPoint End(float angle) => new(5 + Reach * MathF.Cos(angle), 5 + Reach * MathF.Sin(angle));
    }

    protected override void Update(float delta) => Turn += delta * .25f;
    protected override void Draw(Pen pen) => pen.Path(path, new Color(0x30FFF3C0));
}
