namespace Engine;

/// <summary>How a node is drawn: its standing looks are painted once into an image, the rest every frame.</summary>
public partial class Node
{
    /// <summary>A node that comes whole is awaited for so many frames.</summary>
    private const int Patience = 15;

    /// <summary>
    /// How far a drawing may reach beyond the edges before a view that clips may take it for out of sight. What has no
    /// size is never taken for that, unless it tells.
    /// </summary>
    protected virtual float Overhang => size == default ? float.PositiveInfinity : 40;

    private Look? look, coming;
    private float askedScale;
    private Vector2 lookSize, comingSize;
    private bool isZooming, isSliding, stirred = true, hasCome, isSeen, isPainted;
    private int waited;
    /// <summary>What is calm and consists of many pieces is only drawn anew when it is to look different.</summary>
    private SKPicture? kept;
    private const int ManyPieces = 12;
    /// <summary>How it was drawn last.</summary>
    private (Matrix3x2 World, float Opacity) stood;

    /// <summary>
    /// Its standing looks, beneath its children: painted once into an image, and again after Repaint or a new size.
    /// </summary>
    protected virtual void Paint(Pen pen) { }
    /// <summary>Nodes of one class, size and key share one image.</summary>
    protected virtual object? PaintKey => null;
    /// <summary>Nobody will ever see what lies further out: it isn't painted.</summary>
    protected virtual Rect PaintsWithin => Looks.Everywhere;
    /// <summary>Paint reads only what stays as it is: when it can wait, it is called on another thread.</summary>
    protected virtual bool PaintsAnywhere => false;
    /// <summary>
    /// A large scene that is seen again and again: what was painted stays for a while when it has gone, and is there at
    /// once the next time. Its <see cref="PaintKey"/> has to tell all that it looks like.
    /// </summary>
    protected virtual bool ComesAgain => false;
    /// <summary>
    /// In a new size its old image is stretched until the new one has been painted beside, for the pen's Room.
    /// </summary>
    protected virtual bool Stretches => false;
    /// <summary>What changes every frame, above what was painted.</summary>
    protected virtual void Draw(Pen pen) { }

    /// <summary>
    /// Its Scale is no motion, but how large it stands. What is painted before it is seen is so for that size. Else all
    /// in it comes as fast as ever, and is sharp as soon as the game rests, or half a second later, whatever moves; what
    /// is only a little larger is so at once.
    /// </summary>
    public bool StandsScaled;
    private const float ALittle = 1.3f, ComingIn = .5f;
    private float paintedFor = 1;
    private (float Scale, double Since) stands;

    /// <summary>Its first look may come some frames late, so that a large scene opens without a halt.</summary>
    protected virtual bool CanComeLate => false;

    /// <summary>It is first seen when all of it has been painted beside the game: so it comes without a halt.</summary>
    public bool ComesWhole { get; set; }
    /// <summary>
    /// More pixels would take too long: they come half as sharp, and as sharp as all once they have slid in.
    /// </summary>
    private const float Large = 3_000_000;
    /// <summary>Then it waits for what can come late, too: one looks at what it takes the place of.</summary>
    public bool AwaitsAll { get; set; }
    /// <summary>It is in the tree and shown, but first to be painted: whatever moves it in waits for that.</summary>
    public bool IsComing { get; private set; }

    /// <summary>It looks different now: the next frame draws it again.</summary>
    protected internal void Redraw()
    {
        stirred = true;
        Wake();
    }

    /// <summary>It lies above others than before. An image that is kept of the scene is painted without it.</summary>
    private void Displace()
    {
        VanishAll();
        Redraw();
    }

    /// <summary>Its standing looks have changed: the next frame paints them anew.</summary>
    protected internal void Repaint()
    {
        DropLook();
        Redraw();
    }

    /// <summary>The same without a halt: the old looks stay until the new ones have been painted beside.</summary>
    protected void RepaintSoon()
    {
        DropComing();
        LooksOld = look != null;
        Redraw();
    }

    /// <summary>It gets another size. What is being painted is still shown: one drags a window for a while.</summary>
    private void Outgrow()
    {
        isNew = true;
        LooksOld = (Stretches || CanComeLate) && look != null;
        if (!LooksOld) DropLook();
        Redraw();
    }

    /// <summary>The new looks aren't there yet.</summary>
    protected bool LooksOld { get; private set; }

    private void DropKept()
    {
        kept?.Dispose();
        kept = null;
    }

    private void DropLook()
    {
        DropKept();
        LooksOld = false;
        if (look != null) app?.Assets.Looks.Drop(look, ComesAgain);
        look = null;
        DropComing();
    }

    private void DropComing()
    {
        if (coming != null) app?.Assets.Looks.Drop(coming, ComesAgain);
        coming = null;
    }

    /// <summary>True when it looks different from the last time.</summary>
    private bool ShowLook(Pen pen)
    {
        float scale = pen.Scale;
        if (app!.IsFirstDrawing) (isZooming, askedScale) = (askedScale != 0 && askedScale != scale, scale);
        if (app.IsPreparing && IsLarge(scale) && !app.Assets.Looks.Has(KeyFor(scale))) scale /= 2;
        bool isNew = false;
        if (look != null && look.Scale != scale && (isZooming || isSliding && IsLarge(scale)))
            app.IsPainting = true;                                              // meanwhile the old image will do
        else if (look?.Scale != scale || LooksOld) isNew = Renew(scale);
        isPainted = look is { IsReady: true } && !LooksOld;
        if (look is not { IsEmpty: false }) return isNew;
        if (lookSize == size) pen.Copy(look);
        else pen.Stretch(look, size / lookSize);
        return isNew;
    }

    private bool IsLarge(float scale)
    {
        if (CanComeLate || size.X * size.Y * scale * scale < Large) return false;
        var seen = Rect.Intersect(new(0, 0, size.X, size.Y), PaintsWithin);
        return seen.Width * seen.Height * scale * scale > Large;
    }

    private object? KeyFor(float scale) => PaintKey is { } own ? (GetType(), own, size, scale, PaintsWithin) : null;

    private bool Renew(float scale)
    {
        bool canWait = look != null || CanComeLate && !app!.HasNewSize || app!.IsCovered;
        // Else each frame of a zoom would begin anew; and what is awaited comes first as it was begun.
        if (coming == null || coming.Scale != scale && !isZooming && look != null)
        {
            DropComing();
            var wish = new Wish(Paint, size, PaintsWithin, scale, KeyFor(scale));
            coming = app!.Assets.Looks.Of(wish, canWait, PaintsAnywhere);
            comingSize = size;
        }
        if (canWait && coming is not { IsReady: true })
        {
            app!.IsPainting = true;
            app.IsLacking |= !CanComeLate || app.AwaitsAll;
            return false;
        }
        if (coming is { IsReady: false }) app!.Assets.Looks.Hurry(coming);
        var next = coming;
        coming = null;
        DropLook();
        (look, lookSize) = (next, comingSize);
        LooksOld = lookSize != size;
        app!.IsPainting |= LooksOld || look is { } taken && taken.Scale != scale;
        return true;
    }

    internal void Render(Pen pen, in Matrix3x2 parent, bool moved, bool lift = false)
    {
        if (Lift != 0 && !lift) return;
        if (!shown || Opacity <= 0.002f && !pen.IsBlind && !(ComesWhole && !hasCome))
        {
            if (isSeen) VanishAll();
            return;
        }
        if (pen.IsBlind) hasCome = true;                   // it is awaited together with what it lies in
        else if (ComesWhole && !hasCome && !Prepare(pen, parent, lift)) return;
        var world = pen.Snap(Local * parent);
        float opacity = lift ? Seen() : Opacity;
        if (!moved && app!.IsCalm && IsNearly(world, opacity)) (world, opacity) = stood;
        bool isElsewhere = moved || stood != (world, opacity);
        moved = isElsewhere || stirred;
        stirred = false;
        if (pen.Clipped && OutOfSight(pen, world))         // neither painted nor drawn
        {
            if (isSeen) VanishAll();
            stirred |= moved;
            return;
        }
        if (app!.IsFirstDrawing) isSliding = stood.World != world;
        (stood, isSeen) = ((world, opacity), true);
        // In a layer that is quite clear nothing has a place, and what is first to be painted would be left out.
        bool leaf = children.Length == 0, layer = opacity < 1 && !leaf && !pen.IsBlind;
        if (layer) pen.BeginLayer(opacity);                // fades as one picture
        float outer = pen.Scale;
        if (!StandsScaled) paintedFor = 1;
        else if (paintedFor != Scale && StandsStill()) paintedFor = Scale;
        pen.Scale *= paintedFor;
        RenderSelf(pen, world, leaf ? opacity : 1, moved, isElsewhere);
        if (!leaf) RenderChildren(pen, world, moved);
        pen.Scale = outer;
        if (layer) pen.Surface.Restore();
    }

    private bool StandsStill()
    {
        if (stands.Scale != Scale) stands = (Scale, app!.RealTime);
        return Scale < ALittle || app!.IsCovered || app.IsCalm || app.RealTime > stands.Since + ComingIn;
    }

    /// <summary>As it is seen now, in the screen's pixels, for when it has gone. None if nobody has seen it.</summary>
    public SKPicture? TakePicture()
    {
        if (!shown || !isSeen || IsComing) return null;
        var (pen, screen) = (app!.Assets.Pen, app.Extent * app.PixelScale);
        using var recorder = new SKPictureRecorder();
        while (true)
        {
            pen.Begin(recorder.BeginRecording(new Rect(0, 0, screen.X, screen.Y)), app.PixelScale);
            Render(pen, Parent!.Inner, moved: false);
            var picture = recorder.EndRecording();
            if (!app.Assets.MakeWhatLacked()) return picture;
            picture.Dispose();
        }
    }

    /// <summary>Draws it where nobody looks: what it shows is painted meanwhile. True: nothing is missing.</summary>
    private bool Prepare(Pen pen, in Matrix3x2 parent, bool lift)
    {
        var (within, clipped) = (app!.IsPreparing, pen.Clipped);
        (app.IsPreparing, app.AwaitsAll, app.IsLacking) = (true, AwaitsAll, false);
        pen.Clipped = false;                                                        // it may still be out of sight
        var seen = pen.LookAway();
        Render(pen, Matrix3x2.CreateTranslation(-Shift) * parent, false, lift);    // where it is going to stand
        pen.LookAt(seen);
        (app.IsPreparing, app.AwaitsAll, pen.Clipped) = (within, false, clipped);
        if (app.IsFirstDrawing) waited++;
        IsComing = app.IsLacking && waited < Patience;
        hasCome = !IsComing;
        stirred = true;
        return hasCome;
    }

    private void RenderSelf(Pen pen, in Matrix3x2 world, float opacity, bool moved, bool isElsewhere)
    {
        if (!moved && kept != null && !pen.IsBlind)
        {
            pen.Play(kept);
            return;
        }
        DropKept();
        var surface = pen.BeginNode(world, opacity, isKept: IsCalm && pieces?.Count > ManyPieces);
        int depth = pen.Surface.SaveCount;
        try
        {
            moved |= ShowLook(pen);
            (pen.IsZooming, pen.CanWait) = (isZooming, app!.IsCovered);
            Draw(pen);
        }
        catch (Exception e)
        {
            Log.Error(e, this);
            pen.Surface.RestoreToCount(depth);
        }
        kept = pen.EndNode(surface);
        if (isZooming || !isPainted || look?.Scale != pen.Scale) DropKept();
        if (pen.LacksIcon || pen.HasMakeshift || look == null) stirred = true;  // it is drawn again when all is there
        if (pen.HasMakeshift || (pen.LacksIcon && pen.CanWait)) app!.IsPainting = true;
        app!.IsLacking |= pen.LacksIcon || pen.HasMakeshift;
        if (!pen.IsBlind) NoteDamage(pen, moved, isElsewhere);
    }

    private void RenderChildren(Pen pen, in Matrix3x2 world, bool moved)
    {
        var (clipped, outer, inside) = (pen.Clipped, pen.Scale, Inside);
        if (Clips)
        {
            pen.Surface.Save();
            pen.Set(world);
            pen.Surface.ClipRect(new Rect(0, 0, size.X, size.Y));
            pen.Clipped = true;
        }
        if (!inside.IsIdentity) pen.Scale = outer * inside.M11;
        inside *= world;
        foreach (var child in byOrder)
        {
            if (Parent == null && child.Order > 0) app!.EndScene(pen);
            child.Render(pen, inside, moved);
        }
        pen.Scale = outer;
        if (Clips) pen.Surface.Restore();
        pen.Clipped = clipped;
    }

    private bool OutOfSight(Pen pen, in Matrix3x2 world)
    {
        float over = Overhang;
        if (float.IsInfinity(over)) return false;
        pen.Surface.Save();
        pen.Set(world);
        bool isOut = pen.Surface.QuickReject(new Rect(-over, -over, size.X + over, size.Y + over));
        pen.Surface.Restore();
        return isOut;
    }

    private float Seen()
    {
        float opacity = 1;
        for (var n = this; n != null; n = n.Parent) opacity *= n.Opacity;
        return opacity;
    }
}
