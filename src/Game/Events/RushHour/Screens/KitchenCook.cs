using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Zimo runs the kitchen: on the counter, with a hat.</summary>
public sealed class KitchenCook : Node
{
    private const float Counter = Kitchen.Low, Tall = 460;

    public KitchenCook(Pose pose)
    {
        (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);
        bool sleeps = pose == Pose.Sleep;
        Children =
        [
            Meal(.17f, 4), Meal(.83f, 3),
            new Zimo(Tall, pose) { Anchor = Place.Bottom, Offset = V(0, -Counter + Tall * (1 - Zimo.Feet.Y)) },
            .. When(sleeps, () => new Snoring { Anchor = Place.Bottom, Offset = V(140, -Counter - 270) }),
        ];
    }

    private static Burger Meal(float at, int layers)
    {
        var burger = new Burger(420) { Anchor = V(at, 1), Pivot = Place.Bottom, Offset = V(0, -Counter) };
        burger.SetScore(layers);
        return burger;
    }
}

/// <summary>Z, z, z: one after another they rise and fade.</summary>
public sealed class Snoring : Node
{
    private float time;

    public Snoring()
    {
        (Width, Height, Touchable) = (60, 60, false);
        for (int i = 0; i < 3; i++) Add(new Label("z") { FontSize = 70, Weight = 800, Color = Palette.Paper });
    }

    protected override void Update(float delta)
    {
        time += delta;
        for (int i = 0; i < Children.Count; i++)
        {
            float up = (time * .35f + i / 3f) % 1;
            (Children[i].Shift, Children[i].Scale) = (V(70 * up, -150 * up), .5f + .7f * up);
            Children[i].Opacity = MathF.Sin(up * MathF.PI);
        }
    }
}

/// <summary>Off they go: it leaps in, and is gone.</summary>
public sealed class StartBanner : Label
{
    public StartBanner() : base(Zimoweave.Text.LiveOps("rush_hour_go"))
    {
        (FontSize, Weight, Color, Outline, OutlineWidth) = (190, 800, Palette.Paper, Palette.Coral, 22);
        (Touchable, Offset) = (false, V(0, -120));
    }

    protected override void OnShow() => Start(ComeAndGo());

    private Steps ComeAndGo()
    {
        yield return Tween(.35f, t => Scale = t, Ease.Back(2.5f));
        yield return Wait.Seconds(.7f);
        yield return this.FadeOut();
        Remove();
    }
}
