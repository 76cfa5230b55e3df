namespace Zimoweave;

/// <summary>
/// The small menu that opens from the gear button of a level: music, sounds, the cell count shown while dragging, help,
/// and leaving the level. The level is paused while the menu is open.
/// </summary>
public sealed class InGameOptionsUi : Node
{
    private const string BlockerName = "gamePauseMenu";

    private readonly ClickCatcher veil = new() { Fill = Palette.Veil };
    private readonly Box panel;
    private readonly Node panelHolder;
    private readonly BigButton help = MakeButton("support", "ring-buoy", SupportDeskManager.Instance.OpenSupportDesk);
    private Tween? slideTween;
    private Lease? pause;

    public bool isOpen { get; private set; }
    /// <summary>
    /// The width of the bar that holds the gear button. The menu opens below the right end of that bar.
    /// </summary>
    public Length BarWidth { set => panelHolder.Width = value; }

    public InGameOptionsUi()
    {
        Size = Length.Fill;
        Active = false;
        Order = 3;  // above a tutorial and its skip button
        panel = new Card
        {
            Anchor = Place.TopRight, Origin = Place.TopRight, Offset = new(-36, 190),
            Radius = 56, Padding = 26, Layout = Layout.Column(24), Width = 860,
            Children =
            [
                new Tray
                {
                    Padding = 12, Layout = Layout.Column(10), Children =
                    [
                        SettingRow.MakeMusicRow(), SettingRow.MakeSoundRow(),
                        .. When(Game.GetGameMode() != GameMode.Zimodoku, () => new SettingRow(
                            "speech-balloon", "count_while_dragging", Player.BoardTooltipsActive,
                            isOn => Player.BoardTooltipsActive = isOn)),
                    ],
                },
                help,
                MakeButton("leave_level", "door", Quit),
            ],
        };
        panelHolder = new Node { Width = Length.FillCapped, Height = 0, Anchor = Place.Top, Children = [panel] };
        Children = [veil, panelHolder];  // the holder has no height, so touches beside the panel reach the veil
    }

    private static BigButton MakeButton(string text, string icon, Action onTap) => new(Text.Misc(text), onTap, icon)
    {
        Name = text, Width = 370, Height = 130, Tone = Tone.Blue, Padding = new(24, 0, 30, 16),
        buttonText = { FontSize = 58 },
    };

    /// <summary>Creates the gear button, which opens and closes this menu.</summary>
    public RoundButton MakeGearButton()
    {
        var gear = new RoundButton("gear", Toggle, 96) { Name = "pause" };
        gear.Add(new KeyCap(Key.Tab)
        {
            Anchor = Place.Bottom, Pivot = Place.Center,
            Works = () => isOpen || App.Current.Input.Reaches(gear, gear.Center),
        });
        return gear;
    }

    protected override void OnEnter() => Listen(veil.Clicked, CloseOptions);

    public void Toggle()
    {
        if (isOpen) CloseOptions();
        else OpenOptions();
    }

    public void OpenOptions()
    {
        if (isOpen || PopupManager.Instance.IsAnyPopupOpened()) return;
        isOpen = true;
        Game.isIngameOptionsShowing = true;
        Active = true;
        help.Active = SupportDeskManager.HasDesk;
        help.IsEnabled = SupportDeskManager.Instance.IsSupportDeskAvailable;
        pause = Game.HoldPause(this, "options menu");
        InputBlockerController.BlockInput(BlockerName, BlockerType.Board);
        Slide(opens: true);
        GameManager.OnPause.Raise(true);
    }

    public void CloseOptions()
    {
        if (!isOpen) return;
        isOpen = false;
        Game.isIngameOptionsShowing = false;
        pause?.End();
        InputBlockerController.UnblockInput(BlockerName, BlockerType.Board);
        Slide(opens: false);
        GameManager.OnPause.Raise(false);
    }

    private void Slide(bool opens)
    {
        float to = opens ? 1 : 0;
        // A menu that is still moving continues from where it is. The veil's opacity tells how far it is open.
        if (!slideTween.IsRunning) veil.Opacity = 1 - to;
        float from = veil.Opacity;
        slideTween?.End();
        slideTween = Tween(opens ? .25f : .16f, t =>
        {
            float progress = from + (to - from) * t;
            veil.Opacity = Math.Clamp(progress, 0, 1);
            panel.Scale = .6f + .4f * progress;
            panel.Opacity = Math.Clamp(progress * 1.5f, 0, 1);
            if (t >= 1 && !opens) Active = false;
        }, opens ? Ease.OutBack : Ease.In);
    }

    /// <summary>Opens the pause popup, in which the player can leave the level.</summary>
    private void Quit()
    {
        CloseOptions();
        var popup = Game.Mode.PausePopup;
        PopupManager.Instance.ShowPopupLater(popup,
            popupInfo: new(PopupGroup.None, PopupPlacement.Basic, PopupPlacementType.Info, popup.ToString()));
    }

    protected override void OnLeave() => Game.isIngameOptionsShowing = false;
}
