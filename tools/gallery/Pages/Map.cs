/*
 * Pictures the map and the popups above it at chosen levels. PlayMap puts the player at a level,
 * loads LevelSelect, runs for 1.5 and then does the extra steps; PlayOverMap opens one popup over
 * the map at level 24; PlayStyle and PlayStory first prepare cosmetics or comics. What the map
 * should show from the start is set before the scene loads, and what should change on it is done
 * in the extra steps. The rewards in gifts are shared, and pictures choose them by position.
 */
namespace Zimoweave.Gallery;

public sealed class Map : Page
{
    public Map()
    {
        PlayMap("map first", 1);
        PlayMap("map", 24);
        PlayMap("map hard level", LevelFeatures.Hard);
        PlayMap("map one heart", LevelFeatures.Bomb);
        PlayOverMap("rewards island", PopupType.Reward,
            new List<Reward> { gifts[0], gifts[3], new(Consumable.CosmeticTile, 0, "Home/v1"),
                new(Consumable.CosmeticBackground, 0, "Evening") }, 4);
        PlayMap("map home", 24, host =>
        {
            // The map has already been shown for level 24. The level is recorded and the scene
            // loaded again, so the picture shows a return to the map, .45 after loading.
            Player.AddOrUpdateLevelInfo(24,
                Player.Chapters.GetCurrentMissionNumber());
            ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
            host.Run(.45f);
        });
        PlayMap("map double coins", 61, host =>
        {
            Player.AdsSave.Init();
            Player.AdsSave.CoinMultiplierAdData.StartMultiplier();
            // The map is already on screen when the multiplier starts, so the event is raised to
            // make it refresh.
            ChapterObject.refreshExternalUi.Raise();
            host.Run(1);
        });
        PlayMap("map end", 407, host =>
        {
            // Closes whatever has opened over the map at this level. The next picture stays at the
            // same level and leaves it open.
            PopupManager.Instance.Start(PopupManager.Instance.CloseAllPopups(null));
            host.Run(1.5f);
        });
        PlayMap("raffle begins", 407, host => host.Run(2.4f));
        PlayMap("raffle", 407, host =>
        {
            // The state is refreshed before the popup opens, so that LevelPlay is built from the
            // raffle's current state.
            ChampionsLotteryController.Instance.RefreshState();
            PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
            host.Run(1.5f);
        });
        PlayMap("raffle with all that helps", 407, host =>
        {
            // Two boosters with a time limit and the reduced energy cost are given before the
            // popup opens, so that it can show them together.
            foreach (var booster in (Consumable[])[Consumable.BoosterShovel, Consumable.BoosterPaint])
                Player.Currencies.GiveBoosterEffect(new(BoosterEffectType.TimeLimitedBooster, booster,
                    new TimeLimitedBoosterEffect { count = 1, duration = 15 }), "gallery", "", 0, "gallery");
            Player.Currencies.SetEnergyReduceExpiration(18);
            ChampionsLotteryController.Instance.RefreshState();
            PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
            host.Run(1.5f);
        });
        PlayMap("map speaks", 24, host =>
        {
            // Index 4 is the chapter's fifth mission. The tap goes to its parent node, not to the
            // mission itself.
            host.Tap(LevelsController.Instance!.currentChapter!.missions[4].Parent!);
            host.Run(.6f);
        });
        PlayMap("map ready", 27, isMissionReady: true);
        PlayMap("map shows looks", 30, host =>
        {
            // The avatar tutorial is first made unfinished again. The map has already loaded, so
            // the interaction is queued and the queue run by explicit calls.
            Player.Tutorials.RemoveFinishedTutorialType(TutorialType.Avatar);
            Game.AddMapInteraction(new InteractionAvatarTutorial());
            Game.RunMapInteractionQueue();
            host.Run(2);
        });
        PlayMap("map shows looks in the profile", 30, host =>
        {
            Player.Tutorials.RemoveFinishedTutorialType(TutorialType.Avatar);
            Game.AddMapInteraction(new InteractionAvatarTutorial());
            Game.RunMapInteractionQueue();
            host.Run(2);
            host.Tap(host.App.Root.Find<ProfileImageButtonUi>()!);
            host.Run(3);
        });
        // The list has 12 entries, so the last of these pictures shows them all.
        foreach (int count in (int[])[1, 2, 5, 12])
            PlayOverMap($"rewards {count}", PopupType.Reward, gifts.Take(count).ToList(), 4);
        PlayOverMap("rewards look", PopupType.Reward,
            new List<Reward> { new(Consumable.CosmeticBackground, 1, "Snow") }, 4);
        PlayOverMap("rewards leap", PopupType.Reward, gifts.Take(5).ToList(), 1.35f);
        // One parameter object serves all four pictures. Their names count in hundredths, so 4
        // becomes "parcel 400".
        var parcel = new RewardParam(gifts.Take(2)) { title = "parcel", box = BoxesRank.Paper, dropsIn = true };
        foreach (float seconds in new[] { .72f, 1.1f, 1.7f, 4 })
            PlayOverMap($"parcel {seconds * 100}", PopupType.Reward, parcel, seconds);
        PlayOverMap("rewards fly", PopupType.Reward, gifts.Take(3).ToList(), 4, host =>
        {
            // The popup has been open for 4 when its button is tapped, and .42 later the rewards
            // are caught on their way.
            host.Tap(host.App.Root.Find<Button>("continue")!);
            host.Run(.42f);
        });
        PlayOverMap("chapters", PopupType.Chapters);
        PlayMap("chapters far", 200, host => Open(host, PopupType.Chapters, 1.5f));
        PlayMap("chapters at the end", 400, host => Open(host, PopupType.Chapters, 1.5f));
        PlayMap("chapters at new year", 70, host => Open(host, PopupType.Chapters, 1.5f),
            season: ActiveSeasonality.NewYear);
        PlayOverMap("like us", PopupType.SocialLike);
        PlayMap("map explains", 7);
        PlayMap("more energy", 24, host =>
        {
            Player.Currencies.Decrease(Consumable.Energy, 5, "", "");
            PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
            host.Run(1.5f);
        });
        PlayMap("energy suffices again", 24, host =>
        {
            Player.Currencies.Decrease(Consumable.Energy, 86, "", "");
            Open(host, PopupType.NoEnergy, 1.5f);
            // The time is read once, before the clock is replaced; reading it inside the lambda
            // would make the clock call itself without end. From here on the clock stands still,
            // three minutes later.
            var later = host.App.Clock().AddMinutes(3);
            host.App.Clock = () => later;
            host.Run(1.5f);
        });
        foreach (float seconds in (float[])[1.5f, 3, 5, 7.5f])
            PlayMap($"map sails {seconds}", 32, host =>
            {
                // The chapter is finished before the trip to the next one starts. The trip is a
                // routine that has to be started on the controller, and the four times show stages
                // of the same trip.
                FinishChapter();
                LevelsController.Instance!.Start(LevelsController.Instance.SailToNextChapter());
                host.Run(seconds);
            }, isMissionReady: true);
        PlayMap("chapters new", 32, host =>
        {
            FinishChapter();
            PopupManager.Instance.ShowPopupNow(PopupType.Chapters, new ChaptersParam(true));
            host.Run(2.2f);
        }, isMissionReady: true);
        PlayMap("free boosters", 24, host =>
        {
            // Entry 4 is the booster with a time limit. It is given before the popup opens, so
            // that there is an effect to show.
            Player.Currencies.Increase([gifts[4]], "", "");
            PopupManager.Instance.ShowPopupNow(PopupType.LimitedTimeBoosterEffect);
            host.Run(1.5f);
        });
        PlayMap("map free boosters", 24, host =>
        {
            Player.Currencies.Increase([gifts[4]], "", "");
            PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
            host.Run(1.5f);
        });
        foreach (var state in Enum.GetValues<CosmeticPopupState>()) PlayStyle($"style {state}", state);
        PlayMap("style to come", 24, host =>
        {
            Player.CosmeticsSave.Init();
            // The event is started first. Its popups get 3 to open and are then closed, so that
            // they do not cover the cosmetics popup, where the last visible item is tapped.
            TestRuns.Start<Jigsaw>();
            host.Run(3);
            PopupManager.Instance.CloseAllPopups();
            host.Run(2);
            PopupManager.Instance.ShowPopupNow(PopupType.Cosmetics, CosmeticPopupState.Themes);
            host.Run(1.5f);
            host.Tap(host.App.Root.Find<CosmeticsPopup>()!.All<CosmeticItem>().Last(item => item.IsVisible));
            host.Run(.5f);
        });
        PlayMap("map christmas", 40, _ => { }, season: ActiveSeasonality.Christmas);
        PlayMap("rewards christmas", 40, host =>
        {
            PopupManager.Instance.ShowPopupNow(PopupType.Reward, gifts.Take(3).ToList());
            host.Run(1.3f);
        }, season: ActiveSeasonality.Christmas);
        PlayStory("story book", PopupType.Chapters, new ChaptersParam(false, comicUnlockType.single));
        PlayStory("story page", PopupType.Comic, null);
        PlayStory("story still closed", PopupType.Comic, null, level: 2);
        PlayStory("story behind a button", PopupType.Comic, null, nextSteps: host =>
        {
            PopupManager.Instance.CloseAllPopups();
            host.Run(2);
        });
        // The time counts from the tap on the play button, so level 27 is seen at two stages, 3.2
        // and 4.4 after it.
        foreach (var (name, level, seconds) in new[] { ("map wakes", 27, 3.2f), ("map alive", 27, 4.4f),
            ("map wakes arch", 12, 3.2f), ("map wakes landmark", 32, 3.6f) })
            PlayMap(name, level, host =>
            {
                host.Tap(host.App.Root.Find<PlayLevelButtonUi>()!);
                host.Run(seconds);
            }, isMissionReady: true);
        PlayOverMap("fresh start", PopupType.ResetProgressReward, 1000);
        Show("boxes", () => new Node
        {
            Size = Length.Fill,
            Children =
            [
                new Backdrop(),
                new Node { Layout = Layout.Grid(3, 40), Children = [.. Enum.GetValues<BoxesRank>().Select(MakeBox)] },
            ],
        });
        PlayOverMap("map mission done", PopupType.MissionCompleted, new MissionCompletedParam(1, 4));
        PlayMap("map mission end", 407, host =>
        {
            // The mission is marked as solved before its popup opens; the tap on the button then
            // leads to what follows it.
            Player.Chapters.GetCurrentMission()!.solved = true;
            PopupManager.Instance.ShowPopupNow(PopupType.MissionCompleted, new MissionCompletedParam(16, 4));
            host.Run(2);
            host.Tap(host.App.Root.Find<MissionCompletedPopup>()!.Find<BigButton>("continue")!);
            host.Run(1);
        }, isMissionReady: true);
        PlayOverMap("map mission pond", PopupType.MissionCompleted, new MissionCompletedParam(1, 2));
    }

    /// <summary>
    /// The order matters: pictures take the first 1, 2, 3, 5 or 12 entries, or pick 0, 3 and 4 by
    /// index, so a gift inserted in the middle changes them. One added at the end shows up once the
    /// count 12 is raised too. Static fields are set before the constructor runs, although it
    /// stands above them.
    /// </summary>
    private static readonly Reward[] gifts =
    [
        new(Consumable.Coin, 300), new(Consumable.BoosterShovel, 2), new(Consumable.Energy, 40),
        new(Consumable.FreeExtraLives, 1),
        new(Consumable.TimeLimitedBooster, 1,
            """{"EffectType": 1, "BoosterId": 22, "Parameters": "{\"count\": 1, \"duration\": 15}"}"""),
        new(Consumable.BoosterRocket, 1), new(Consumable.BoosterPaint, 3), new(Consumable.Avatar, 9),
        new(Consumable.Ticket, 5),
        new(Consumable.jigsaw_pack_epic, 1), new(Consumable.Jello, 10), new(Consumable.SeasonPassPoints, 120),
    ];

    private void PlayStyle(string name, CosmeticPopupState state) => Play(name, host =>
    {
        var cosmetics = Player.CosmeticsSave;
        // Init comes before the additions, so they are made to a prepared save. The themes and
        // tiles chosen further down are among those added here, so what the player wears is also
        // owned. The Themes state wears Evening with Home/v1, the others ZuzaZovav with Night/v1.
        cosmetics.Init();
        foreach (string id in (string[])["Evening", "Beach", "Snow", "ZuzaZovav"])
            cosmetics.AddCosmetic(Consumable.CosmeticBackground, new(Consumable.CosmeticBackground, id), 0, "", "");
        foreach (string id in (string[])["Garden/v1", "Home/v1", "Night/v1", "Sea/v1", "ZuzaZovav/v1"])
            cosmetics.AddCosmetic(Consumable.CosmeticTile, new(Consumable.CosmeticTile, id), 0, "", "");
        cosmetics.AddAvatars([AvatarConfig.All[^1]], 0, "", "");
        (cosmetics.cosmeticTheme, cosmetics.cosmeticTile) = state == CosmeticPopupState.Themes
            ? ("Evening", "Home/v1") : ("ZuzaZovav", "Night/v1");
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        PopupManager.Instance.ShowPopupNow(PopupType.Cosmetics, state);
        host.Run(1.5f);
    });

    private void PlayStory(string name, PopupType type, object? param, int? level = null,
        Action<HeadlessHost>? nextSteps = null) => Play(name, host =>
    {
        ConfigVariables.OnboardingNewChapters = true;
        Player.ComicSave.introSeen = true;
        // A given level wins; otherwise a comic is shown at level 5 and any other popup at 11.
        Player.SetLevelAndChapter(level ?? (type == PopupType.Comic ? 5 : 11), false);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(1);
        PopupManager.Instance.ShowPopupNow(type, param);
        host.Run(4);
        nextSteps?.Invoke(host);
    });

    private static RewardBoxSkin MakeBox(BoxesRank rank)
    {
        var box = new RewardBoxSkin(260);
        box.SetupBoxSkin(rank);
        return box;
    }

    private static void FinishChapter()
    {
        var chapters = Player.Chapters;
        // The mission is marked first, so that ResolveChapterProgress finds it solved. A current
        // mission has to exist, which is why the callers set the level beforehand.
        chapters.GetCurrentMission()!.solved = true;
        chapters.ResolveChapterProgress();
    }

    private void PlayMap(string name, LevelChoice level, Action<HeadlessHost>? nextSteps = null,
        bool isMissionReady = false, ActiveSeasonality season = ActiveSeasonality.Standard) => Play(name, host =>
    {
        // The season is set in each picture made here, so one that names no season goes back to
        // Standard.
        SkinableResourceProvider.ActiveSeasonality = season;
        // The level may be given as a number or as a feature. Find turns it into a level number
        // when the picture is played, not when it is registered.
        Player.SetLevelAndChapter(level.Find(), isMissionReady);
        Player.Settings.claimedInstagramFollowReward = true;  // or the game may ask for it on the map
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(1.5f);
        nextSteps?.Invoke(host);
    });

    private void PlayOverMap(string name, PopupType type, object? param = null, float seconds = 1.5f,
        Action<HeadlessHost>? nextSteps = null) => Play(name, host =>
    {
        Player.SetLevelAndChapter(24, false);
        Player.CosmeticsSave.Init();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        // The map gets .5 before the popup opens, so seconds counts from the popup's opening and
        // not from the loading of the map.
        host.Run(.5f);
        PopupManager.Instance.ShowPopupNow(type, param);
        host.Run(seconds);
        nextSteps?.Invoke(host);
    });
}
