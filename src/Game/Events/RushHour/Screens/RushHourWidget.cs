namespace Zimoweave;

/// <summary>Beside a level that is about to be played: the way into a round, or who stands where in it.</summary>
public sealed class RushHourWidget : Tray
{
    private static RushHourController Rush => EventsManager.RushHourController;
    private readonly int points = Rush.PointsAhead;
    private bool isPlaying;

    public RushHourWidget()
    {
        (Height, Padding, Layout) = (190, (24, 10), Layout.Row(20));
        Refresh();
    }

    protected override void OnShow() => Start(Watch());

    private Steps Watch()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            if (isPlaying) Refresh();
        }
    }

    private void Refresh()
    {
        foreach (var old in Children.ToArray()) old.Remove();
        isPlaying = Rush.PlayerData.IsStarted && Rush.Left > TimeSpan.Zero;
        if (isPlaying)
        {
            foreach (var entry in Entries()) Add(entry);
            Add(new Badge($"+{points} <icon={Rush.Icon}>"));
            Add(new TimeLeft(Rush)
            {
                Loose = true, Anchor = Place.Top, Pivot = Place.Center, FontSize = 42,
            });
            return;
        }
        bool isOver = Rush.PlayerData.IsStarted;
        Add(new Icon(Rush.Icon, 120));
        Add(new Label(Text.LiveOps(isOver ? "event_ended" : "rush_hour_title"))
        {
            FontSize = 54, Weight = 800, Width = Length.Fill,
        });
        Add(new BigButton(Text.Misc(isOver ? "continue" : "start"), isOver ? Rush.Open : Begin)
        {
            Name = "rush", Tone = Tone.Green, Width = 290, Height = 126, buttonText = { FontSize = 52 },
        });
    }

    private void Begin()
    {
        if (!Rush.StartTournament()) Notice.Say(Text.LiveOps("rush_hour_ended"), Rush.Icon);
        Refresh();
    }

    /// <summary>The first at the left. Who hasn't come yet is only a question.</summary>
    private static IEnumerable<Node> Entries()
    {
        var (ranks, data, me) = (Rush.GetRankings(), Rush.PlayerData, Player);
        var all = data.Bots.Select(bot => Rush.BotManager.IsBotJoined(bot)
                ? new Standing(bot.Name, bot.AvatarId, bot.Score) : new("", 0, 0))
            .Prepend(new(me.PlayerNameForShowing, me.PlayerAvatar, data.Score, IsMe: true));
        return all.Zip(ranks).OrderBy(one => one.Second).Select(one => Entry(one.First));
    }

    private static Box Entry(Standing who) => new()
    {
        Width = Length.Fill, Height = 150, Radius = 34, Fill = who.IsMe ? Palette.Cream : Palette.Paper,
        Layout = Layout.Column(0),
        Children =
        [
            new Icon(who.Name == "" ? "white-question-mark" : GameConstants.GetAvatarIcon(who.Avatar), 84),
            new Label(who.Name == "" ? "" : $"{who.Score}") { FontSize = 44, Weight = 800 },
        ],
    };
}

public sealed partial class RushHourController
{
    private static bool IsLevelPlayPopup(PopupType type) => type is PopupType.LevelPlay or PopupType.TimedLevelPlay;

    /// <summary>Popups that begin a level get the widget, above their button.</summary>
    private void OnPopupFocusChanged(PopupType type, bool isIn, float uiDelay)
    {
        if (!isIn || !IsLevelPlayPopup(type) || !isEventActive || IsOnCooldown) return;
        var card = PopupManager.Instance.RetrievePopupBaseByType(type)?.Find<PopupCard>();
        if (card == null || card.Find<RushHourWidget>() != null) return;
        int button = card.Children.ToList().FindIndex(child => child.Name == "play");
        card.Add(new RushHourWidget(), button);
    }
}
