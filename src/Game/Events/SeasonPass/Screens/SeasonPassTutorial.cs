namespace Zimoweave;

/// <summary>Marks its parent node, so that the season's tutorial can find it.</summary>
public sealed class SeasonPassTutorialPoint : Node
{
    /// <summary>One of the numbers in <see cref="SeasonPassTutorial"/>, such as its Ladder.</summary>
    public int step { get; }
    /// <summary>The marked node.</summary>
    public Node rt => Parent!;

    public SeasonPassTutorialPoint(int step)
    {
        this.step = step;
        IgnoresLayout = true;
        Touchable = false;
    }
}

/// <summary>
/// The tutorial of the season. With each tap, Zimo explains the next thing, and he also brings the first points. It
/// ends with the offer of the pass, if the player doesn't have it yet.
/// </summary>
public sealed class SeasonPassTutorial : ScreenTutorial
{
    /// <summary>The things that are explained. Other is the heading or button of the pass.</summary>
    public const int Ladder = 1, Points = 2, Quests = 3, Picture = 4, Other = 5, StoryTab = 6, PrizesTab = 7;

    /// <summary>For a wide window: the offset from the middle of a low thing's lower edge to Zimo's feet.</summary>
    private static readonly Vector2 offsetBelowThing = new(520, 640);
    /// <summary>
    /// Zimo's distance from the edge of a high thing, and the height from which a thing counts as high.
    /// </summary>
    private const float ZimoDistance = 480, MinHeightOfHighThing = 500;
    /// <summary>Where Zimo's mouth is, as fractions of his size.</summary>
    private static readonly Vector2 zimoMouth = new(.4f, .1f);

    private readonly SeasonPassPopup popup;
    private readonly TutorialStepsHandler steps;
    private readonly Node emptyTarget = new() { Size = 0 };
    private readonly Zimo zimo = new(400, ZimoPose.Point)
    {
        Anchor = Place.BottomRight, Pivot = Zimo.Feet, Origin = Zimo.Feet, Offset = new(-200, -30), Touchable = false,
        Active = false,
    };

    private static SeasonPassController Pass => EventsManager.Get<SeasonPassController>();

    /// <summary>
    /// True if the tutorial is still to be shown. Players with points already know where they come from, so they never
    /// see it.
    /// </summary>
    public static bool IsDue()
    {
        if (Pass.Points > 0) Player.Tutorials.Complete(TutorialType.SeasonPass);
        return !Player.IsTutorialCompleted(TutorialType.SeasonPass);
    }

    public SeasonPassTutorial(SeasonPassPopup popup) : this(popup, new()) { }

    private SeasonPassTutorial(SeasonPassPopup popup, TutorialStepsHandler steps) : base(steps.NextStep)
    {
        this.popup = popup;
        this.steps = steps;
        BlocksTouches = true;
        Children = [emptyTarget, zimo];
        AddExplanation(Ladder, "season_pass_tutorial_01");
        AddExplanation(Points, "season_pass_tutorial_02", pointsAt: true);
        if (Player.DailyQuests.IsLessonDue) AddExplanation(Quests, "season_pass_tutorial_03", pointsAt: true);
        else if (Player.DailyQuests.HasAnyContent) steps.AddStep((ExplainQuests, () => { }));
        AddExplanation(Points, "season_pass_tutorial_04");
        steps.AddStep((() => Start(BringFirstPoints()), () => { }));
        if (Pass.HasStoryContent)
        {
            AddExplanation(StoryTab, "season_pass_tutorial_05", pointsAt: true);
            AddExplanation(Picture, "season_pass_tutorial_06", SeasonPassPopupState.Story);
            AddExplanation(PrizesTab, "season_pass_tutorial_08", SeasonPassPopupState.Story, pointsAt: true);
        }
        AddExplanation(Other, "season_pass_tutorial_07", pointsAt: true);
        steps.AddStep((Offer, Finish));
    }

    protected override void OnEnter() => steps.NextStep();

    /// <summary>
    /// Catches all touches while Zimo says nothing. Without this, a tap that speeds up the first points could press a
    /// button below, and so leave the tutorial.
    /// </summary>
    protected override bool Covers(Vector2 p) => !IsSpeaking;

    private void AddExplanation(int point, string textKey, SeasonPassPopupState page = SeasonPassPopupState.SeasonPass,
        bool pointsAt = false) => steps.AddStep((() => Explain(point, textKey, page, pointsAt), HideMessage));

    private void Explain(int point, string textKey, SeasonPassPopupState page, bool pointsAt)
    {
        popup.SetPopupScreenState(page, isManual: true);
        if (!zimo.Active) zimo.FadeIn();
        zimo.Active = true;
        HighlightThing(point, pointsAt);  // at once, even if the text has to wait until another popup has gone
        var oldTranslation = zimo.Translation;
        Say(() => PlaceZimoBeside(HighlightThing(point, pointsAt)), Text.LiveOps(textKey, Pass.CurrencyVariable),
            asksForTap: !pointsAt);
        if (zimo.Translation != oldTranslation) zimo.Tween(.3f, t => zimo.Scale = .6f + .4f * t, Ease.OutBack);
    }

    /// <summary>
    /// Puts the light on the explained thing and returns it. It is searched for each time, because the page may have
    /// been rebuilt while another popup was open.
    /// </summary>
    private Node HighlightThing(int point, bool pointsAt)
    {
        var thing = popup.All<SeasonPassTutorialPoint>().First(candidate => candidate.step == point).rt;
        Light((emptyTarget, 0), (thing, 44));  // only the first node can be touched, so not the thing
        if (pointsAt) PointAt(thing);
        return thing;
    }

    /// <summary>
    /// Places Zimo beside the thing that he explains. In a wide window he leaves his corner, and stands below a low
    /// thing or beside a high one.
    /// </summary>
    /// <returns>The position of Zimo's mouth.</returns>
    private Vector2 PlaceZimoBeside(Node thing)
    {
        zimo.Translation = default;
        var corner = zimo.ToScreen(zimo.ActualSize * Zimo.Feet);
        var bounds = thing.Bounds;
        bool isHigh = bounds.Height >= MinHeightOfHighThing;
        var position = isHigh ? new(bounds.Right + ZimoDistance, corner.Y)
            : new Vector2(bounds.MidX, bounds.Bottom) + offsetBelowThing;
        if (App.Current.IsWide()) zimo.Translation = Vector2.Min(corner, position) - corner;
        // This is correct even while he still grows, because it doesn't depend on his scale.
        return corner + zimo.Translation + zimo.ActualSize * (zimoMouth - Zimo.Feet);
    }

    /// <summary>
    /// Opens the quests, where Zimo explains what they are good for. When they are closed, the tutorial goes on.
    /// </summary>
    private void ExplainQuests()
    {
        zimo.Active = false;  // the dark stays until Zimo speaks here again
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests, onHideCallback: steps.NextStep,
            showOverCurrentPopup: true, popupInfo: SeasonPassPopup.questsPopupInfo);
        var quests = PopupManager.Instance.RetrievePopupBaseByType(PopupType.ShowQuests) as ShowQuestsPopup;
        quests?.ExplainQuests(Text.LiveOps("season_pass_tutorial_03", Pass.CurrencyVariable));
    }

    /// <summary>Gives the player enough points for the first tier, which opens at once.</summary>
    private Steps BringFirstPoints()
    {
        HideZimo();
        int points = Pass.EventData!.RewardTierPointsNeeded[0];
        Pass.GiveDirectCurrency(points, "tutorial", "reward_season_pass_tutorial");
        Pass.SendProgressAnalytics(points);
        yield return popup.ShowUpdate();
        steps.NextStep();
    }

    private void HideZimo()
    {
        Light();
        zimo.Active = false;
    }

    private void Offer()
    {
        HideZimo();
        if (Pass.PlayerData.SeasonPassPurchased) steps.NextStep();
        else PopupManager.Instance.ShowPopupNow(PopupType.SeasonPassPurchase, onHideCallback: steps.NextStep);
    }

    private void Finish()
    {
        Player.Tutorials.Complete(TutorialType.SeasonPass);
        popup.AllowClosing();
        Remove();
    }
}
