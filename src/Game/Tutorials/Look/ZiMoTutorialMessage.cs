namespace Zimoweave;

/// <summary>
/// Zimo explains something, standing on the board's card or beside it, so that no cell is hidden. While Zimo waits for
/// a tap, the game is paused. Otherwise the player does what Zimo says.
/// </summary>
public sealed class ZiMoTutorialMessage : Node
{
    private const float MaxZimoSize = 330, TopBarHeight = 186, SwitchHeight = 214, SecondsBeforeTap = 1;

    private readonly SpotlightImage tapTonextStepButton = new() { Active = false };
    private readonly Zimo zimoAnim;
    private readonly TutorialBubble bubble;
    private readonly Node zimoRoot;
    private readonly bool isBesideBoard;
    private Routine? enableTapRoutine;
    private Tween? moveTween;
    private bool isPaused;

    /// <param name="said">A text that Zimo has said already. Then Zimo and the text are just there, without an
    /// animation.</param>
    public ZiMoTutorialMessage(TutorialLayer on, string? said = null)
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Order = 2;
        isBesideBoard = on.Column > 0;
        (zimoAnim, bubble, zimoRoot) = isBesideBoard ? CreateBesideBoard(on) : CreateAboveBoard(on);
        Children = [tapTonextStepButton, zimoRoot];
        if (said != null) bubble.ShownText = said;
        else zimoRoot.Opacity = 0;
    }

    private static (Zimo, TutorialBubble, Node) CreateAboveBoard(TutorialLayer on)
    {
        bool below = on.IsCrowdedAbove;
        float freeHeight = below
            ? on.ActualSize.Y - on.BoardArea.Bottom - SwitchHeight
            : on.BoardArea.Top - TopBarHeight + 26;
        float room = Math.Min(MaxZimoSize, freeHeight);
        var zimo = new Zimo(room) { Name = "teacher" };
        // with little room, the bubble keeps away from the counters in the corner
        var speech = new TutorialBubble(1020 - room)
        {
            Anchor = new(0, room < MaxZimoSize && !below ? .87f : .5f), IsAtBottom = below,
        };
        return (zimo, speech, new Node
        {
            Anchor = Place.Top, Width = 1020, Height = room, Touchable = false, Layout = Layout.Row(-6),
            Offset = new(0, below ? on.ActualSize.Y - room : on.BoardArea.Top - room * Zimo.Feet.Y + 6),
            Children = [zimo, speech],
        });
    }

    /// <summary>Places Zimo where it always stands in a wide window.</summary>
    private static (Zimo, TutorialBubble, Node) CreateBesideBoard(TutorialLayer on)
    {
        float size = SceneGame.ZimoSizeInColumn(on.Column);
        var zimo = new Zimo(size) { Name = "teacher" };
        var speech = new TutorialBubble(on.Column * .92f, lines: 0, isAbove: true);
        return (zimo, speech, new Node
        {
            Anchor = Place.TopLeft, Pivot = Place.Bottom, Touchable = false, Layout = Layout.Column(-10),
            Offset = new(on.BoardArea.Left - on.Column / 2,
                on.BoardArea.Bottom - SceneGame.ZimoBottomMargin + size * (1 - Zimo.Feet.Y)),
            Children = [speech, zimo],
        });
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
        zimoRoot.Tween(.35f, t => zimoRoot.Scale = .7f + .3f * t, Ease.OutBack);
        zimoRoot.FadeIn(.15f);
    }

    /// <summary>
    /// Shows or hides the usual, small Zimo, so that there is only one on the screen. If both stand in the same place,
    /// they change at once, and nobody notices.
    /// </summary>
    private void ShowSmallZimo(bool show) =>
        Up<SceneGame>()?.ShowZimo(show, "lesson", isBesideBoard ? 0 : SceneGame.ZimoFadeTime);

    public void SetMessage(string text, Vector2 offset, bool scared)
    {
        bool isNew = bubble.Say(text);
        if (isNew) AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ZimoChat);
        if (!isBesideBoard) MoveZimo(offset, goes: isNew && zimoRoot.Opacity > 0);
        if (scared) zimoAnim.TakePose(Pose.Ouch);
        else zimoAnim.TakePose(App.Current.Random.Next(2) == 0 ? Pose.Point : Pose.Look);
    }

    private void MoveZimo(Vector2 offset, bool goes)
    {
        moveTween?.End();
        var from = zimoRoot.Translation;
        if (goes && from != offset)
            moveTween = zimoRoot.Tween(.25f, t => zimoRoot.Translation = Vector2.Lerp(from, offset, t), Ease.InOut);
        else zimoRoot.Translation = offset;
    }

    /// <summary>Waits for a tap anywhere, which calls the action once. Without an action the game goes on.</summary>
    public void AskForTap(Action? tapped)
    {
        PauseGame(tapped != null);
        tapTonextStepButton.Active = bubble.AsksForTap = tapped != null;
        tapTonextStepButton.IsEnabled = false;
        tapTonextStepButton.SetOnClickEvent(() =>
        {
            tapTonextStepButton.IsEnabled = false;
            tapped?.Invoke();
        });
        enableTapRoutine?.End();
        enableTapRoutine = Start(Open());
    }

    private Steps Open()
    {
        yield return Wait.Seconds(SecondsBeforeTap);
        tapTonextStepButton.IsEnabled = true;
    }

    private void PauseGame(bool pause)
    {
        if (isPaused != pause) Game.PauseGame(pause);
        isPaused = pause;
    }

    public void PlayOut()
    {
        AskForTap(null);
        Start(PlayExit());
    }

    private Steps PlayExit()
    {
        var goes = isBesideBoard ? bubble : zimoRoot;
        if (isBesideBoard) zimoAnim.TakePose(Pose.Stand);  // the pose of the small Zimo, which takes over
        yield return goes.Tween(.2f, t => (goes.Scale, goes.Opacity) = (1 - .3f * t, 1 - t), Ease.In);
        Remove();
    }

    protected override void OnLeave()
    {
        PauseGame(false);
        ShowSmallZimo(!Parent!.Children.Any(other => other is ZiMoTutorialMessage && other != this));
    }
}
