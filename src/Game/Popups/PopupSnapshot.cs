namespace Zimoweave;

/// <summary>
/// A picture of a popup that has filled the screen and is closed now. If another such popup follows, it opens over this
/// picture, so that nothing else is seen between them. If another scene follows, the picture stays until the transition
/// covers it. If nothing follows, it slides out. It blocks touches.
/// </summary>
public sealed class PopupSnapshot : Node
{
    /// <summary>The number of frames after which it is known whether another popup follows.</summary>
    private const int MinFrames = 3;
    private readonly SKPicture picture;

    public bool IsLeaving { get; private set; }

    private PopupSnapshot(SKPicture picture, int order)
    {
        this.picture = picture;
        Order = order;
        Size = Length.Fill;
        BlocksTouches = true;
    }

    /// <summary>Leaves such a picture of a popup. Returns false if the popup was never visible.</summary>
    public static bool Take(PopupBase popup)
    {
        var picture = popup.TakePicture();
        if (picture != null) popup.Parent!.Add(new PopupSnapshot(picture, popup.Order));
        return picture != null;
    }

    /// <summary>Removes the pictures beneath a popup that has opened.</summary>
    public static void Clear(PopupBase popup)
    {
        foreach (var snapshot in popup.Parent!.Children.OfType<PopupSnapshot>())
            if (snapshot.IsBeneath(popup)) snapshot.Remove();
    }

    private bool IsBeneath(PopupBase popup) =>
        popup.Order > Order && popup is { IsVisible: true, popuper.fillsScreen: true };

    private bool IsNeeded =>
        Parent!.Children.OfType<PopupBase>().Any(popup => popup.popuper.IsTransitioning && IsBeneath(popup));

    protected override void OnEnter()
    {
        Listen(App.Current.Resizing, Remove);
        Start(WaitAndLeave());
    }

    protected override void OnLeave() => picture.Dispose();

    private Steps WaitAndLeave()
    {
        bool isSceneLeft = false;
        using (LevelsController.Instance?.HideBehind(this))
            for (int i = 0; i < MinFrames || IsNeeded || ZimoSceneManager.Instance.IsLeavingScene; i++)
            {
                isSceneLeft |= ZimoSceneManager.Instance.IsLeavingScene;
                yield return null;
            }
        if (isSceneLeft)
        {
            Remove();
            yield break;
        }
        IsLeaving = true;
        yield return Tween(Popuper.SecondsOut, t => Translation = new(0, ActualSize.Y * t), Ease.In);
        Remove();
    }

    protected override void Draw(Pen pen)
    {
        var screen = new Rect(0, 0, ActualSize.X, ActualSize.Y);
        pen.ReportArea(screen);
        pen.Canvas.ClipRect(screen);  // a scene may reach beyond the screen, where it was never visible
        pen.Canvas.Scale(1 / App.Current.PixelScale);
        pen.Canvas.DrawPicture(picture);
    }
}
