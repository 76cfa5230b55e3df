namespace Zimoweave;

/// <summary>The popup with the submarine's climb between the towers.</summary>
public sealed class DavurezizEzirProgressPopup() : ClimbPopup(EventName.DavurezizEzir, PopupType.DavurezizEzirInfo)
{
    private SubmarineScene scene = null!;
    /// <summary>True if the submarine had sunk since the last visit when this popup was opened.</summary>
    private bool progressLost;

    private static DavurezizEzirEventController Submarine => EventsManager.Get<DavurezizEzirEventController>();
    private static DavurezizEzirPlayerData Data => Submarine.PlayerData;
    /// <summary>The height that belongs to the number of won levels.</summary>
    private float TargetAltitude => scene.Column.HeightOf(Data.progress);

    protected override Node MakeScene()
    {
        progressLost = Submarine.ProgressLost;
        var column = EventsManager.DavurezizEzir!.Column;
        int lostWins = Data.progressBeforeSink;
        scene = progressLost ? new SubmarineScene(column, column.HeightOf(lostWins), column.PoleOf(lostWins))
            : new SubmarineScene(column, Data.previousDepth, Submarine.NextMilestone);
        scene.Vessel.Charge = progressLost ? 1 : Submarine.BatteriesLeft;
        return scene;
    }

    protected override float LeftMargin => scene.TowersRightEdge + 24;

    /// <summary>
    /// True if the event or the empty battery still has to be explained. Nothing is explained after the end of the
    /// event.
    /// </summary>
    private bool HasToExplain =>
        !IsOver && (Submarine.ShowInfoPopupOnFirstOpen || Submarine.IsBatteryNewlyEmpty);

    protected override bool HasAnimation =>
        Data.progressBeforeSink > 0 && progressLost || scene.Altitude < TargetAltitude - 1 || HasToExplain;

    protected override bool DelaysPlayButton => Submarine.HaveRewaradToCollect || HasToExplain;

    protected override string MessageKey
    {
        get
        {
            if (IsOver) return "submarine_event_end_desc";
            if (Submarine.HaveRewaradToCollect) return "submarine_spin_desc";
            return progressLost ? "submarine_progress_lost_desc" : "submarine_progress_desc";
        }
    }

    protected override (string Text, Action Tap)? MainButton => Submarine.HaveRewaradToCollect ? null : base.MainButton;

    protected override void SetupButtons()
    {
        base.SetupButtons();
        foreach (int tower in Data.collectedTowerIndexes) scene.Poles[tower].ShowSpinDone();
        if (IsMoving) return;
        var reachedTowers = Enumerable.Range(0, scene.Column.PoleOf(Data.progress));
        foreach (int tower in reachedTowers.Except(Data.collectedTowerIndexes))
            scene.Poles[tower].ShowSpinButton(() => Spin(tower));
    }

    private void Spin(int tower)
    {
        Submarine.towerRewardCollecting = tower;
        PopupManager.Instance.ShowPopupNow(PopupType.DavurezizEzirSpin, showOverCurrentPopup: true,
            onCloseCallback: SetupButtons, onHideCallback: () => Play(scene.LookAt(Submarine.NextMilestone)));
    }

    /// <summary>Updates the buttons when the player comes back from a wheel.</summary>
    protected override void OnFocus() => SetupButtons();

    /// <summary>
    /// Shows what has happened since the last visit. All of it counts as seen from the start: if the player leaves
    /// during the animation, the submarine is in the right place the next time.
    /// </summary>
    protected override Steps ShowChanges()
    {
        bool isFirst = Submarine.ShowInfoPopupOnFirstOpen && !IsOver;
        if (isFirst) yield return Start(Explain());
        bool isSinking = progressLost && Data.progressBeforeSink > 0;
        Data.previousDepth = TargetAltitude;
        Data.progressBeforeSink = 0;
        Data.Save(saveOnline: false);
        if (isSinking) yield return Start(PlayClip(scene.Sink(), AudioType.HotStreak_ProgressBarDeflating));
        else if (scene.Altitude < TargetAltitude - 1)
        {
            var rise = scene.Rise(TargetAltitude, Submarine.NextMilestone);
            yield return Start(PlayClip(rise, AudioType.HotStreak_ProgressBarFill));
        }
        if (!IsOver && (isFirst || Submarine.IsBatteryNewlyEmpty)) yield return Start(ExplainBatteries());
    }

    private Steps ExplainBatteries()
    {
        if (Data.failedLevelOnce) Data.oneLifeLeftTooltipShowed = true;
        Data.Save(saveOnline: false);
        var tutorial = Add(new BatteryTutorial(scene.Vessel));
        yield return Wait.Until(() => tutorial.Ended);
    }
}
