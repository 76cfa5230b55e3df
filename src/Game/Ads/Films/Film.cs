namespace Zimoweave;

/// <summary>
/// A story of ten seconds without words, which is shown as a house ad. <see cref="PlayStory"/> starts it. It can be
/// paused or removed at any moment, and raises <see cref="Finished"/> at its end.
/// </summary>
public abstract class Film : Node
{
    /// <summary>The length of every film, in seconds.</summary>
    public const float Duration = 10;

    private readonly FilmCamera camera;
    private Playback? playback;

    /// <summary>Raised when the film has been seen to its end.</summary>
    public readonly Signal Finished = new();
    /// <summary>How much of the film has been seen, from 0 to 1.</summary>
    public float Progress { get; private set; }
    /// <summary>True if the film stopped before its end because of an error.</summary>
    public bool HasFailed => playback is { Ended: true } && Progress < 1;
    /// <summary>Pauses the story. The characters go on breathing.</summary>
    public bool IsStoryPaused
    {
        get;
        set
        {
            field = value;
            playback?.Speed = Speed;
        }
    }
    private float Speed => IsStoryPaused ? 0 : 1;

    protected Film()
    {
        Size = Length.Fill;
        Touchable = false;
        camera = Add(new FilmCamera(RequiredHeight));
    }

    /// <summary>True if the window shows more of the stage than a phone does.</summary>
    internal static bool ShowsMoreThanPhone => App.Current.Root.ActualSize.X > 1100;
    /// <summary>
    /// Moves waiting characters further away from the stage if the window is broad, so that they stay out of sight.
    /// </summary>
    internal static float OffStageX(float x) =>
        ShowsMoreThanPhone && MathF.Abs(x) > 530 ? 2 * x * FilmTheatre.SceneryStretch : x;

    /// <summary>The height above the ground that the film needs on the screen.</summary>
    protected virtual float RequiredHeight => 800;

    /// <summary>Adds everything that happens in the film to the clip.</summary>
    protected abstract void BuildClip(Clip clip);

    public void PlayStory()
    {
        var clip = new Clip(GetType().Name);
        BuildClip(clip);
        clip.Track(0, Duration, t => Progress = t, Ease.Linear);
        playback = Play(clip.Call(Duration, Finished.Raise), Speed);
    }

    // ---- characters and props: (0, 0) is the middle of the ground, and Translation is the position of a node

    /// <summary>Puts a character on the stage. The higher the order, the further in front.</summary>
    protected T AddToStage<T>(T node, float x, float y, int order = 0) where T : Node
    {
        node.Anchor = Place.TopLeft;
        node.Translation = V(OffStageX(x), y);
        node.Order = order;
        return camera.Add(node);
    }

    protected Zimo AddZimo(float x, float y, float size = 430, int order = 50) =>
        AddToStage(new Zimo(size) { Pivot = Zimo.Feet }, x, y, order);

    protected PicturePart AddProp(float x, float y, Action<ClayPen> draw, int order = 0) =>
        AddToStage(new PicturePart(0, 0, Light.Noon, draw), x, y, order);

    protected PicturePart AddIcon(string icon, float size, float x, float y, int order) =>
        AddProp(x, y, c => c.Icon(icon, 0, 0, size, shadow: 0), order);

    /// <summary>
    /// Adds a prop that moves by itself, such as a windmill or a star. Its motion sets the Translation, so a clip can't
    /// move it.
    /// </summary>
    protected PicturePart AddMovingProp(float x, float y, Motion move, Action<ClayPen> draw, int order = 0) =>
        camera.Add(new PicturePart(x, y, Light.Noon, draw, move) { Order = order });

    protected Actor AddAnimal(string icon, float size, float x, float y, int order = 0, bool isMirrored = false) =>
        AddToStage(new Actor(icon, size, isMirrored), x, y, order);

    /// <summary>Adds particles for confetti, splinters and splashes.</summary>
    protected Particles AddParticles(int order = 90) => AddToStage(new Particles { Gravity = 1100 }, 0, 0, order);

    /// <summary>
    /// The camera of a film. It always shows the whole width of the stage. A tall screen shows more sky, and a little
    /// more of the foreground.
    /// </summary>
    private sealed class FilmCamera : Camera
    {
        /// <summary>How much of the additional height lies above the stage.</summary>
        private const float ShareAbove = .72f;

        private static readonly Rect stage = new(-450, -800, 450, 240);
        private readonly float requiredHeight;

        public FilmCamera(float requiredHeight)
        {
            this.requiredHeight = requiredHeight;
            Size = Length.Fill;
        }

        protected override void OnArranged()
        {
            Zoom = MathF.Min(ActualSize.X / stage.Width, ActualSize.Y / (requiredHeight + stage.Bottom));
            float extraHeight = ActualSize.Y / Zoom - stage.Height;
            Target = V(0, stage.MidY - extraHeight * (ShareAbove - .5f));
        }
    }
}
