namespace Engine;

/// <summary>
/// Lets a node appear as a whole: it stays invisible until its images have been painted in the background.
/// </summary>
public partial class Node
{
    /// <summary>
    /// True if the node appears only when everything in it has been painted in the background, as popups do. So it
    /// opens without a stutter.
    /// </summary>
    public bool AppearsWhenPainted { get; set; }
    /// <summary>
    /// For a node with AppearsWhenPainted: true if it waits even for parts that could appear late. Needed when the node
    /// replaces something at which the player is looking.
    /// </summary>
    public bool WaitsForLateParts { get; set; }
    /// <summary>
    /// True while the node is shown but can't be seen yet, because its images are still being painted. Animations that
    /// bring it in must wait until this is false.
    /// </summary>
    public bool IsPreparing { get; private set; }

    /// <summary>
    /// The node appears after so many frames at the latest, even if some of its images are still missing.
    /// </summary>
    private const int MaxFramesToAppear = 15;
    private int waitedFrames;
    private bool hasAppeared;

    /// <summary>
    /// Draws the node invisibly, so that its images are painted in the background. Returns true when the node can
    /// appear.
    /// </summary>
    private bool Prepare(Pen pen, in Matrix3x2 parentTransform, bool asOverlay)
    {
        bool wasClipped = pen.IsClipped;
        pen.IsClipped = false;  // the node may still wait outside the screen
        app!.MustPaint = true;
        app.IsPreparing = true;
        app.WaitsForLateParts = WaitsForLateParts;
        app.LacksRequiredImage = false;
        pen.BeginDryRun();
        // Draws the node where it will stand in the end, not where it begins to slide in.
        var transformWithoutTranslation = Matrix3x2.CreateTranslation(-Translation) * parentTransform;
        Render(pen, transformWithoutTranslation, hasParentChanged: false, asOverlay);
        pen.EndDryRun();
        app.IsPreparing = false;
        app.WaitsForLateParts = false;
        pen.IsClipped = wasClipped;
        if (app.IsFirstDrawing) waitedFrames++;
        IsPreparing = app.LacksRequiredImage && waitedFrames < MaxFramesToAppear;
        hasAppeared = !IsPreparing;
        needsDraw = true;
        return hasAppeared;
    }
}
