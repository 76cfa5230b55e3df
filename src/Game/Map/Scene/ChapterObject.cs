namespace Zimoweave;

/// <summary>
/// What the player has made of an island: its places, the stones of the way, and Zimo on the next one.
/// </summary>
public sealed class ChapterObject : Node
{
    /// <summary>What the map shows of the player's progress has changed.</summary>
    public static Signal refreshExternalUi => Events<ChapterObject>.Get<Signal>();

    private readonly Island island;

    public readonly ChapterState myState;
    public readonly ChapterModel config;
    public IReadOnlyList<MissionObject> missions { get; private set; } = [];
    /// <summary>As the player knows them: the bar above the map counts from there.</summary>
    internal int[] SeenScores { get; private set; } = [];
    /// <summary>None on an island that is finished.</summary>
    public AvatarHelper? avatar { get; private set; }

    private Routine? arrival;

    public int ChapterNumber => config.number;
    /// <summary>The player sees what the last level has brought, or where they have landed.</summary>
    public bool IsArriving => arrival is { Ended: false };

    private static bool IsOnboarding => Player.Levels.currentLevel < ConfigVariables.OnboardingMissionsUnlock;

    public ChapterObject(Island island, ChapterState state)
    {
        (this.island, myState, Anchor) = (island, state, Place.TopLeft);
        config = Player.ChapterModelCache[state.number];
    }

    /// <summary>The first chapter's way begins with the first levels of all, which belong to no mission.</summary>
    private static int LevelsBefore(ChapterState chapter) =>
        chapter.number == Player.ChapterModelCache.Keys.First() ? ConfigVariables.OnboardingMissionsUnlock : 0;

    public static int StonesOf(ChapterState chapter) => LevelsBefore(chapter) + chapter.missions.Sum(m => m.maxScore);

    private static int Done(ChapterState chapter) => Math.Min(LevelsBefore(chapter), Player.Levels.currentLevel)
        + chapter.missions.Sum(m => Math.Min(m.score, m.maxScore));

    internal static MapMemory.Visit Look(ChapterState chapter) =>
        new(chapter.number, Done(chapter), [.. chapter.missions.Select(m => m.score)]);

    protected override void OnEnter()
    {
        var before = MapMemory.LastVisit;
        var now = MapMemory.LastVisit = Look(myState);
        bool comesHome = before?.Chapter == now.Chapter && before.Done < now.Done;
        var shown = comesHome ? before! : now;
        SeenScores = [.. shown.Scores];

        missions = [.. island.Spots.Zip(myState.missions, MakeMission)];
        foreach (var mission in missions) mission.Setup(IsOnboarding, shown.Scores[mission.missionNumber]);
        island.Stones.Done = shown.Done;
        if (myState.completed) return;
        avatar = island.Find<AvatarHelper>() ?? new AvatarHelper();
        island.Stand(avatar, shown.Done);
        avatar.Active = !(IsOnboarding && ConfigVariables.OnboardingNewChapters);       // first comes how it all began
        Listen(GameManager.PlayerMapStateEntered, () => Start(Speak()));
        if (comesHome) arrival = Start(ComeHome(before!, now));
    }

    private MissionObject MakeMission(Spot spot, MissionState state) => spot.Add(new MissionObject(this, spot, state));

    /// <summary>
    /// A gift or a page may lie over the map: Zimo waits until it has gone. Who goes on to the next level hears it later.
    /// </summary>
    private Steps Speak()
    {
        yield return Wait.Until(() => GameManager.IsMapAtRest && !PopupManager.IsAnyLeaving);
        IntroduceMissions();
        Greet();
    }

    /// <summary>
    /// After the first levels of all there is something to find pictures for. Who played on at once hasn't heard it:
    /// when the first piece has come, Zimo says how many are left.
    /// </summary>
    private void IntroduceMissions()
    {
        int since = Player.Levels.currentLevel - ConfigVariables.OnboardingMissionsUnlock;
        if (since == 0) GetChapterObjectCurrentMission()?.Introduce();
        if (since == 1) GetChapterObjectCurrentMission()?.TellWhatIsMissing();
    }

    /// <summary>Zimo has a word for the season.</summary>
    private void Greet()
    {
        if (Player.Levels.currentLevel > ConfigVariables.OnboardingMissionsUnlock + 1
            && SeasonGreeting.Next() is { } words) GetChapterObjectCurrentMission()?.Say(words, 5);
    }

    /// <summary>What was won since the last visit happens before the player's eyes. A tap hurries it.</summary>
    private Steps ComeHome(MapMemory.Visit before, MapMemory.Visit now)
    {
        yield return Wait.Until(() => !ZimoSceneManager.Instance.SceneChangeInProgress);
        using var haste = new Haste(this);
        yield return Wait.Seconds(.1f);
        island.Stones.Done = now.Done;
        var step = island.Walk(avatar!, before.Done, Math.Min(now.Done, island.Levels - 1));
        var grown = missions.Where(m => m.Status == CurrentMissionStatus.Unlocked
            && m.myState.score > before.Scores[m.missionNumber]).ToArray();
        foreach (var mission in grown)
        {
            yield return island.Bring(now.Done - 1, island.Spots[mission.missionNumber]);
            mission.Grow();
        }
        yield return step;
        if (grown.Length > 0) yield return Wait.Seconds(.6f);           // a look at what has grown
    }

    /// <summary>Zimo has sailed here.</summary>
    public void Land() => arrival = Start(LookAround());

    private Steps LookAround()
    {
        using var haste = new Haste(this);
        yield return Wait.Seconds(1.3f);
    }

    /// <summary>Zimo watches a place come alive, from beside it.</summary>
    public void Watch(Spot place)
    {
        if (avatar == null) return;
        island.StandBeside(avatar, place);
        avatar.ShowAvatar();
    }

    /// <summary>Zimo goes to the next place.</summary>
    public void ShowNextMission()
    {
        if (!Ended && avatar != null && !myState.completed) Start(GoOn(avatar));    // else one sees another island
    }

    private Steps GoOn(AvatarHelper zimo)
    {
        yield return zimo.HideAvatar();
        island.Stand(zimo, Done(myState));
        zimo.ShowAvatar();
    }

    public MissionObject? GetChapterObjectCurrentMission() =>
        missions.ElementAtOrDefault(Player.Chapters.GetCurrentMissionNumber());
    public MissionModel GetMissionConfig(int mission) => config.missions[mission];

    public void ForceRefreshChapter()
    {
        Player.Chapters.ResolveChapterProgress();
        Player.Chapters.Save();
        Player.Chapters.SaveOnline();
    }
}

/// <summary>How the map looked when the player last saw it.</summary>
public sealed class MapMemory
{
    public sealed record Visit(int Chapter, int Done, int[] Scores);

    private Visit? last;

    public static Visit? LastVisit { get => App.One<MapMemory>().last; set => App.One<MapMemory>().last = value; }
}
