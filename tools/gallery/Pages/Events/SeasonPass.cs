/*
 * Stages the season pass for the gallery: its popups with different points, the tutorial, the
 * purchase, the end of the season and the beach decorations. Most popup scenes use Begin, which
 * sets up the player and gives points in two parts, and then OpenPopup; AtChristmas has its own
 * setup with another date. MoveToEnd must run after Begin, since that sets the clock back to the
 * start. The decorations are built as plain nodes by MakeSheet, MakeFrame and MakeSamples and need
 * no running event.
 */
namespace Zimoweave.Gallery;

/// <summary>The season pass: its prizes and offers in all states, and the decorations of each season.</summary>
public sealed class SeasonPass : Page
{
    private static readonly DateTime startDate = new(2026, 3, 7, 12, 0, 0, DateTimeKind.Utc);
    private static SeasonPassController Pass => EventsManager.Get<SeasonPassController>();

    public SeasonPass()
    {
        Play("pass begins", host => Open(host, 0, PopupType.SeasonPassStart));
        Play("pass fresh", host => Open(host, 0));
        Play("pass half way", host => Open(host, 2450, pointsAtLastVisit: 2450));
        // This and the next scene show the same gain, from 40 to 280 points, at 1.5 and 2.8
        // seconds after the popup opens.
        Play("pass coins fly", host => Open(host, 280, seconds: 1.1f, pointsAtLastVisit: 40));
        Play("pass tier opens", host => Open(host, 280, seconds: 2.4f, pointsAtLastVisit: 40));
        Play("pass prizes", host => Open(host, 980, seconds: 9, pointsAtLastVisit: 650));
        Play("pass at Christmas", host => AtChristmas(host, PopupType.SeasonPass));
        Play("pass begins at Christmas", host => AtChristmas(host, PopupType.SeasonPassStart));
        Play("pass offer at Christmas", host => AtChristmas(host, PopupType.SeasonPassPurchase));
        Play("pass no picture yet", host =>
        {
            Open(host, 0);
            host.App.Root.Find<SeasonPassPopup>()!.SetPopupScreenState(SeasonPassPopupState.Story);
            host.Run(1);
        });
        Play("pass new picture", host => OpenStory(host, 120));
        Play("pass story", host => OpenStory(host, 9000));
        Play("pass offer", host => Open(host, 980, PopupType.SeasonPassPurchase));
        // The tiers are not paid after buying, so the popup opens with the pass's prizes still to
        // be given. The next scene pays them first and shows the state afterwards.
        Play("pass bought", host => { Begin(host, 2450, 2450); Buy(); OpenPopup(host, PopupType.SeasonPass, 4); });
        Play("pass owned", host =>
        {
            Begin(host, 2450, 2450);
            Buy();
            Pass.PayReachedTiers();
            OpenPopup(host, PopupType.SeasonPass, 2);
        });
        for (int step = 1; step <= 10; step++)
        {
            // The lambda needs its own copy: a for loop has one variable for all rounds, and a
            // script run after the loop would see 11 every time.
            int taps = step;
            Play($"pass lesson {step}", host => TapThroughTutorial(host, taps));
        }
        Play("pass gives for films and quests", host =>
        {
            Begin(host, 2450, 2450);
            AdsController.Instance.Init();
            AddQuests();
            // AddQuests must come first, as this line needs a list with at least one quest.
            Player.DailyQuests.Quests![0].completed = true;
            OpenPopup(host, PopupType.SeasonPass, 4);
        });
        Play("pass offer comes too late", host =>
        {
            Begin(host, 980, 980);
            OpenPopup(host, PopupType.SeasonPassPurchase, 1);
            // The offer is already open when the season ends, unlike in OpenAfterEnd, where the
            // end comes before the popup.
            MoveToEnd(host);
            host.Run(2);
        });
        PlayTutorial("pass lends", TutorialType.TrialCosmetics, steps: 2,
            host => Events.BeginAt(host, startDate, level: 60));
        Play("pass explained", host => Open(host, 0, PopupType.SeasonPassInfo));
        Play("pass quests", host => Open(host, 0, PopupType.ShowQuests, seconds: 4));
        Play("pass last offer", host => OpenAfterEnd(host, 3450, PopupType.SeasonPassEnd));
        Play("pass is over", host => OpenAfterEnd(host, 100, PopupType.SeasonPassStart));
        for (int i = 1; i <= BeachStory.Count; i++)
        {
            // Copied for the same reason as the taps above; otherwise a late call would ask for a
            // picture past the last one.
            int number = i;
            Show($"beach story {number}", () => MakeSheet(MakeFrame(BeachStory.MakePicture(number), 1)));
        }
        Show("beach place", () => SeasonLook.Of("Beach").MakeBackground());
        Show("beach things", MakeSamples);
        Show("beach story whole", () => MakeSheet(new Node
        {
            Width = 1060, Height = 1200, Layout = Layout.Grid(3, 14),
            Children = [.. Enumerable.Range(1, BeachStory.Count).Select(n =>
                MakeFrame(BeachStory.MakePicture(n, isStill: true), .38f))],
        }));
    }

    private static void Begin(HeadlessHost host, int points, int pointsAtLastVisit)
    {
        // The clock stands 30 days before the season while the install time is taken, and BeginAt
        // comes only afterwards, so the player is not a newcomer at the start.
        host.App.Clock = () => startDate.AddDays(-30);
        Player.Settings.installTimestamp = Util.DateNow.Ticks;
        Events.BeginAt(host, startDate, level: 60);
        Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        // Points of the last visit come first and their tiers are paid, so only the rest is new
        // when the popup opens. With 980 and 650, that is 330 points; with equal numbers it is
        // nothing.
        Pass.GiveDirectCurrency(pointsAtLastVisit, "", "");
        Pass.PayReachedTiers();
        Pass.GiveDirectCurrency(points - pointsAtLastVisit, "", "");
    }

    /// <summary>
    /// Does without Begin, so no points are given and only the season pass tutorial is marked as
    /// completed.
    /// </summary>
    private static void AtChristmas(HeadlessHost host, PopupType popup)
    {
        Events.BeginAt(host, new DateTime(2026, 12, 20, 12, 0, 0, DateTimeKind.Utc), level: 60);
        Player.Tutorials.Complete(TutorialType.SeasonPass);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        OpenPopup(host, popup, 2);
    }

    private static void Open(HeadlessHost host, int points, PopupType popup = PopupType.SeasonPass, float seconds = 2,
        int pointsAtLastVisit = 0)
    {
        Begin(host, points, pointsAtLastVisit);
        OpenPopup(host, popup, seconds);
    }

    private static void OpenPopup(HeadlessHost host, PopupType popup, float seconds)
    {
        PopupManager.Instance.ShowPopupNow(popup);
        host.Run(.4f + seconds);
    }

    private static void OpenStory(HeadlessHost host, int points)
    {
        // Passing the points twice means that no gain is left to show, which keeps the popup quiet
        // before it turns to the story.
        Open(host, points, pointsAtLastVisit: points);
        host.App.Root.Find<SeasonPassPopup>()!.SetPopupScreenState(SeasonPassPopupState.Story);
        host.Run(1);
    }

    /// <summary>Shows the tutorial of the season pass, after some taps.</summary>
    private static void TapThroughTutorial(HeadlessHost host, int taps)
    {
        Begin(host, 0, 0);
        // Begin has marked all tutorials as completed, so the list is emptied before the popup
        // opens.
        Player.Tutorials.CompletedTutorialsIds = [];
        AddQuests();
        OpenPopup(host, PopupType.SeasonPass, 1.5f);
        // The first lesson needs no tap, so there is one tap fewer than the step's number: lesson
        // 10 makes nine. The fourth tap gets 8 seconds instead of 1.5, which lesson 5 is the first
        // to reach.
        for (int i = 1; i < taps; i++)
        {
            host.Click(new Vector2(30, 900));
            host.Run(i == 4 ? 8 : 1.5f);
            // A prize popup may have come up after the tap; its button is pressed only if it is
            // there and visible, so that the next tap reaches the lesson.
            if (host.App.Root.Find<BigButton>("continue") is { IsVisible: true } prize) host.Tap(prize);
            host.Run(2);
        }
    }

    /// <summary>
    /// Gives the controller the product directly, with no tap in the offer, so Pass must already
    /// have been set up by Begin.
    /// </summary>
    private static void Buy() => Pass.Deliver(new("", SeasonPassController.ProductId, [], 0, ""));

    private static void OpenAfterEnd(HeadlessHost host, int points, PopupType popup)
    {
        Begin(host, points, points);
        MoveToEnd(host);
        OpenPopup(host, popup, 2);
    }

    private static void MoveToEnd(HeadlessHost host)
    {
        // Host clock and server time both go to 21 days after the start before UpdateRun is
        // called, so the controller finds them in agreement.
        host.App.Clock = () => startDate.AddDays(21);
        Player.UpdateServerTime(startDate.AddDays(21));
        Pass.UpdateRun();
    }

    private static void AddQuests()
    {
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
    }

    /// <summary>The season's coin, avatars and tiles, in the sizes that the game uses.</summary>
    private static Node MakeSamples()
    {
        string[] icons = [SeasonLook.Of("Beach").Coin, "beach-slime", "beach-crab", "beach-octopus"];
        // Makes new icons on each call, so the same four can stand in three rows of different
        // sizes.
        Node Row(float size) => new()
        {
            Layout = Layout.Row(24), Children = [.. icons.Select(icon => new Icon(icon, size))],
        };
        return MakeSheet(Row(230), Row(110), Row(60),
            new TilePattern(CosmeticLoader.GetThemeTiles("Beach/v1"),
                [" ## ## ", "#######", " ##### ", "  ###  ", "   #   "], 100),
            new Ribbon("9:41", 560) { IgnoresLayout = false, Tone = SeasonLook.Of("Beach").Tone });
    }

    private static Node MakeSheet(params Node[] children) => new Box
    {
        Size = Length.Fill, Fill = Palette.Mist, Layout = Layout.Column(60), Children = children,
    };

    private static Node MakeFrame(Node picture, float size) =>
        new() { Width = 900 * size, Height = 1000 * size, Children = [picture] };
}
