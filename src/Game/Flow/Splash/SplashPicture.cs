namespace Zimoweave;

/// <summary>
/// The picture of the splash screen: the name of the game with Zimo on top of it, and a finished island.
/// </summary>
public sealed class SplashPicture : Node
{
    private const float SkyChangeSeconds = 4;
    /// <summary>The main colour of the picture. The window shows it until everything is painted.</summary>
    public static readonly Color Water = new(0xFF41BCE5);
    private static readonly Rect islandArea = new(-110, 60, 1190, 1630);  // includes the glow of the shore
    private static readonly Rect logoArea = new(-60, -40, 1140, 760);
    private static readonly Layout columnLayout = Layout.Column(10);

    private readonly Sea sea = new(new BySea().TimeOfDay);
    private readonly Camera title, island;
    private readonly Node column;
    private readonly Zimo zimo = new(360) { Anchor = Place.TopLeft, Pivot = Zimo.Feet, Offset = V(640, 128) };

    /// <summary>What is shown at the lower end of the picture, such as the loading bar.</summary>
    public Node Footer { get; init => field = column.Add(value); } = new();

    public SplashPicture()
    {
        Size = Length.Fill;
        Children =
        [
            sea,
            column = new Node
            {
                Size = Length.Fill, Padding = new(30, 60, 30, 90),
                Children =
                [
                    title = new Camera
                    {
                        Order = 1, FitArea = new(0, -200, 1080, 720),
                        Children = [CreatePicture("title-logo", logoArea), zimo],
                    },
                    island = new Camera
                    {
                        FitArea = new(-10, 90, 1090, 1600),
                        Children = [CreatePicture("title-island", islandArea)],
                    },
                ],
            },
            new SeasonWeather(),
        ];
    }

    /// <summary>
    /// Fades the season's light in slowly, because the season becomes known only while the picture is visible.
    /// </summary>
    protected override void OnEnter() => Listen(SkinableResourceProvider.ForceLoadActiveSkin, () =>
    {
        if (!SkinableResourceProvider.AssetExists("air")) return;
        var air = sea.Add(new Sea(new BySea().TimeOfDay) { Opacity = 0, AppearsWhenPainted = true });
        air.Tween(SkyChangeSeconds, t => air.Opacity = t, Ease.InOut);
    });

    private static Picture CreatePicture(string name, Rect area) =>
        new(name) { Width = area.Width, Height = area.Height, Anchor = Place.TopLeft, Offset = V(area.Left, area.Top) };

    /// <summary>In a wide window, the island is as high as the window, and the name is beside it.</summary>
    protected override void OnArranged()
    {
        bool isWide = ActualSize.IsWide();
        float offset = isWide ? MathF.Min(ActualSize.X * .22f, 840) : 0;
        column.Layout = isWide ? Layout.Anchored : columnLayout;
        title.Width = isWide ? Length.Share(.5f) : Length.Fill;
        title.Height = Length.Share(isWide ? .66f : .44f);
        island.Width = isWide ? Length.Share(.5f) : Length.Fill;
        island.Height = isWide ? Length.Share(1) : Length.Fill;
        island.Offset = V(offset, 0);
        title.Offset = V(-offset, isWide ? -ActualSize.Y * .1f : 0);
        Footer.Offset = V(-offset, isWide ? ActualSize.Y * .34f : 0);
        float horizon = sea.ToLocal(island.Children[0].ToScreen(V(0, 130))).Y;
        foreach (var layer in All<Sea>()) layer.Horizon = horizon;
    }

    protected override void OnShow() => Start(WaveHello());

    private Steps WaveHello()
    {
        foreach (var pose in new[] { ZimoPose.Wave, ZimoPose.Stand, ZimoPose.Cheer, ZimoPose.Stand, ZimoPose.Point })
        {
            zimo.TakePose(pose);
            yield return Wait.Seconds(1.2f);
        }
    }
}
