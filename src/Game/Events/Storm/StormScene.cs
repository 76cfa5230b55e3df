namespace Zimoweave;

/// <summary>
/// The landscape of the storm popup. With each cloud that goes, the sky clears and the rain gets thinner, and the cloud
/// comes down to the hill as a grazing sheep.
/// </summary>
public sealed class StormScene : Node
{
    public const float FullHeight = 620;
    /// <summary>
    /// How much larger clouds and sheep are in a wide window, and how much higher the clouds hang there.
    /// </summary>
    private const float WideWindowScale = 1.15f, WideWindowRise = .2f;
    /// <summary>How long the clouds take to move aside, or back.</summary>
    private const float CloudSeconds = .8f;
    private static readonly Vector2[] cloudPlaces = [V(470, 30), V(30, 70), V(280, 130)];
    private static readonly Vector2[] sheepPlaces = [V(110, 420), V(590, 445), V(350, 455)];

    private readonly Sky stormySky = new(new Fill(new(0xFF4C4A92), new(0xFF8A84CB), new(0xFFCFC3EA)));
    private readonly Hill darkHill = new(new(0xFF4F7FA6));
    private readonly Node sunshine = new Sunshine(), sunshineLayer;
    private readonly Rain rain = new();
    private readonly Node cloudsAndSheep = PictureWindow.MakeMiddle(FullHeight);
    private readonly List<StormCloud> clouds = [];
    private readonly int cloudCount;
    /// <summary>How far the clouds have moved aside, from 0 to 1.</summary>
    private float apartFraction;

    /// <param name="goneCount">The number of clouds that are already sheep.</param>
    public StormScene(int cloudCount, int goneCount)
    {
        this.cloudCount = cloudCount;
        Size = Length.Fill;
        Touchable = false;
        cloudsAndSheep.Origin = Place.Bottom;
        sunshineLayer = PictureWindow.MakeMiddle(FullHeight, sunshine);
        Children =
        [
            new Sky(Palette.Sky),
            sunshineLayer, stormySky, new Hill(new(0xFF7ECB6B)), darkHill, rain, cloudsAndSheep,
        ];
        for (int i = 0; i < cloudCount; i++)
        {
            if (i < goneCount) AddSheep(i);
            else AddCloud(i);
        }
        HideGiftBehindCloud(goneCount);
        ShowWeather(StormStrength);
    }

    private void AddCloud(int index) => clouds.Add(
        cloudsAndSheep.Add(new StormCloud { Anchor = Place.TopLeft, Offset = GetPlace(cloudPlaces, index) }));

    private StormSheep AddSheep(int index) =>
        cloudsAndSheep.Add(new StormSheep { Anchor = Place.TopLeft, Offset = GetPlace(sheepPlaces, index) });

    /// <summary>Lets the next gift peek out below the first cloud that is left.</summary>
    private void HideGiftBehindCloud(int cloudIndex) =>
        clouds.FirstOrDefault()?.HiddenGift = RewardPackage.RankOf(cloudIndex);

    /// <summary>How bad the weather is: 1 for heavy rain, 0 for sunshine with a rainbow.</summary>
    private float StormStrength => clouds.Count / MathF.Max(1, cloudCount);

    private static Vector2 GetPlace(Vector2[] places, int i) =>
        places[i % places.Length] + V(i / places.Length * 60, 0);

    private void ShowWeather(float strength)
    {
        stormySky.Opacity = strength;
        darkHill.Opacity = strength * .75f;
        rain.Strength = strength;
        sunshine.Opacity = MathF.Pow(1 - strength, 3);
    }

    /// <summary>Shows or hides the sun and the rainbow. Gifts are easier to see in front of the bare sky.</summary>
    public bool HasSunshine
    {
        set
        {
            float opacity = value ? 1 : 0;
            // The sun appears when the gifts are gone and the clouds have come back.
            if (IsVisible) sunshineLayer.FadeTo(opacity, after: value ? CloudSeconds : 0);
            else sunshineLayer.Opacity = opacity;
        }
    }

    /// <summary>True while the clouds are moved aside, to make room for the gifts between them.</summary>
    public bool AreCloudsApart
    {
        get;
        set
        {
            field = value;
            if (IsVisible) Start(MoveClouds());
        }
    }

    protected override void OnShow() => Start(MoveClouds());

    private Steps MoveClouds()
    {
        yield return PopupBase.ArrivalAround(this);
        float from = apartFraction, to = AreCloudsApart ? 1 : 0;
        yield return Tween(CloudSeconds, t =>
        {
            apartFraction = from + (to - from) * t;
            PlaceClouds();
            ShowWeather(StormStrength * (1 - apartFraction));
        }, Ease.InOut);
    }

    protected override void OnArranged() => PlaceClouds();

    private void PlaceClouds()
    {
        bool isEnlarged = PictureWindow.IsEnlarged(ActualSize.X);
        cloudsAndSheep.EnlargeIfWide(App.Current.ScreenSize, WideWindowScale);
        var up = V(0, isEnlarged ? (FullHeight - ActualSize.Y) * WideWindowRise : 0);
        foreach (var cloud in clouds)
            cloud.Translation = up + V(ActualSize.X * (cloud.Offset.X < 260 ? -.67f : .67f), -60) * apartFraction;
    }

    /// <summary>Lets the next cloud float down to the hill and turn into a sheep.</summary>
    public Steps TurnCloudIntoSheep()
    {
        if (clouds.Count == 0) yield break;
        int cloudIndex = cloudCount - clouds.Count;
        var cloud = clouds[0];
        clouds.RemoveAt(0);
        cloud.HiddenGift = null;
        Vector2 from = cloud.Translation, to = GetPlace(sheepPlaces, cloudIndex) - cloud.Offset - V(60, 30);
        yield return cloud.Tween(.8f, t =>
        {
            cloud.Translation = Vector2.Lerp(from, to, t) - V(0, 120 * MathF.Sin(t * MathF.PI));
            cloud.Scale = 1 - .5f * t;
            cloud.Opacity = MathF.Min(1, 3 - 3 * t);
        }, Ease.InOut);
        cloud.Remove();
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land);
        var sheep = AddSheep(cloudIndex);
        HideGiftBehindCloud(cloudIndex + 1);
        yield return sheep.GrowIn(.4f, overshoot: 2.5f);
    }

    private sealed class Sky : Node
    {
        private readonly Fill fill;

        public Sky(Fill fill)
        {
            this.fill = fill;
            Size = Length.Fill;
        }

        protected override object? PaintKey => fill;
        protected override void Paint(Pen pen) => pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y), 0, fill);
    }

    private sealed class Sunshine : ClayPicture
    {
        private static readonly Color[] rainbowColours =
            [Palette.Coral, Palette.Sun, Palette.Leaf, Palette.Sea, Palette.Grape];

        protected override void Paint(ClayPen c)
        {
            for (int i = 0; i < rainbowColours.Length; i++)
                c.Line(Oval(420, 470, 380 - i * 24, 400 - i * 24), 25, rainbowColours[i].Mix(Palette.Paper, .45f));
            var sun = V(742, 88);  // beside the rainbow
            c.Blur(Disc(sun, 90), 40, new Color(0xB0FFF3B0));
            c.Shape(Disc(sun, 62), Palette.Sun, 16);
        }
    }

    private sealed class Hill(Color grass) : ClayPicture
    {
        protected override object? PaintKey => grass;
        protected override void Paint(ClayPen c)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            c.Shape(Curve(V(-60, h + 60), V(-40, h - 150), V(w * .28f, h - 190), V(w * .6f, h - 130),
                V(w + 60, h - 170), V(w + 60, h + 60)), grass.Darker().Mix(grass, .5f), 18, fall: .2f);
            c.Shape(Curve(V(-60, h + 60), V(-40, h - 70), V(w * .4f, h - 110), V(w * .75f, h - 140),
                V(w + 60, h - 80), V(w + 60, h + 60)), grass, 18, fall: .2f);
        }
    }
}
