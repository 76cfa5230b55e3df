namespace Engine;

/// <summary>
/// Lets the game save power: motion that goes on by itself needs only half the frame rate (see App.FrameRate.cs).
/// </summary>
public partial class Node
{
    /// <summary>
    /// In seconds. A motion that has gone on for longer counts as endless. A pause longer than MaxMotionPause starts
    /// that count anew.
    /// </summary>
    private const float SecondsUntilEndless = 5, MaxMotionPause = .2f;
    /// <summary>The smallest steps that can be seen: of the position, in pixels, and of the opacity.</summary>
    private const float MinVisibleStep = .3f, MinVisibleFade = .012f;
    /// <summary>
    /// When a node turns or grows, its corners move furthest. They count as at least so many units from its middle.
    /// </summary>
    private const float MinReach = 250;

    /// <summary>When the node began to move or change, and when it last did, in seconds since the start.</summary>
    private double motionStart, lastMotion;

    /// <summary>
    /// True if the node moves for ever by itself, like waves or snow. While nothing else happens, it is shown at half
    /// the frame rate; after a minute without a touch it stands still.
    /// </summary>
    protected virtual bool IsAmbient => false;

    /// <summary>
    /// True if the animations inside run without the player, e.g. those of a character or of a demonstration that
    /// repeats. Half the frame rate is enough for them, too.
    /// </summary>
    protected virtual bool HasAmbientAnimation => false;

    /// <summary>True while something else covers this node: ambient nodes inside (see IsAmbient) stand still.</summary>
    public bool PausesAmbient { get; set; }

    /// <summary>
    /// Asks for a new frame, because the node has moved or changed. Also asks for the full frame rate, unless the node
    /// moves for ever by itself.
    /// </summary>
    private void RequestFrame()
    {
        if (!IsVisible) return;
        app!.NeedsRedraw = true;
        app.LastChangedNode = this;
        if (IsAmbient) return;
        NoteMotion();
        bool isEndless = app.IsUpdating && lastMotion > motionStart + SecondsUntilEndless;
        if (!isEndless) RequestFullRate();
    }

    private void NoteMotion()
    {
        double now = app!.RealTime;
        if (now > lastMotion + MaxMotionPause) motionStart = now;
        lastMotion = now;
    }

    /// <summary>
    /// Asks for the full frame rate in this frame, unless the motion belongs to an animation that runs without the
    /// player (see HasAmbientAnimation).
    /// </summary>
    internal void RequestFullRate()
    {
        if (app == null) return;  // the node was removed, and its last tween is finished afterwards
        for (var node = this; node != null; node = node.Parent)
            if (node.HasAmbientAnimation) return;
        app.HasActiveMotion = true;
        app.LastChangedNode = this;
    }

    /// <summary>
    /// True if the node has moved so little since it was last drawn that nobody would see the difference. At rest it
    /// then stays as it was drawn, which saves frames.
    /// </summary>
    private bool LooksUnchanged(in Matrix3x2 transform, float opacity)
    {
        var change = transform - drawnTransform;
        float reach = MathF.Max(MinReach, MathF.Max(size.X, size.Y));
        float turned = MathF.Abs(change.M11) + MathF.Abs(change.M12) + MathF.Abs(change.M21) + MathF.Abs(change.M22);
        float pixels = (change.Translation.Length() + turned * reach) * app!.PixelScale;
        bool isTransparent = opacity < 1, wasTransparent = drawnOpacity < 1;
        return pixels < MinVisibleStep && isTransparent == wasTransparent
            && MathF.Abs(opacity - drawnOpacity) < MinVisibleFade;
    }
}
