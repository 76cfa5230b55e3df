namespace Zimoweave;

// What the last level moved, and then what a newcomer has to know.
public sealed partial class DavurezizEzirProgressPopup
{
    public override void Open()
    {
        base.Open();
        Listen(popuper.OnEntryTransition, GoOn);
    }

    private void GoOn() => Start(Show());

    /// <summary>It counts as seen when it begins: who leaves meanwhile finds the submarine where it belongs.</summary>
    private Steps Show()
    {
        float height = Column.HeightOf(Data.progress);
        if (progressLost && Data.progressBeforeSink > 0)
        {
            Data.progressBeforeSink = 0;
            yield return Start(Move(scene.Sink()));
        }
        else if (scene.Depth < height - 1) yield return Start(Move(scene.Rise(height)));
        if (Submarine.infoPopupShowFirstTime) ShowInfo();
        else if (Submarine.IsBatteryNewlyEmpty) ShowLives();
    }

    private Steps Move(Clip how)
    {
        Data.previousDepth = Column.HeightOf(Data.progress);
        Data.Save(saveOnline: false);
        move = Play(how);
        SetupButtons();
        var skip = Add(new TapAnywhere(move.Finish));
        try { yield return move; }
        finally                                                 // also when another popup covers it meanwhile
        {
            move = null;
            skip.Remove();
            SetupButtons();
        }
    }

    // ---- what it is about
    private void ShowInfo()
    {
        bool isFirst = Submarine.infoPopupShowFirstTime;
        Submarine.infoPopupShowFirstTime = false;
        PopupManager.Instance.ShowPopupNow(PopupType.DavurezizEzirInfo, onHideCallback: isFirst ? ShowLives : null,
            showOverCurrentPopup: true);
    }

    private void ShowLives()
    {
        if (Data.failedLevelOnce) Data.oneLifeLeftTooltipShowed = true;
        Data.Save(saveOnline: false);
        Add(new SubmarineLives(scene.Vessel, Data.failedLevelOnce));
    }
}
