/*
 * Builds a fresh headless game for each pair of window size and scene, prepares the scene, paints
 * it once and then times 120 frames of it. A scene is a pair of callbacks: one brings up the
 * board, popup or event, the other acts on the game before each step. Whole and bare painting are
 * measured afterwards on the same host, so they describe the picture that the played frames left
 * behind. Many helpers reach the game through static members such as Player, Game and App.Current,
 * so they work only after the App has been created.
 */
using System.Diagnostics;

namespace Zimoweave.Benchmarks;

/// <summary>
/// Measures how long a frame takes: as the player sees it, and painted as a whole. For comparison: a plain copy of the
/// picture, which is the least that painting in memory can take, and the same shapes drawn directly with the drawing
/// library.
/// </summary>
internal static class FrameBench
{
    /// <summary>
    /// Played frames are numbered 0 to 119, and the scripts below are written for that range. The
    /// 27 sweets are three rows of nine cells.
    /// </summary>
    private const int Frames = 120, Sweets = 27;
    /// <summary>
    /// Where the finger went down. DragPiece and SlideTray set it in frame 0 and add to it later;
    /// it is a field because a callback gets nothing but the host and the frame number.
    /// </summary>
    private static Vector2 dragStart;

    /// <summary>
    /// Prepare runs before the clock starts, EachFrame runs inside the measured time. An empty
    /// EachFrame leaves the scene to its own animations, or at rest.
    /// </summary>
    private static readonly (string Name, Action<HeadlessHost> Prepare, Action<HeadlessHost, int> EachFrame)[] scenes =
    [
        ("splash", host => { ZimoweaveGame.Start(host.App); host.Run(.5f); }, (_, _) => { }),
        ("15 x 15 at rest", host => { OpenBoard(host); host.Run(3); }, (_, _) => { }),
        ("popup slides in", host => { OpenBoard(host); host.Run(1); }, OpenPopup),
        ("list of 50 rows", host => { host.App.Root.Add(new Backdrop()); host.Run(.2f); }, OpenList),
        ("drag over 15 cells", OpenBoard, (host, frame) => DragLine(frame)),
        ("drag among ice creams", OpenCones, (host, frame) => DragLine(frame)),
        ("drag over a lit line", OpenHoney, (host, frame) => DragLine(frame)),
        ("burgers of 25 layers fall", OpenBurgers, (_, _) => { }),
        ("a hundred jump over lava", host => { OpenLavaScene(); host.Run(2); }, (_, _) => { }),
        ("the lava opens", host => { StartLavaEvent(); OpenBoard(host); WarmUpPopups(host); }, OpenLavaPopup),
        ("a garden in full bloom", host => { OpenGarden(); host.Run(2); }, (_, _) => { }),
        ("a garden begins to bloom", host => { OpenGarden(); host.Run(2); }, GrowGarden),
        ("a dive beside 20 lines", host => { OpenSea(); host.Run(2); }, Dive),
        ("a submarine rises past two towers", host => { OpenSubmarine(); host.Run(1); }, (_, _) => { }),
        ("a pet in foam", host => { OpenPet(host); host.Run(1); }, (_, _) => { }),
        ("a rocket rises past two safes", host => { OpenRocket(); host.Run(1); }, (_, _) => { }),
        ("27 sweets and a shape in the air", OpenBlocks, FeedHamster),
        ("a piece over a board of 100", OpenJigsaw, DragPiece),
        ("a tray of 40 pieces slides", OpenJigsaw, SlideTray),
        ("both earn points in a duel", OpenDuel, EarnPoints),
        ("the map", host => OpenMap(host, ActiveSeasonality.Standard), (_, _) => { }),
        ("the map at Christmas", host => OpenMap(host, ActiveSeasonality.Christmas), (_, _) => { }),
        ("coins flying", host => { host.App.Root.Add(new Backdrop()); host.Run(.2f); }, FlyCoins),
    ];

    /// <summary>
    /// Both map scenes pass their season, so neither depends on what the static property held
    /// before. It is set before the scene loads.
    /// </summary>
    private static void OpenMap(HeadlessHost host, ActiveSeasonality season)
    {
        SkinableResourceProvider.ActiveSeasonality = season;
        Player.SetLevelAndChapter(94, false);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        host.Run(7);
    }

    public static void Run()
    {
        Console.WriteLine($"  {"ms a frame",-38}{"copy",7}{"bare",7}{"whole",7}{"played",8}{"longest",9}{"bytes",9}");
        foreach (var (width, height) in new[] { (450, 975), (1440, 900), (1080, 2340) })
            foreach (var scene in scenes)
            {
                // The fixed seed keeps the scenes comparable from run to run. The host is disposed
                // at the end of each turn, before the next App is created.
                using var host = new HeadlessHost(new App(Files.FindAssets(), seed: 1), width, height);
                scene.Prepare(host);
                // Paints what the preparation has changed, so that the first played frame isn't
                // charged for it.
                host.Paint();
                // Playing comes first, while the motion that Prepare started is still going on;
                // the repeated painting below doesn't step the game.
                var (played, longest, bytes) = Play(host, scene.EachFrame);
                double copy = MeasureCopy(width, height);
                // Without RepaintAll, Paint would have nothing new to draw after the first call.
                double whole = Average(() => { host.App.RepaintAll(); host.Paint(); });
                double bare = MeasureBare(host.App, width, height);
                string name = $"{scene.Name}, {width} x {height}";
                Console.WriteLine($"  {name,-38}{copy,7:F2}{bare,7:F2}{whole,7:F2}"
                    + $"{played,8:F2}{longest,9:F1}{bytes,9}");
            }
    }

    /// <summary>
    /// Plays some frames. Returns their average and their longest time in milliseconds, and the memory that a frame
    /// allocates, without that for painting.
    /// </summary>
    private static (double Average, double Longest, long Bytes) Play(
        HeadlessHost host, Action<HeadlessHost, int> eachFrame)
    {
        double totalTime = 0, longest = 0;
        long bytes = 0;
        for (int i = 0; i < Frames; i++)
        {
            // Counts the allocations of this thread only. The difference is taken before Paint,
            // which is how painting stays out of it, while the time runs on until after Paint.
            long start = Stopwatch.GetTimestamp(), bytesBefore = GC.GetAllocatedBytesForCurrentThread();
            eachFrame(host, i);
            host.Step();
            bytes += GC.GetAllocatedBytesForCurrentThread() - bytesBefore;
            // A frame that needs no redraw still counts in the average, so a scene at rest can
            // come out far below its time for whole painting.
            if (host.App.NeedsRedraw) host.Paint();
            double ms = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            totalTime += ms;
            longest = Math.Max(longest, ms);
        }
        // The bytes are divided as integers: fewer than 120 bytes in all are shown as 0.
        return (totalTime / Frames, longest, bytes / Frames);
    }

    /// <summary>
    /// The first call isn't timed, as it may include compiling and first use of memory. Then 60
    /// calls are timed together: if they take 90 ms, the result is 1.5.
    /// </summary>
    private static double Average(Action draw)
    {
        draw();
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Frames / 2; i++) draw();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / (Frames / 2);
    }

    /// <summary>
    /// Uses four bytes for a pixel, the same as the Bgra8888 surface in MeasureBare: 450 x 975
    /// makes 1,755,000 bytes.
    /// </summary>
    private static double MeasureCopy(int width, int height)
    {
        byte[] from = new byte[width * height * 4], to = new byte[from.Length];
        return Average(() => Buffer.BlockCopy(from, 0, to, 0, to.Length));
    }

    /// <summary>Measures how long one thread needs to draw the recorded shapes, without the engine.</summary>
    private static double MeasureBare(App app, int width, int height)
    {
        // Recording happens once and outside the timed calls, so only drawing the recorded picture
        // into a surface in memory is measured.
        using var picture = app.Record(width, height);
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        return Average(() => picture.Draw(surface.Canvas));
    }

    /// <summary>
    /// Opens a full board of 15 x 15. When a line is done, each of its cells bursts with a sound, and then the line
    /// gleams.
    /// </summary>
    private static void OpenBoard(HeadlessHost host)
    {
        // Fills all 225 cells with 1, row by row: i = 17 gives row 1, column 2. The model is
        // assigned after StartLevel, so that this call can't replace it, and before the scene
        // loads.
        var level = new LevelModel { lives = 3, levelPattern = new int[15, 15] };
        for (int i = 0; i < 225; i++) level.levelPattern[i / 15, i % 15] = 1;
        Game.StartLevel(0);
        Game.LevelModel = level;
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        host.RunUntil(() => TileManager.boardReadyToPlay);
        host.Run(1.5f);
    }

    /// <summary>Opens the same board while a live event runs.</summary>
    private static void OpenBoardDuring(HeadlessHost host, EventName name, string config)
    {
        // The event must be running before the board opens, so that the board starts with it.
        StartEvent(name, config);
        OpenBoard(host);
    }

    /// <summary>
    /// The config is a piece of JSON: one or more properties without braces around them and without
    /// a comma at the end, because the template adds both. In this kind of string only double
    /// braces insert a value; single ones are plain JSON. The wide range of dates lets the event
    /// run on the day of the benchmark.
    /// </summary>
    private static void StartEvent(EventName name, string config)
    {
        ConfigVariables.LeaderboardEventsAvailableOffline = true;
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
        {
            [$"{name}"] = [$$"""
                { "Version": 1, "AvailableDuringOnboarding": true, {{config}},
                  "CustomConditions": { "DateStart": "2020-01-01", "DateEnd": "2090-01-01" } }
                """],
        });
        // Find can succeed only after SetEvents has been given the event; the name must match the
        // key used there.
        EventsManager.Instance.Find(name)!.UpdateRun();
    }

    private static void OpenCones(HeadlessHost host) =>
        OpenBoardDuring(host, EventName.ZodedeDariduriRework, """ "ActiveConesOnGrid": 8 """);

    private static void OpenHoney(HeadlessHost host) => OpenBoardDuring(host, EventName.RadizIvadure, """
        "MultiplierScores": [1], "QuestsPerMilestone": [{ "quests": [{ "QuestType": 3, "Quest":
            { "$type": "RadizIvadureCurrencyTask", "RequiredScore": 20, "IconType": 9, "currency": 0 } }] }]
        """);

    private static void DragLine(int frame)
    {
        var input = Game.tileManager!.playerInput;
        if (frame % 30 == 0) input.PressCell(new(frame / 30, 0));
        if (frame % 30 == 1) input.DragTo(new(frame / 30, 14));
        if (frame % 30 == 20) input.MouseRelesed();
    }

    /// <summary>
    /// The burgers get their score of 25 before they join the tree. Run(3) passes before the clock
    /// starts, and the scene has no action of its own for each frame.
    /// </summary>
    private static void OpenBurgers(HeadlessHost host)
    {
        Burger[] burgers = [.. Enumerable.Range(0, 5).Select(_ => new Burger(510))];
        foreach (var burger in burgers) burger.SetScore(25, 0);
        host.App.Root.Add(new Backdrop());
        host.App.Root.Add(new Node { Layout = Layout.Row(18), Children = burgers });
        host.Run(3);
    }

    /// <summary>
    /// Only starts the jump; the scene's entry in the table then runs the host, so the played
    /// frames begin in the middle of it.
    /// </summary>
    private static void OpenLavaScene()
    {
        var scene = App.Current.Root.Add(new LavaScene(1, 10, 100));
        scene.Play(scene.Jump(fallen: 30));
    }

    /// <summary>
    /// Brings the event to the point after a won level without playing one: the event is started
    /// and its players are marked as initialized, then the level's end is raised with a passed
    /// regular level. OpenLavaPopup relies on this state.
    /// </summary>
    private static void StartLavaEvent()
    {
        StartEvent(EventName.LavaEvent, """
            "InitialPlayerCount": 100, "TotalLevels": 10, "FinalStepPlayerRange": { "x": 15, "y": 16 },
            "RewardRanges": [{ "CurrencyType": 10, "MinAmount": 600, "MaxAmount": 600 }]
            """);
        var lava = EventsManager.Get<LavaEventController>();
        lava.UpdateRun();
        lava.PlayerData.PlayersInitialized = true;
        GameManager.OnLevelOver.Raise(new LevelStats { passed = true, gameMode = GameMode.Regular });
    }

    /// <summary>Opens and closes a popup, because the very first one is slower than all others.</summary>
    private static void WarmUpPopups(HeadlessHost host)
    {
        // A different popup from the measured one, so the cost of opening the lava popup itself
        // for the first time stays in the result. It is painted as well, since stepping alone
        // draws nothing, and it is closed again before the clock starts.
        PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
        host.Run(1);
        host.Paint();
        PopupManager.Instance.CloseAllPopups();
        host.Run(1);
    }

    /// <summary>
    /// Ten quiet frames come first, then the popup opens inside a timed frame, so the cost of
    /// building it shows up in the longest frame.
    /// </summary>
    private static void OpenLavaPopup(HeadlessHost host, int frame)
    {
        if (frame == 10) PopupManager.Instance.ShowPopupNow(PopupType.LavaEvent);
    }

    /// <summary>
    /// The event, the hatched pet and the completed tutorials must be in place before the popup
    /// opens. The shower comes last, because PetRoom can be found only once the popup has been
    /// built.
    /// </summary>
    private static void OpenPet(HeadlessHost host)
    {
        StartEvent(EventName.Ravudade, """
            "petType": 3, "Duration": 168, "milestones": { "4": [{ "type": 10, "amount": 50 }] },
            "questsPerMilestone": [{ "quests": [] }]
            """);
        EventsManager.Get<RavudadeController>().PlayerData.isHatched = true;
        Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        PopupManager.Instance.ShowPopupNow(PopupType.Ravudade);
        host.Run(2);
        host.PaintUntilDone();
        host.App.Root.Find<PetRoom>()!.Play(PetAct.Shower);
    }

    /// <summary>
    /// Rises from the foot of step 1 to that of step 3 in the column made from the five milestones.
    /// The heights come from the column itself, so they follow if the milestones change.
    /// </summary>
    private static void OpenSubmarine()
    {
        var climb = new DavurezizEzir { rewardsMilestones = [4, 10, 18, 28, 40] };
        var scene = App.Current.Root.Add(new SubmarineScene(climb.Column, climb.Column.FootHeightOf(1)));
        scene.Play(scene.Rise(climb.Column.FootHeightOf(3)));
    }

    /// <summary>
    /// The same climb as the submarine's, from step 1 to step 3. The rewards hold one empty list
    /// for each of the five milestones; keep the two lists equally long.
    /// </summary>
    private static void OpenRocket()
    {
        var flight = new ZoruzaDodu
        {
            rewardsMilestones = [4, 10, 18, 28, 40], milestoneRewards = [[], [], [], [], []],
        };
        var scene = App.Current.Root.Add(new RocketScene(flight, flight.Column.FootHeightOf(1)));
        scene.Play(scene.Rise(flight.Column.FootHeightOf(3)));
    }

    private static void OpenBlocks(HeadlessHost host)
    {
        Player.Tutorials.Complete(TutorialType.Zimodoku);
        Game.StartZimodokuLevel();
        // As long as the scene isn't there, the left side is null, and null > 0 is false, so the
        // wait goes on.
        host.RunUntil(() => host.App.Root.Find<SceneGameZimodoku>()?.Board.Shapes.activeShapes.Count > 0);
        // Counts from -120 to -1, so the press in FeedHamster falls into the preparation, and the
        // timed frames from 0 on continue the same drag and the same cycle.
        for (int frame = -Frames; frame < 0; frame++)  // the code of the first sweets must be compiled
        {
            FeedHamster(host, frame);
            host.Step();
        }
    }

    /// <summary>
    /// Fills the rows from 8 down to 6, each from column 0 to 8: cell 10 goes to row 7, column 1,
    /// and cell 26 to row 6, column 8. The kinds take turns.
    /// </summary>
    private static void PutBlock(HeadlessHost host, int cell) => host.App.Root.Find<BlockBox>()!.Put(
        8 - cell / 9, cell % 9, (BlockKind)(cell % BlockKinds.Count), knocks: true);

    /// <summary>
    /// Fills three rows at once, again and again before the last sweet is eaten, while the player goes on dragging.
    /// </summary>
    private static void FeedHamster(HeadlessHost host, int frame)
    {
        var table = host.App.Root.Find<BlockTable>()!;
        if (frame == -Frames) host.App.Input.Send(TouchPhase.Press, table.Find<BlockShape>()!.Center);
        host.App.Input.Send(TouchPhase.Drag, table.Box.CenterOf(2, 4) + new Vector2(300 * MathF.Sin(frame * .1f), 0));
        // A cycle of 30 frames: step 0 feeds all 27 cells, steps 1 to 27 fill one cell each, and
        // 28 and 29 do nothing. Frame 0 gives step 0, so the timed part begins by feeding the
        // cells that the preparation filled last. Adding Frames keeps the remainder from being
        // negative.
        int step = (frame + Frames) % (Sweets + 3);
        if (step == 0) table.Feed(Enumerable.Range(0, Sweets).Select(cell => (8 - cell / 9, cell % 9)));
        else if (step <= Sweets) PutBlock(host, step - 1);
    }

    /// <summary>Opens a jigsaw with 60 pieces on the board and 40 in the tray.</summary>
    private static void OpenJigsaw(HeadlessHost host)
    {
        StartEvent(EventName.Jigsaw, """
            "numberOfPieces": 100, "numberOfBuckets": 20, "activeBuckets": 10, "bucketsChangeDays": 5,
            "goldenBucketFrequency": 2, "duplicatesExchangeRate": 10, "packs": { "91": { "randomPieces": 2 } },
            "boardMilestoneRewards": [[], [], [], [], [], [], [], []]
            """);
        var data = EventsManager.Get<JigsawEventController>().PlayerData;
        // Mixes the pieces in the same way each time. As 37 and 100 have no common factor, all
        // keys differ: the order starts with 0, 73, 46, whose keys are 0, 1 and 2. The first 60 go
        // on the board and the other 40 in the tray, so no piece is in both.
        int[] pieces = [.. Enumerable.Range(0, 100).OrderBy(piece => piece * 37 % 100)];
        data.placedPieces = [.. pieces[..60]];
        data.piecesForPlacement = [.. pieces[60..]];
        data.InfoPopupSeen = true;
        data.freePack = false;
        PopupManager.Instance.ShowPopupNow(PopupType.JigsawPuzzle);
        // Stepping moves only the game's own time; the sleeps, about a second in all, are what the
        // background work needs.
        for (int i = 0; i < 120; i++)  // the picture is painted in the background, in real time
        {
            host.Step();
            host.Paint();
            Thread.Sleep(8);
        }
    }

    private static void DragPiece(HeadlessHost host, int frame)
    {
        if (frame == 0) dragStart = host.App.Root.Find<PuzzleBoardPiece>()!.Draggable.Center;
        // The first ten frames move only vertically, which takes the piece out of the tray; a
        // sideways start slides the tray, as in SlideTray. The swing begins at sin(0) in frame 10,
        // so there is no jump, and reaches about 360 near frame 36.
        var position = dragStart + new Vector2(frame < 10 ? 0 : 360 * MathF.Sin((frame - 10) * .06f), -12 * frame);
        host.App.Input.Send(frame == 0 ? TouchPhase.Press : TouchPhase.Drag, frame == 0 ? dragStart : position);
    }

    /// <summary>
    /// Presses the same piece as DragPiece but moves only sideways, 22 units a frame, up to 2618 in
    /// frame 119.
    /// </summary>
    private static void SlideTray(HeadlessHost host, int frame)
    {
        if (frame == 0) dragStart = host.App.Root.Find<PuzzleBoardPiece>()!.Draggable.Center;
        host.App.Input.Send(frame == 0 ? TouchPhase.Press : TouchPhase.Drag, dragStart - new Vector2(22 * frame, 0));
    }

    /// <summary>Opens a duel with a full board, in the last seconds of a turn.</summary>
    private static void OpenDuel(HeadlessHost host)
    {
        Game.StartLevel(60);
        var board = host.App.Root.Own(new TileManager());
        host.App.Root.Add(new DuelTable(new Camera
        {
            Size = Length.Fill, GridSpacing = BoardView.CellSize,
            Children = [new BoardView(board)],
        }, ("You", 1), ("Amara", 14)));
        board.InitAwake();
        board.Begin();
        host.RunUntil(() => TileManager.boardReadyToPlay);
        // Solves the cells whose x is above 2. ToArray takes the list first, so solving can't
        // disturb the loop over the cells.
        foreach (var cell in board.Cells.Where(cell => cell.TileIndex.x > 2).ToArray()) cell.SolveDefaultState();
        host.Run(2);
        // Frame 0 triggers both the flying points and the hand, so their first use is over before
        // the clock starts.
        EarnPoints(host, 0);
        host.Run(2);
    }

    /// <summary>
    /// The clock falls from 4 by one in 60 frames. Points fly every 12 frames for alternating
    /// sides: frame 0 for side 0, 12 for side 1, 24 for side 0. The hand touches every 30 frames,
    /// in turn at the clock's center and 180 to its right.
    /// </summary>
    private static void EarnPoints(HeadlessHost host, int frame)
    {
        var table = host.App.Root.Find<DuelTable>()!;
        table.Clock.Show(4 - frame / 60f, 15);
        if (frame % 12 == 0) table.FlyPoints((DuelSide)(frame / 12 % 2), 20, table.Clock.Center, frame);
        if (frame % 30 == 0) table.Hand.Touch(table.Clock.Center + new Vector2(frame % 60 * 6, 0));
    }

    private static void OpenGarden() =>
        App.Current.Root.Add(new RadiviRozoGarden(RadiviRozoGarden.LastPhase) { CoveredHeight = 900 });

    /// <summary>
    /// The garden was opened in its last phase; frame 0 sets it back to 0, and frame 119 reaches
    /// the last phase exactly, because the divisor is Frames - 1.
    /// </summary>
    private static void GrowGarden(HeadlessHost host, int frame) =>
        host.App.Root.Find<RadiviRozoGarden>()!.Phase = RadiviRozoGarden.LastPhase * frame / (Frames - 1f);

    private static void OpenSea()
    {
        App.Current.Root.Add(new EndlessSea(670));
        // The scores fall from 860 to 100 in steps of 40, so the list is in order of rank already.
        Standing[] standings =
            [.. Enumerable.Range(1, 20).Select(i => new Standing($"Player {i}", i % 5 + 1, 900 - 40 * i))];
        var list = App.Current.Root.Add(new LeaderboardUi(standings, "ring-buoy", _ => null, 10) { Fill = null });
        foreach (var row in list.All<LeaderboardItem>()) row.Add(new EndlessRowBackground(.5f));
    }

    private static void Dive(HeadlessHost host, int frame)
    {
        var list = host.App.Root.Find<Scroll>()!;
        // One fraction drives both the list and the sea, from 0 in frame 0 to exactly 1 in frame
        // 119, so they move together.
        list.NormalizedPosition = host.App.Root.Find<EndlessSea>()!.ViewDepth = frame / (Frames - 1f);
    }

    private static void OpenPopup(HeadlessHost host, int frame)
    {
        if (frame == 10) PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
    }

    /// <summary>
    /// Builds the whole list inside timed frame 10. The rows need 50 * 128 + 49 * 14 = 7086 units
    /// of height in a card of 1600, so most of them lie outside the visible part.
    /// </summary>
    private static void OpenList(HeadlessHost host, int frame)
    {
        if (frame != 10) return;
        var rows = new Node
        {
            Width = Length.Fill, Layout = Layout.Column(14), Children = [.. Enumerable.Range(1, 50).Select(MakeRow)],
        };
        host.App.Root.Add(new Card
        {
            Width = 900, Height = 1600,
            Children = [new Scroll { Size = Length.Fill, Children = [rows] }],
        });
    }

    private static Node MakeRow(int rank) => new Box
    {
        Width = Length.Fill, Height = 128, Radius = 40, Fill = Palette.Mist, Layout = Layout.Row(20), Padding = (24, 0),
        Children =
        [
            new Label(rank.ToString()),
            new Icon("fox", 96),
            new Label($"Player {rank}") { Width = Length.Fill },
            new Label($"{rank * 37} <icon=star>"),
        ],
    };

    /// <summary>
    /// Starts 12 coins every 12 frames. A flight of .8 seconds is about 48 frames, so about four
    /// groups are in the air at once.
    /// </summary>
    private static void FlyCoins(HeadlessHost host, int frame)
    {
        if (frame % 12 != 0) return;
        for (int i = 0; i < 12; i++)
        {
            var coin = host.App.Root.Add(new Icon("coin", 84));
            float offset = (i - 6) * 60;
            coin.Start(Fly(coin, offset));
        }

        static Steps Fly(Node coin, float offset)
        {
            // The coins start side by side, at offsets from -360 to 300, and meet at (300, -900):
            // the offset fades out as t goes to 1.
            yield return coin.Tween(.8f,
                t => coin.Translation = new Vector2(offset * (1 - t) + 300 * t, -900 * t), Ease.InOut);
            // Runs only after the tween has ended; without it, landed coins would pile up and slow
            // the later frames.
            coin.Remove();
        }
    }
}
