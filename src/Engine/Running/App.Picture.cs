namespace Engine;

/// <summary>The app's picture as a recording that several threads can paint.</summary>
public sealed partial class App
{
    private readonly SKPictureRecorder scene = new(), over = new();

    /// <summary>False when a frame is drawn once more, since something was first to be made.</summary>
    internal bool IsFirstDrawing { get; private set; }

    /// <summary>
    /// A lifted node that hides the whole screen: what lies beneath is painted bit by bit, and no frame is long.
    /// </summary>
    public Node? Cover { get; set; }
    public bool IsCovered => Cover != null || IsPreparing;
    /// <summary>What is being drawn is first seen in a later frame.</summary>
    internal bool IsPreparing;
    /// <summary>And nothing of it may come late.</summary>
    internal bool AwaitsAll;
    /// <summary>Something that could wait is still to be painted.</summary>
    public bool IsPainting { get; internal set; }
    /// <summary>Among it is something that mustn't come late.</summary>
    internal bool IsLacking;

    /// <summary>In this frame something moved that isn't calm.</summary>
    internal bool IsBusy;
    /// <summary>Nodes move by themselves now.</summary>
    internal bool IsUpdating { get; private set; }
    /// <summary>Nobody has touched the game for a while, and nothing happens in it.</summary>
    public bool IsCalm => !IsBusy && !IsPainting && Untouched > 1;
    /// <summary>Seconds since the player last did anything.</summary>
    public double Untouched => SinceStart - Input.LastHeard;
    /// <summary>After so many seconds nobody looks: waves and glints stand still until the next touch.</summary>
    private const double Patience = 60;
    /// <summary>When the last screen came. It may have done so by itself, and wants to be seen alive, too.</summary>
    private double opened;
    /// <summary>All that would move for ever stands still.</summary>
    public bool IsAsleep => Math.Min(Untouched, RealTime - opened) > Patience;
    internal void Awake() => opened = RealTime;

    /// <summary>
    /// The next picture is due after so many sixtieths of a second: what only moves by itself needs half of them. With
    /// fewer, snow falls in steps.
    /// </summary>
    public int Pace => IsCalm ? 2 : 1;
    /// <summary>Pixels painted since the start.</summary>
    public long Painted { get; internal set; }

    /// <summary>Draws the tree; again, when that found looks or icons which were first to be made.</summary>
    internal Picture Record(int width, int height)
    {
        var all = new Rect(0, 0, width, height);
        Assets.Looks.BeginFrame();
        Damage.IsFine = IsCalm;
        for (IsFirstDrawing = true; ; IsFirstDrawing = false)
        {
            IsPainting = false;
            Draw(scene.BeginRecording(all, true), over.BeginRecording(all, true));
            var picture = new Picture(scene.EndRecording(), over.EndRecording());
            if (!Assets.MakeWhatLacked())
            {
                Changed |= IsPainting;
                return picture;
            }
            picture.Dispose();
        }
    }
}
