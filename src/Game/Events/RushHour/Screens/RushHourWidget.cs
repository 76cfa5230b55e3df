namespace Zimoweave;

/// <summary>
/// The panel in popups that begin a level. It offers a round, or shows the ranks in the running round.
/// </summary>
public sealed class RushHourWidget : Tray
{
    private readonly int points;
    /// <summary>Whether there was a network when the panel was last updated.</summary>
    private bool wasOnline;

    private static RushHourController Rush => EventsManager.RushHourController;
    private static bool IsRoundRunning => Rush.PlayerData.IsStarted && Rush.RemainingTime > TimeSpan.Zero;

    public RushHourWidget(LevelModel level)
    {
        points = Rush.GetPointsForLevel(LevelStats.CreatePreview(level));
        Layout = Layout.Row(20);
        Refresh();
    }

    protected override void OnShow() => Start(UpdateEverySecond());

    /// <summary>
    /// Updates the panel every second during a round and at its very end, and when the network has gone or come back.
    /// </summary>
    private Steps UpdateEverySecond()
    {
        while (true)
        {
            bool wasRunning = IsRoundRunning;
            var previousState = Rush.State;
            float wait = wasRunning ? MathF.Min(1, (float)Rush.RemainingTime.TotalSeconds) : 1;
            yield return Wait.RealSeconds(wait);
            if (wasRunning && !IsRoundRunning) yield return Start(Finish());
            else if (wasRunning || previousState != Rush.State || wasOnline != Util.IsInternetEnabled) Refresh();
        }
    }

    private void Refresh()
    {
        wasOnline = Util.IsInternetEnabled;
        Height = IsRoundRunning ? 260 : 190;
        // During a round, the time hangs above the players.
        Padding = IsRoundRunning ? new(24, 64, 24, 18) : new Insets(24, 10, 24, 10);
        ReplaceChildren(MakeContent());
    }

    private IEnumerable<Node> MakeContent()
    {
        if (!Util.IsInternetEnabled) return MakeOfflineContent();
        if (IsRoundRunning) return MakeStandings();
        bool isOver = Rush.PlayerData.IsStarted || !Rush.IsInProgress;
        return isOver ? MakeEndContent() : MakeOfferContent();
    }

    private static Node[] MakeOfflineContent() =>
    [
        new Icon(Rush.Icon, 120), new Label(Text.Misc("you_are_offline")) { FontSize = 50, Weight = 800 },
        new Icon("offline", 84),
    ];

    // ---- before a round, and after it
    private Node[] MakeOfferContent() =>
    [
        new RoundButton(Rush.Icon, () => PopupManager.Instance.ShowPopupNow(PopupType.RushHourEventInfo,
            showOverCurrentPopup: true), 130)
        {
            Name = "how", Children = [new Icon("information", 48) { Anchor = Place.BottomRight }],
        },
        MakeLabel("rush_hour_title"), MakeButton("start", () => Start(StartRound())),
    ];

    private static Node[] MakeEndContent() =>
    [
        new Icon(Rush.Icon, 120), MakeLabel(Rush.GetEndText("rush_hour_ended")), MakeButton("continue", Rush.Open),
    ];

    private static Label MakeLabel(string key) =>
        new(Text.LiveOps(key)) { FontSize = 54, Weight = 800, Width = Length.Fill, MaxLines = 2 };

    private static BigButton MakeButton(string text, Action tap) => new(Text.Misc(text), tap)
    {
        Name = "rush", Tone = Tone.Green, Width = 290, Height = 126, buttonText = { FontSize = 52 },
    };

    /// <summary>Begins a round: the burger icon turns over, and then the players appear.</summary>
    private Steps StartRound()
    {
        using var block = BlockInput("rush hour begins");
        if (!Rush.StartTournament()) Notice.Show(Text.LiveOps("rush_hour_ended"), Rush.Icon);
        yield return TurnOver(Find<RoundButton>("how")!, 1);
        Refresh();
    }

    private static Tween TurnOver(Node icon, int direction) => icon.Tween(.5f, t =>
    {
        icon.Rotation = direction * MathF.Tau * t;
        icon.Scale = 1 + .3f * MathF.Sin(MathF.PI * t);
    }, Ease.InOut);

    // ---- while a round runs
    private List<Node> MakeStandings() =>
    [
        .. MakeEntries(), new Badge($"+{points} <icon={Rush.Icon}>"),
        new TimePill(new TimeLeft(Rush))
        {
            IgnoresLayout = true, Anchor = Place.Top, Pivot = Place.Center, Offset = new(0, 18),
            Fill = Palette.Paper, Shadow = 8,
        },
    ];

    /// <summary>Returns the players in the order of their ranks. The first is on the left.</summary>
    private static IEnumerable<Node> MakeEntries()
    {
        var ranks = Rush.GetRankings();  // also brings the scores of the bots up to date
        List<Standing> players = [Rush.OwnStanding];
        foreach (var bot in Rush.PlayerData.Bots)
            players.Add(new(bot.Name, bot.AvatarId, bot.Score, IsFree: !Rush.BotManager.IsBotJoined(bot)));
        return Enumerable.Range(0, players.Count).OrderBy(i => ranks[i])
            .Select(i => new RushHourWidgetEntry(players[i], ranks[i]));
    }

    /// <summary>Shows the end of a round: the players slide out, and the burger icon turns back.</summary>
    private Steps Finish()
    {
        yield return Tween(.3f, t =>
        {
            foreach (var node in Children)
            {
                node.Translation = new(0, 120 * t);
                node.Opacity = 1 - t;
            }
        });
        Refresh();
        yield return TurnOver(Children[0], -1);
    }
}
