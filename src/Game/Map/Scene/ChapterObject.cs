namespace Zimoweave;

/// <summary>
/// Shows the player's progress on an island: the places of the missions, the stones of the path, and Zimo on the next
/// stone.
/// </summary>
public sealed class ChapterObject : Node
{
    /// <summary>Raised when the progress that the map shows has changed.</summary>
    public static Signal refreshExternalUi => Events<ChapterObject>.Get<Signal>();

    private readonly Island island;
    private Routine? arrival;

    public readonly ChapterState myState;
    public readonly ChapterModel config;
    public IReadOnlyList<MissionObject> missions { get; private set; } = [];
    /// <summary>
    /// The scores of the missions as the player last saw them. The bar above the map counts up from there.
    /// </summary>
    internal int[] SeenScores { get; private set; } = [];
    /// <summary>Zimo; null on an island that is finished.</summary>
    public AvatarHelper? avatar { get; private set; }

    public int ChapterNumber => config.number;
    /// <summary>
    /// True while the map shows what the last level has brought, or lets the player look round on a new island.
    /// </summary>
    public bool IsArriving => arrival.IsRunning;

    private static bool IsOnboarding => Player.Levels.currentLevel < ConfigVariables.OnboardingMissionsUnlock;

    public ChapterObject(Island island, ChapterState state)
    {
        this.island = island;
        myState = state;
        Anchor = Place.TopLeft;
        config = Player.ChapterModelCache[state.number];
    }

    /// <summary>
    /// Returns how many stones come before those of the missions. Only the first chapter has such stones, for the very
    /// first levels, which belong to no mission.
    /// </summary>
    private static int CountIntroStones(ChapterState chapter) =>
        chapter.number == Player.ChapterModelCache.Keys.First() ? ConfigVariables.OnboardingMissionsUnlock : 0;

    public static int CountStones(ChapterState chapter) =>
        CountIntroStones(chapter) + chapter.missions.Sum(m => m.maxScore);

    private static int CountDoneStones(ChapterState chapter) =>
        Math.Min(CountIntroStones(chapter), Player.Levels.currentLevel)
        + chapter.missions.Sum(m => Math.Min(m.score, m.maxScore));

    internal static MapMemory.Visit CreateVisit(ChapterState chapter) =>
        new(chapter.number, CountDoneStones(chapter), [.. chapter.missions.Select(m => m.score)]);

    protected override void OnEnter()
    {
        var lastVisit = MapMemory.LastVisit;
        var visit = CreateVisit(myState);
        MapMemory.LastVisit = visit;
        bool hasProgress = lastVisit?.Chapter == visit.Chapter && lastVisit.DoneStones < visit.DoneStones;
        var shownVisit = hasProgress ? lastVisit! : visit;
        SeenScores = [.. shownVisit.Scores];

        missions = [.. island.Spots.Zip(myState.missions, MakeMission)];
        foreach (var mission in missions) mission.Setup(IsOnboarding, shownVisit.Scores[mission.missionNumber]);
        island.Stones.DoneCount = shownVisit.DoneStones;
        if (myState.completed) return;
        // Zimo is on the island already after a voyage.
        avatar = island.Find<AvatarHelper>() ?? new AvatarHelper();
        island.PutOnStone(avatar, shownVisit.DoneStones);
        // in the new first chapters, Zimo appears only after the beginning of the story
        avatar.Active = !(IsOnboarding && ConfigVariables.OnboardingNewChapters);
        Listen(GameManager.PlayerMapStateEntered, () => Start(Speak()));
        if (hasProgress) arrival = Start(ShowProgress(lastVisit!, visit));
    }

    private MissionObject MakeMission(MissionSpot spot, MissionState state) =>
        spot.Add(new MissionObject(this, spot, state));

    /// <summary>
    /// Lets Zimo speak when the map is at rest, because a gift or a page of the story may cover it until then. A player
    /// who starts the next level at once hears Zimo later.
    /// </summary>
    private Steps Speak()
    {
        yield return Wait.Until(() => GameManager.IsMapAtRest && !PopupManager.IsAnyLeaving);
        IntroduceMissions();
        Greet();
    }

    /// <summary>
    /// Explains the missions after the very first levels. A player who went on at once has missed that; after one more
    /// level, Zimo says how many pictures are still missing.
    /// </summary>
    private void IntroduceMissions()
    {
        int levelsSince = Player.Levels.currentLevel - ConfigVariables.OnboardingMissionsUnlock;
        if (levelsSince == 0) GetChapterObjectCurrentMission()?.Introduce();
        if (levelsSince == 1) GetChapterObjectCurrentMission()?.TellWhatIsMissing();
    }

    /// <summary>Lets Zimo say something about the season.</summary>
    private void Greet()
    {
        if (Player.Levels.currentLevel <= ConfigVariables.OnboardingMissionsUnlock + 1) return;
        string? greeting = SeasonGreeting.Next();
        if (greeting != null) GetChapterObjectCurrentMission()?.Say(greeting, 5);
    }

    /// <summary>Shows what the player has won since the last visit. A tap speeds this up.</summary>
    private Steps ShowProgress(MapMemory.Visit lastVisit, MapMemory.Visit visit)
    {
        yield return Wait.Until(() => !App.Current.IsCovered);
        using var fast = new FastForward(this);  // a click while the map is being uncovered counts, too
        yield return Wait.Until(() => !ZimoSceneManager.Instance.SceneChangeInProgress);
        yield return Wait.Seconds(.1f);
        island.Stones.DoneCount = visit.DoneStones;
        var walk = island.Walk(avatar!, lastVisit.DoneStones, Math.Min(visit.DoneStones, island.Levels - 1));
        var grownMissions = missions.Where(m => m.Status == CurrentMissionStatus.Unlocked
            && m.myState.score > lastVisit.Scores[m.missionNumber]).ToArray();
        foreach (var mission in grownMissions)
        {
            yield return island.FlyCell(visit.DoneStones - 1, island.Spots[mission.missionNumber]);
            yield return mission.Grow();
        }
        yield return walk;
        if (grownMissions.Length > 0) yield return Wait.Seconds(.3f);  // time to look at what has grown
    }

    /// <summary>Gives the player a moment to look round when Zimo has sailed here.</summary>
    public void PauseAfterSailing() => arrival = Start(LookAround());

    private Steps LookAround()
    {
        using var fast = new FastForward(this);
        yield return Wait.Seconds(1.3f);
    }

    /// <summary>Puts Zimo beside a place, to watch it come alive.</summary>
    public void PutZimoBeside(MissionSpot place)
    {
        if (avatar == null) return;
        island.PutBeside(avatar, place);
        avatar.ShowAvatar();
    }

    /// <summary>Lets Zimo go on to the next place.</summary>
    public void ShowNextMission()
    {
        // the map may show another island by now
        if (!Ended && avatar != null && !myState.completed) Start(MoveZimoOn(avatar));
    }

    private Steps MoveZimoOn(AvatarHelper zimo)
    {
        yield return zimo.HideAvatar();
        island.PutOnStone(zimo, CountDoneStones(myState));
        zimo.ShowAvatar();
    }

    public MissionObject? GetChapterObjectCurrentMission() =>
        missions.ElementAtOrDefault(Player.Chapters.GetCurrentMissionNumber());
    public MissionModel GetMissionConfig(int mission) => config.missions[mission];

    /// <summary>Moves the player's progress on after a mission was solved, and saves it.</summary>
    public void ForceRefreshChapter()
    {
        Player.Chapters.ResolveChapterProgress();
        Player.Chapters.Save();
        Player.Chapters.SaveOnline();
    }
}
