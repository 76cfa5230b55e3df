namespace Zimoweave;

/// <summary>
/// Zimo explains something, standing on the board's card or beside it, so that no cell is hidden. The game is paused
/// only while Zimo waits for a tap.
/// </summary>
public sealed class ZiMoTutorialMessage : Node
{
    private const float MaxZimoSize = 330, TopBarHeight = 186, SwitchHeight = 214, SecondsBeforeTap = 1;

    /// <summary>
    /// An invisible button over the whole screen. The menu beneath can be opened all the same, because many newcomers
    /// first turn off the music.
    /// </summary>
    private readonly SpotlightImage tapTonextStepButton = new()
    {
        Active = false, FreeButton = GameCanvasManager.Current?.pauseMenuButton,
    };
    private readonly Zimo zimoAnim;
    private readonly TutorialBubble bubble;
    private readonly Node zimoRoot;
    private readonly bool isBesideBoard;
    private Routine? enableTapRoutine;
    private Tween? moveTween;
    private Lease? pause;

    /// <param name="shownText">A text that Zimo has said already. Then Zimo and the text are just there, without an
    /// animation.</param>
    public ZiMoTutorialMessage(TutorialLayer layer, string? shownText = null)
    {
        Size = Length.Fill;
        Order = 2;
        isBesideBoard = layer.SideColumnWidth > 0;
        (zimoAnim, bubble, zimoRoot) = isBesideBoard ? CreateBesideBoard(layer) : CreateAboveBoard(layer);
        Children = [tapTonextStepButton, zimoRoot];
        if (shownText != null) bubble.ShownText = shownText;
        else zimoRoot.Opacity = 0;
    }

    private static (Zimo, TutorialBubble, Node) CreateAboveBoard(TutorialLayer layer)
    {
        bool isBelowBoard = layer.IsCrowdedAbove;
        float freeHeight = isBelowBoard
            ? layer.ActualSize.Y - layer.BoardArea.Bottom - SwitchHeight
            : layer.BoardArea.Top - TopBarHeight + 26;
        float zimoSize = Math.Min(MaxZimoSize, freeHeight);
        var zimo = new Zimo(zimoSize) { Name = "teacher" };
        const float rowWidth = 1020;
        // A small Zimo stands so high that the bubble must keep away from the counters in the corner.
        var bubble = new TutorialBubble(rowWidth - zimoSize)
        {
            Anchor = new(0, zimoSize < MaxZimoSize && !isBelowBoard ? .87f : .5f), IsAtBottom = isBelowBoard,
        };
        float top = isBelowBoard ? layer.ActualSize.Y - zimoSize : layer.BoardArea.Top - zimoSize * Zimo.Feet.Y + 6;
        var root = new Node
        {
            Anchor = Place.Top, Offset = new(0, top), Width = rowWidth, Height = zimoSize, Touchable = false,
            Layout = Layout.Row(-6), Children = [zimo, bubble],
        };
        return (zimo, bubble, root);
    }

    /// <summary>Places Zimo where it always stands in a wide window.</summary>
    private static (Zimo, TutorialBubble, Node) CreateBesideBoard(TutorialLayer layer)
    {
        float size = SceneGame.ZimoSizeInColumn(layer.SideColumnWidth);
        var zimo = new Zimo(size) { Name = "teacher" };
        var bubble = new TutorialBubble(layer.SideColumnWidth * .92f, lines: 0, isAbove: true);
        float middle = layer.BoardArea.Left - layer.SideColumnWidth / 2;
        float bottom = layer.BoardArea.Bottom - SceneGame.ZimoBottomMargin + size * (1 - Zimo.Feet.Y);
        var root = new Node
        {
            Anchor = Place.TopLeft, Pivot = Place.Bottom, Offset = new(middle, bottom), Touchable = false,
            Layout = Layout.Column(-10), Children = [bubble, zimo],
        };
        return (zimo, bubble, root);
    }

    protected override bool Covers(Vector2 p) => false;

    protected override void OnEnter()
    {
        ShowSmallZimo(false);
        if (zimoRoot.Opacity == 0) Start(PlayEntrance());
    }

    private Steps PlayEntrance()
    {
        if (isBesideBoard)  // Zimo stands there already, so only the bubble comes
        {
            zimoRoot.Opacity = 1;
            bubble.FadeIn(.15f);
            yield break;
        }
        yield return Wait.Seconds(SceneGame.ZimoFadeTime);  // until the small Zimo has left its own place
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ZimoChat);
        zimoRoot.Tween(.35f, t => zimoRoot.Scale = .7f + .3f * t, Ease.OutBack);
        zimoRoot.FadeIn(.15f);
    }

    /// <summary>
    /// Shows or hides the usual, small Zimo, so that there is only one on the screen. If both stand in the same place,
    /// they change at once, and nobody notices.
    /// </summary>
    private void ShowSmallZimo(bool isShown) =>
        Up<SceneGame>()?.ShowZimo(isShown, "lesson", isBesideBoard ? 0 : SceneGame.ZimoFadeTime);

    public void SetMessage(string text, Vector2 offset, bool isScared)
    {
        bool isNew = bubble.Say(text);
        bool isVisible = zimoRoot.Opacity > 0;  // if not, the entrance plays the sound
        if (isNew && isVisible) AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ZimoChat);
        if (!isBesideBoard) MoveZimo(offset, isAnimated: isNew && isVisible);
        if (isScared) zimoAnim.TakePose(ZimoPose.Ouch);
        else zimoAnim.TakePose(App.Current.Random.Next(2) == 0 ? ZimoPose.Point : ZimoPose.Look);
    }

    private void MoveZimo(Vector2 offset, bool isAnimated)
    {
        moveTween?.End();
        var from = zimoRoot.Translation;
        if (isAnimated && from != offset)
            moveTween = zimoRoot.Tween(.25f, t => zimoRoot.Translation = Vector2.Lerp(from, offset, t), Ease.InOut);
        else zimoRoot.Translation = offset;
    }

    /// <summary>Waits for a tap anywhere, which calls the action once. Without an action the game goes on.</summary>
    public void AskForTap(Action? onTap)
    {
        pause?.End();
        if (onTap != null) pause = Game.HoldPause(this, "Zimo waits for a tap");
        bubble.AsksForTap = onTap != null;
        tapTonextStepButton.Active = onTap != null;
        tapTonextStepButton.IsEnabled = false;
        tapTonextStepButton.SetOnClickEvent(() =>
        {
            tapTonextStepButton.IsEnabled = false;
            onTap?.Invoke();
        });
        enableTapRoutine?.End();
        enableTapRoutine = Start(EnableTapLater());
    }

    private Steps EnableTapLater()
    {
        yield return Wait.Seconds(SecondsBeforeTap);
        tapTonextStepButton.IsEnabled = true;
    }

    public void PlayOut()
    {
        AskForTap(null);
        Start(PlayExit());
    }

    private Steps PlayExit()
    {
        var leavingNode = isBesideBoard ? bubble : zimoRoot;
        if (isBesideBoard) zimoAnim.TakePose(ZimoPose.Stand);  // the pose of the small Zimo, which takes over
        yield return leavingNode.Tween(.2f, t =>
        {
            leavingNode.Scale = 1 - .3f * t;
            leavingNode.Opacity = 1 - t;
        }, Ease.In);
        Remove();
    }

    /// <summary>Shows the usual Zimo again, unless another message has come meanwhile.</summary>
    protected override void OnLeave() =>
        ShowSmallZimo(!Parent!.Children.Any(other => other is ZiMoTutorialMessage && other != this));
}
