using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A story of ten seconds that needs no words. It is one clip on the game's clock: <see cref="Roll"/> begins it, it can
/// be held or removed at any moment, and it tells when it is over.
/// </summary>
public abstract class Film : Node
{
    public const float Seconds = 10;

    private readonly Lens lens;
    private Playing? playing;

    /// <summary>All of it has been seen.</summary>
    public readonly Signal Over = new();
    /// <summary>How much has been seen, from 0 to 1.</summary>
    public float Seen { get; private set; }
    /// <summary>It has ended before its end.</summary>
    public bool HasFailed => playing is { Ended: true } && Seen < 1;
    /// <summary>The story waits, but everybody goes on breathing.</summary>
    public bool IsHeld { get; set { field = value; playing?.Speed = Speed; } }
    private float Speed => IsHeld ? 0 : 1;

    protected Film()
    {
        (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);
        lens = Add(new Lens(High));
    }

    /// <summary>One sees more of the stage than on a phone.</summary>
    internal static bool IsBroad => App.Current.Root.Extent.X > 1100;
    /// <summary>There, who waits beside the stage waits further away.</summary>
    internal static float OffStage(float x) =>
        IsBroad && MathF.Abs(x) > 530 ? 2 * x * FilmTheatre.Wider : x;

    /// <summary>So far over the ground something happens.</summary>
    protected virtual float High => 800;

    /// <summary>What happens, and when.</summary>
    protected abstract void Direct(Clip clip);

    public void Roll()
    {
        var clip = new Clip(GetType().Name);
        Direct(clip);
        clip.Track(0, Seconds, t => Seen = t, Ease.Linear);
        playing = Play(clip.Mark(Seconds, Over.Raise), Speed);
    }

    // ---- who plays: (0, 0) is the middle of the ground, and a shift is a place on it

    /// <summary>Puts someone on the stage; the higher the order, the further in front.</summary>
    protected T Cast<T>(T who, float x, float y, int order = 0) where T : Node
    {
        (who.Anchor, who.Shift, who.Order) = (Place.TopLeft, V(OffStage(x), y), order);
        return lens.Add(who);
    }

    protected Zimo Hero(float x, float y, float size = 430, int order = 50) =>
        Cast(new Zimo(size) { Pivot = Zimo.Feet }, x, y, order);

    protected Part Prop(float x, float y, Action<Clay> draw, int order = 0) =>
        Cast(new Part(0, 0, Light.Noon, draw), x, y, order);

    /// <summary>Something that moves by itself: a mill, a star.</summary>
    protected Part Moving(float x, float y, Motion move, Action<Clay> draw, int order = 0) =>
        lens.Add(new Part(x, y, Light.Noon, draw, move) { Order = order });

    protected Actor Animal(string icon, float size, float x, float y, int order = 0, bool mirrored = false) =>
        Cast(new Actor(icon, size, mirrored), x, y, order);

    /// <summary>Confetti, splinters, splashes.</summary>
    protected Particles Bits(int order = 90) => Cast(new Particles { Gravity = 1100 }, 0, 0, order);

    /// <summary>
    /// Shows the whole width of the stage. A tall screen sees more sky, and a little more of what lies in front.
    /// </summary>
    private sealed class Lens : Camera
    {
        private const float Above = .72f;

        private static readonly Rect stage = new(-450, -800, 450, 240);
        private readonly float high;

        public Lens(float high) => (this.high, Width, Height) = (high, Length.Fill, Length.Fill);

        protected override void OnArranged()
        {
            Zoom = MathF.Min(Extent.X / stage.Width, Extent.Y / (high + stage.Bottom));
            float more = Extent.Y / Zoom - stage.Height;
            Look = V(0, stage.MidY - more * (Above - .5f));
        }
    }
}
