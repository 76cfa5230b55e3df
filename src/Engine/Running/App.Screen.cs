namespace Engine;

/// <summary>The app's picture: its size, its layout, and what of it has changed.</summary>
public sealed partial class App
{
    private readonly List<Node> lifted = [];
    internal bool LayoutStale = true;
    /// <summary>Pixels for one unit while places are rounded to whole pixels; 0 inside a camera.</summary>
    internal float Grain;
    internal readonly Damage Damage = new();

    /// <summary>Pixels for one design unit.</summary>
    public float PixelScale { get; private set; } = 1;
    /// <summary>The window in design units.</summary>
    public Vector2 Extent { get; private set; }
    /// <summary>Something may look different from the last picture.</summary>
    public bool Changed { get; internal set; } = true;

    /// <summary>
    /// The window gets another size. All still lies where it was seen; whoever places something by hand does it anew
    /// after <see cref="Wait.Layout"/>.
    /// </summary>
    public readonly Signal Resizing = new();

    /// <summary>Until this frame ends: what comes takes the place of what was seen, and is painted at once.</summary>
    public bool HasNewSize { get; private set; }

    /// <summary>1080 units wide on a phone; on anything squarer than 9:16, 1920 units high.</summary>
    public void Resize(int width, int height)
    {
        HasNewSize = true;
        Resizing.Raise();
        float before = PixelScale;
        PixelScale = width / (float)height <= 0.5625f ? width / 1080f : height / 1920f;
        Input.Rescale(before / PixelScale);
        Extent = new Vector2(width, height) / PixelScale;
        (Root.Width, Root.Height) = (Extent.X, Extent.Y);
        Assets.Icons.Fit(width, height);
        Assets.Looks.Fit(width, height);
        Root.StaleAll();
        LayoutStale = true;
        PaintAll();
    }

    /// <summary>The window's old picture is lost.</summary>
    public void PaintAll()
    {
        Damage.All();
        Changed = true;
    }

    internal void Layout()
    {
        if (!LayoutStale) return;
        (LayoutStale, Grain) = (false, PixelScale);
        Changed = true;
        try
        {
            Root.Measure(Extent);
            Root.Arrange(default, Extent);
        }
        catch (Exception e)
        {
            Log.Error(e, "layout");
        }
    }

    private const int LongestDelay = 4;
    private int putOff;
    private SKCanvas? above;

    /// <summary>Draws the whole tree and notes where it differs from the last time.</summary>
    private void Draw(SKCanvas scene, SKCanvas over)
    {
        current = this;
        Layout();
        Changed = false;
        var pen = Assets.Pen;
        using var hidden = Cover == null ? null : new SKPictureRecorder();
        if (hidden != null) scene = hidden.BeginRecording(over.LocalClipBounds);
        above = hidden == null ? over : scene;
        pen.Begin(scene, PixelScale);
        // What nobody sees has time until a frame that has had little to do.
        putOff = Cover != null && !HasTime && putOff < LongestDelay ? putOff + 1 : 0;
        bool isPutOff = putOff > 0;
        IsPainting |= isPutOff;
        if (!isPutOff) Root.Render(pen, Matrix3x2.Identity, moved: false);
        EndScene(pen);
        bool isSeen = Cover == null;
        foreach (var node in lifted)
        {
            if (node == Cover) pen.Begin(over, PixelScale);             // from here on it is seen
            isSeen |= node == Cover;
            if (node.Shown && (isSeen || !isPutOff)) node.Render(pen, node.Parent!.Inner, moved: false, lift: true);
        }
        Damage.IsOverScene = false;
        hidden?.EndRecording().Dispose();
    }

    /// <summary>What is drawn from now on lies over the scene.</summary>
    internal void EndScene(Pen pen)
    {
        if (above == null) return;
        pen.GoOn(above);
        Damage.IsOverScene = true;
        above = null;
    }

    internal void Lift(Node node, bool on)
    {
        lifted.Remove(node);
        if (on) lifted.Insert(lifted.FindLastIndex(n => n.Lift <= node.Lift) + 1, node);
    }

    internal Node? Hit(Vector2 at)
    {
        for (int i = lifted.Count - 1; i >= 0; i--)
            if (lifted[i].Shown && lifted[i].Hit(at, lifted[i].Parent!.Inner, lift: true) is { } hit) return hit;
        return Root.Hit(at, Matrix3x2.Identity);
    }
}
