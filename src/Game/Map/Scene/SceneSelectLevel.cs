/*
 * Builds the map scene from the levels controller, the season weather and a HUD that can be
 * rebuilt while the scene is open. The constructor creates all of them, and BeforeAwake
 * initialises the controller and subscribes to language changes, each of which replaces the whole
 * HUD. Placement that depends on the scene's size is kept apart in PutInPlace, which runs after
 * each build and each arrangement. The later hooks raise the scene's signals, start the story
 * checks and music, and finally raise the fade-out.
 */
namespace Zimoweave;

/// <summary>The scene of the map: the player's island, with buttons that lead to everything else.</summary>
public sealed class SceneSelectLevel : SceneBase
{
    public static Signal OnAfterAwake => Events<SceneSelectLevel>.Get<Signal>();
    public static Signal OnAfterStart => Events<SceneSelectLevel>.Get<Signal>();

    public readonly LevelsController levelsController;
    /// <summary>
    /// Holds just the top-level elements, so that BuildHud can remove them and HudAreas can search
    /// them. The title is nested in the first one.
    /// </summary>
    private Node[] hud = [];
    /// <summary>
    /// BuildHud assigns this and the next two fields anew, so a reference kept elsewhere goes stale
    /// when the language changes.
    /// </summary>
    private ChapterTitle title = null!;
    private PlayCorner playCorner = null!;
    private BottomBar bottomBar = null!;

    public SceneSelectLevel()
    {
        levelsController = new LevelsController();
        Children = [levelsController, new SeasonWeather()];
        BuildHud();
    }

    /// <summary>Creates the buttons and counters. Called again when the language changes.</summary>
    private void BuildHud()
    {
        // On the first call the array is empty. Later, without this step, the old buttons would
        // stay beneath the new ones.
        foreach (var old in hud) old.Remove();
        // Created ahead of the row because the energy indicator needs a reference to the same
        // counter that the row shows.
        var coins = new CoinsUiIndicator();
        title = new ChapterTitle(isInTopBar: true);
        hud =
        [
            new Node
            {
                Width = Length.Fill, Height = 96, Anchor = Place.Top, Offset = new(0, 70), Padding = (30, 0),
                Layout = Layout.Row(18),
                Children =
                [
                    new MissionProgressUi(),
                    new Node { Width = Length.Fill, Children = [title] },
                    new EnergyUiIndicator { Coins = coins },
                    coins,
                ],
            },
            new SettingsButton { Anchor = Place.TopRight, Offset = new(-30, 190) },
            new InGameMessageButton { Anchor = Place.TopRight, Offset = new(-154, 190) },
            new SurveyIcon { Anchor = Place.TopRight, Offset = new(-154, 314) },
            new ProfileImageButtonUi { Anchor = Place.TopRight, Offset = new(-30, 314) },
            new EventRail(showsOffers: false) { Anchor = Place.TopRight, Offset = new(-30, 440) },
            new EventRail(showsOffers: true) { Anchor = Place.TopLeft, Offset = new(30, 440) },
            new TimeLimitedBoosterTimer { Anchor = Place.TopLeft, Offset = new(30, 190) },
            new StoryButton { Anchor = Place.TopLeft, Offset = new(30, 314) },
            playCorner = new PlayCorner(),
            bottomBar = new BottomBar(),
        ];
        foreach (var element in hud) Add(element);
        // The new elements need their places now, as the last arrangement placed only their
        // predecessors.
        PutInPlace();
    }

    /// <summary>
    /// The areas of all buttons and time labels, which speech bubbles must not cover. If a popup has moved the buttons
    /// away, their usual places count.
    /// </summary>
    public IEnumerable<Rect> HudAreas =>
        from element in hud
        from node in element.All<Node>().Prepend(element)
        where node is ZimoButton or EventButtonTag && node.IsVisible
        let bounds = node.Bounds
        select Rect.Create(bounds.Left, bounds.Top - element.Translation.Y, bounds.Width, bounds.Height);

    protected override void OnArranged() => PutInPlace();

    private void PutInPlace()
    {
        // In a row layout the bar goes to the left corner, at (30, -44), and the title shows;
        // otherwise the bar is centred at (0, -44) and the title is inactive.
        bool isRow = MapLayout.For(ActualSize) == MapLayout.Row;
        playCorner.PutInPlace(ActualSize);
        title.Active = isRow;
        bottomBar.Anchor = isRow ? Place.BottomLeft : Place.Bottom;
        bottomBar.Offset = new(isRow ? 30 : 0, -44);
    }

    protected override void BeforeAwake()
    {
        levelsController.Init();
        Listen(LanguageController.Instance.Changed, _ => BuildHud());
    }

    protected override void AfterAwake()
    {
        OnAfterAwake.Raise();
        Game.LoadNextLevelModel();
    }

    protected override void BeforeStart() => Game.EnterMap();

    protected override void AfterStart()
    {
        OnAfterStart.Raise();
        LevelsController.CheckIntroComic();
        // May queue a comic as a map interaction, and does so before the map's state advances
        // below.
        ChapterStoryComic.CheckForStory();
        AudioManager.Instance.PlayMusic(AudioType.MUSIC_Map, fadeTime: 1);
        SupportDeskManager.Instance.RequestUnreadCount();
        Game.GoNextSelectLevelState();
        Player.FunnelsSave.AddMapFunnel(FunnelOnboardingStep.map_first_enter);
        Game.SnapshotReset();
        ZimoSceneManager.Instance.ActionFadeOut.Raise();
    }
}
