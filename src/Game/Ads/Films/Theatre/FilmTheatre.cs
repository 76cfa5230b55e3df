namespace Zimoweave;

/// <summary>
/// A small theatre that covers the screen and shows a film as a house ad. The curtain falls and opens, the film plays,
/// and the curtain rises again. The prize waits in one corner, and the button for leaving is in another.
/// </summary>
public sealed class FilmTheatre : Node
{
    /// <summary>
    /// How much of the curtain stays visible at each side in a wide window, with the name of the game on it.
    /// </summary>
    private const float CurtainMargin = 412;

    /// <summary>The width of the stage, to which the curtain opens.</summary>
    internal static Length StageWidth
    {
        get
        {
            var window = App.Current.Root.ActualSize;
            return window.IsWide() ? Length.FillUpTo(window.X - 2 * CurtainMargin) : Length.FillCapped;
        }
    }

    /// <summary>The factor by which the scenery is longer in a very wide window; otherwise 1.</summary>
    internal static float SceneryStretch =>
        App.Current.Root.ActualSize.IsWide() ? MathF.Max(1, StageWidth.Value / 2600) : 1;

    private readonly Film film;
    private readonly string prizeIcon, amount;
    private readonly Action<bool> onFinished;
    private readonly Curtain curtain = new(StageWidth.Value) { Order = 10, AppearsWhenPainted = true };
    private readonly Pelmet pelmet = new() { Order = 20, AppearsWhenPainted = true };
    private readonly StageEdge stageEdge;
    private readonly Node filmArea;
    private readonly RoundButton leaveButton;
    /// <summary>The question whether to leave, while it waits for an answer.</summary>
    private LeaveCard? leaveCard;
    private bool hasLeft, hasEarnedPrize;

    /// <summary>The picture of the prize, from where the reward flies to its counter.</summary>
    public Node Prize => stageEdge.Prize;

    /// <param name="onFinished">Called once, when the curtain has risen. True if the player gets the prize: they have
    /// seen the film to its end, or an error has ended it.</param>
    public FilmTheatre(Film film, string prizeIcon, string amount, Action<bool> onFinished)
    {
        this.film = film;
        this.prizeIcon = prizeIcon;
        this.amount = amount;
        this.onFinished = onFinished;
        Size = Length.Fill;
        BlocksTouches = true;
        OverlayOrder = ScreenLayers.Transition - 1;
        Children =
        [
            filmArea = new Node
            {
                Name = "stage", Width = StageWidth, Height = Length.Fill, Layout = Layout.Column(), Touchable = false,
                Children = [film, new Node { Height = Length.Share(.185f) }], Opacity = 0, AppearsWhenPainted = true,
            },
            curtain, pelmet,
            stageEdge = new StageEdge(prizeIcon, amount) { Order = 30, AppearsWhenPainted = true },
            leaveButton = new RoundButton("cross-mark", AskToLeave, 100)
            {
                Name = "leave", Anchor = Place.TopRight, Offset = V(-26, 26), Order = 40,
            },
            .. When(GameConstants.crossPromoUrl != "", () => new RoundButton("shopping-bags",
                () => Util.OpenURL(GameConstants.crossPromoUrl), 100)
            {
                Name = "store", Anchor = Place.TopLeft, Offset = V(26, 26), Order = 40,
            }),
        ];
    }

    protected override void OnShow() => Start(PlayFilm());

    private Steps PlayFilm()
    {
        pelmet.Opacity = 0;
        stageEdge.Opacity = 0;
        leaveButton.Opacity = 0;
        curtain.Translation = V(0, -4000);  // out of sight until it is painted
        yield return null;
        while (curtain.IsPreparing) yield return null;
        AudioManager.Instance.PlaySound(AudioType.UI_SceneChange);
        leaveButton.FadeIn();  // in front of the falling curtain
        yield return curtain.Fall();
        filmArea.Opacity = 1;
        stageEdge.Opacity = 1;
        pelmet.Tween(.4f, t =>
        {
            pelmet.Opacity = 1;
            pelmet.Translation = V(0, -420 * (1 - t));
        }, Ease.OutBack);
        yield return stageEdge.SlideIn();
        while (filmArea.IsPreparing) yield return null;
        if (!hasLeft) yield return Start(PlayStory());
        yield return curtain.Close();
        filmArea.Remove();
        pelmet.Tween(.35f, t => pelmet.Translation = V(0, -420 * t), Ease.In);
        leaveButton.FadeOut();
        yield return curtain.Rise();
        OverlayOrder = ScreenLayers.FlyingItem - 1;  // the prize flies in front of the theatre
        onFinished(hasEarnedPrize);
        yield return stageEdge.SlideOut();
        Remove();
    }

    private Steps PlayStory()
    {
        Listen(film.Finished, () => hasEarnedPrize = true);
        film.PlayStory();
        curtain.Open();
        while (!hasEarnedPrize && !hasLeft && !film.HasFailed)
        {
            stageEdge.Progress = film.Progress;
            yield return null;
        }
        if (hasLeft) yield break;
        hasEarnedPrize = true;  // an error must not cost the prize
        stageEdge.Progress = 1;
        stageEdge.Cheer();
        AudioManager.Instance.PlaySound(AudioType.PurchaseCompletedFinish);
        yield return Wait.Seconds(.7f);
    }

    /// <summary>
    /// Handles the back key: asks whether to leave. If the question is already open, the player stays.
    /// </summary>
    internal void HandleBackKey()
    {
        if (leaveCard != null) leaveCard.Answered!(true);
        else AskToLeave();
    }

    /// <summary>Pauses the film and asks whether to leave. The question shows the prize that would be lost.</summary>
    private void AskToLeave()
    {
        if (hasLeft || hasEarnedPrize) return;
        film.IsStoryPaused = true;
        leaveButton.Active = false;
        leaveCard = Add(new LeaveCard(prizeIcon, amount) { Order = 50 });
        leaveCard.Answered = stays =>
        {
            leaveCard.FadeAway();
            leaveCard = null;
            hasLeft = !stays;
            film.IsStoryPaused = hasLeft;  // or its sounds would go on behind the closing curtain
            leaveButton.Active = stays;
        };
    }
}
