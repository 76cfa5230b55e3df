namespace Engine;

/// <summary>How a node lets the game rest: what moves by itself needs fewer frames than what the player does.</summary>
public partial class Node
{
    /// <summary>It moves for ever and by itself: while nothing else happens, half the frames will do for it.</summary>
    protected virtual bool IsCalm => false;

    /// <summary>
    /// What happens in it goes on without the player, as a puppet does or a show that begins again and again: half the
    /// frames will do for that, too.
    /// </summary>
    protected virtual bool PlaysByItself => false;

    /// <summary>It lies beneath something else: what would move for ever in it stands still.</summary>
    public bool Rests { get; set; }

    /// <summary>The next frame looks whether it stands elsewhere: many a small step is none on the screen.</summary>
    private void Wake()
    {
        if (!shown) return;
        app!.Changed = true;
        if (!IsCalm && !IsEndless()) Stir();
    }

    /// <summary>Something moves in it that isn't calm.</summary>
    internal void Stir()
    {
        if (app == null) return;                        // it was removed, and somebody finishes what moved it
        for (var node = this; node != null; node = node.Parent)
            if (node.PlaysByItself) return;
        app.IsBusy = true;
    }

    /// <summary>What has moved by itself for so many seconds goes on for ever.</summary>
    private const float Endless = 5, Halt = .2f;
    private double movesSince, movedAt;

    private bool IsEndless()
    {
        double now = app!.RealTime;
        if (now > movedAt + Halt) movesSince = now;
        movedAt = now;
        return app.IsUpdating && now > movesSince + Endless;
    }

    private const float LeastStep = .3f, LeastShade = .012f, UsualReach = 250;

    /// <summary>
    /// At rest, what moves slowly stays where it was drawn until a step can be seen: so it needs few frames.
    /// </summary>
    private bool IsNearly(in Matrix3x2 world, float opacity)
    {
        var way = world - stood.World;
        float reach = MathF.Max(UsualReach, MathF.Max(size.X, size.Y));
        float turned = MathF.Abs(way.M11) + MathF.Abs(way.M12) + MathF.Abs(way.M21) + MathF.Abs(way.M22);
        return (way.Translation.Length() + turned * reach) * app!.PixelScale < LeastStep
            && MathF.Abs(opacity - stood.Opacity) < LeastShade && opacity < 1 == stood.Opacity < 1;
    }
}
