using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The tower and the sky. What the last levels moved is seen at once; a tap cuts it short.</summary>
public sealed partial class ZoruzaDoduProgressPopup : PopupBase
{
    private readonly Label descText = new() { FontSize = 50, Lines = 0 };
    private readonly BigButton playButton = new("") { Name = "play", Anchor = Place.Bottom, Offset = new(0, -80) };
    private RoundButton closing = null!, infoButton = null!;
    private RocketScene scene = null!;
    private bool progressLost, isMoving;

    private static ZoruzaDoduEventController Rocket => EventsManager.Get<ZoruzaDoduEventController>();
    private static ZoruzaDoduPlayerData Data => Rocket.PlayerData;
    private static ZoruzaDodu Config => EventsManager.ZoruzaDodu!;
    private static RocketColumn Column => new(Config);
    private static bool IsOver => !Rocket.IsInProgress;

    protected override Node Build()
    {
        (popuper.faderTransparency, popuper.fillsScreen) = (0, true);
        Rocket.RefreshState();
        progressLost = Data.Progress < Data.ShownProgress;
        scene = new RocketScene(Config, Column.HeightOf(Data.ShownProgress));
        int opened = Data.ClaimedMilestones - (Data.PendingMilestoneReveal ? 1 : 0);
        for (int i = 0; i < scene.Poles.Count; i++)
        {
            var (pole, rewards) = (scene.Poles[i], Config.milestoneRewards[i]);
            if (i < opened) pole.ShowRewardAlreadyOpened();
            else pole.safeBoxButton.SetOnClickEvent(() => RewardPeek.Show(pole.safeBoxButton, rewards));
        }
        closing = new RoundButton("cross-mark", Close) { Name = "close", Anchor = Place.TopRight, Offset = V(-30, 64) };
        infoButton = new RoundButton("information", ShowInfo)
        {
            Name = "info", Anchor = Place.BottomLeft, Offset = V(40, -106),
        };
        Listen(Rocket.stateChanged, SetupButtons);
        SetupButtons();
        return new Node
        {
            Width = Length.Fill, Height = Length.Fill, Solid = true,
            Children = [scene, Head(), playButton, closing, infoButton],
        };
    }

    private Node Head() => new()
    {
        Anchor = Place.Top, Offset = V(0, 40), Layout = Layout.Column(42),
        Children =
        [
            new Ribbon(Text.LiveOps("rocket_rise_title")) { Loose = false, Pivot = null },
            new Box
            {
                Width = 860, Radius = 44, Fill = Palette.Glass, Shadow = 14, Padding = (40, 22),
                Layout = Layout.Column(),
                Children = [descText],
            },
            new TimePill(Rocket),
        ],
    };

    private void SetupButtons()
    {
        descText.Text = Text.LiveOps(Rocket.AllMilestonesClaimed ? "rocket_rise_all" : IsOver ? "rocket_rise_over"
            : progressLost ? "rocket_rise_lost" : "rocket_rise_progress");
        playButton.buttonText.Text = Text.Misc(IsOver ? "finish" : "play");
        playButton.SetOnClickEvent(IsOver ? Close : Play);
        closing.Active = infoButton.Active = playButton.Active = canBeClosed = !isMoving;
    }

    private void ShowInfo() => PopupManager.Instance.ShowPopupNow(PopupType.ZoruzaDoduInfo, showOverCurrentPopup: true);

    private void Play()
    {
        whenGone = BoardPopup.PlayOn;
        Close();
    }

    /// <summary>Who leaves after the end has seen it.</summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy && IsOver) Rocket.EndEvent();
        base.Close(shouldDestroy);
    }
}
