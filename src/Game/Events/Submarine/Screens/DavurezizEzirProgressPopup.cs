using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The sea with its towers. What the last level moved is seen at once; a tap cuts it short.</summary>
public sealed partial class DavurezizEzirProgressPopup : PopupBase
{
    private readonly Label descText = new() { FontSize = 50, Lines = 0 };
    private readonly BigButton playButton = new("") { Name = "play", Anchor = Place.Bottom, Offset = new(0, -80) };
    private RoundButton closing = null!;
    private SubmarineScene scene = null!;
    private bool progressLost;
    private Playing? move;

    private static DavurezizEzirEventController Submarine => EventsManager.Get<DavurezizEzirEventController>();
    private static DavurezizEzirPlayerData Data => Submarine.PlayerData;
    private static SubmarineColumn Column => new(EventsManager.DavurezizEzir!);

    /// <summary>Nothing more can be won, and no wheel waits.</summary>
    private static bool IsOver => !Submarine.IsInProgress && !Submarine.HaveRewaradToCollect;

    protected override Node Build()
    {
        (popuper.faderTransparency, popuper.fillsScreen) = (0, true);
        progressLost = Submarine.ProgressLost;
        scene = new SubmarineScene(EventsManager.DavurezizEzir!,
            progressLost ? Column.HeightOf(Data.progressBeforeSink) : Data.previousDepth)
        {
            Charge = progressLost ? 1 : Submarine.BatteriesLeft,
        };
        closing = new RoundButton("cross-mark", Close) { Name = "close", Anchor = Place.TopRight, Offset = V(-30, 64) };
        Listen(Submarine.stateChanged, SetupButtons);
        SetupButtons();
        return new Node
        {
            Width = Length.Fill, Height = Length.Fill, Solid = true,
            Children =
            [
                scene, Head(), playButton, closing,
                new RoundButton("information", ShowInfo)
                {
                    Name = "info", Anchor = Place.BottomLeft, Offset = V(40, -106),
                },
            ],
        };
    }

    private Node Head() => new()
    {
        Anchor = Place.Top, Offset = V(0, 40), Layout = Layout.Column(42),
        Children =
        [
            new Ribbon(Text.LiveOps("submarine_rise_title")) { Loose = false, Pivot = null },
            new Box
            {
                Width = 860, Radius = 44, Fill = Palette.Glass, Shadow = 14, Padding = (40, 22),
                Layout = Layout.Column(),
                Children = [descText],
            },
            new TimePill(Submarine),
        ],
    };

    private void SetupButtons()
    {
        bool waits = Submarine.HaveRewaradToCollect;
        closing.Active = canBeClosed = !waits && move == null;
        descText.Text = Text.LiveOps(IsOver ? "submarine_event_end_desc" : waits ? "submarine_spin_desc"
            : progressLost ? "submarine_progress_lost_desc" : "submarine_progress_desc");
        playButton.buttonText.Text = waits ? Text.LiveOps("submarine_spin") : Text.Misc(IsOver ? "finish" : "play");
        playButton.SetOnClickEvent(waits ? () => Spin(Reached().First()) : IsOver ? Close : Play);
        playButton.Active = move == null;
        foreach (int tower in Data.collectedTowerIndexes) scene.Towers[tower].ShowSpinDone();
        if (move != null) return;
        foreach (int tower in Reached()) scene.Towers[tower].ShowSpinButton(() => Spin(tower));
    }

    /// <summary>Towers whose wheel waits.</summary>
    private static IEnumerable<int> Reached()
    {
        int reached = EventsManager.DavurezizEzir!.rewardsMilestones.Count(wins => Data.progress >= wins);
        return Enumerable.Range(0, reached).Except(Data.collectedTowerIndexes);
    }

    private static void Spin(int tower)
    {
        Submarine.towerRewardCollecting = tower;
        PopupManager.Instance.ShowPopupNow(PopupType.DavurezizEzirSpin, showOverCurrentPopup: true);
    }

    /// <summary>Back from a wheel.</summary>
    protected override void OnFocus() => SetupButtons();

    private void Play()
    {
        whenGone = BoardPopup.PlayOn;
        Close();
    }

    /// <summary>Who leaves after the end has seen it.</summary>
    public override void Close(bool shouldDestroy)
    {
        move?.Finish();
        if (shouldDestroy && IsOver) Submarine.EndEvent();
        base.Close(shouldDestroy);
    }
}
