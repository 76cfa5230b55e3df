namespace Zimoweave;

public sealed partial class MissionObject
{
    /// <summary>
    /// The mission is full, and the player claims it: it pays, its place comes alive, and the next one opens.
    /// What it means is recorded at once, together; then it is shown.
    /// </summary>
    public void SolvePuzzle()
    {
        if (!myState.CanBeSolved || myState.solved) return;
        myState.solved = true;
        new MissionCompletedEvent(myState.name, Game.currentLevel).Send();
        var rewards = Model.missionRewards;
        if (rewards.Count > 0)
            Player.Currencies.Increase(rewards, "reward_missioncomplete", "mission_complete_reward_popup");
        Game.NotifyMissionPassed();
        parent.ForceRefreshChapter();
        if (parent.myState.completed) Game.NotifyChapterPassed();
        Player.FunnelsSave.AddMissionComplete(missionNumber + 1);
        Start(SwitchStates());
    }

    private Steps SwitchStates()
    {
        using var aside = UiPopupInteraction.StepAside(this);
        using (BlockInput("mission comes alive"))
        using (new Haste(this))
        {
            var map = LevelsController.Instance!;
            parent.avatar?.HideAvatar();
            sign?.Remove();
            yield return map.LookAt(spot);
            parent.Watch(spot);
            var solving = spot.Solve();
            yield return Wait.Until(() => spot.Look == SpotLook.Solved);
            parent.avatar?.Cheer();
            string place = Text.Chapters($"chapter_{parent.ChapterNumber}_mission_{missionNumber}_name");
            var name = map.Add(new PlaceName(place, spot));
            yield return solving;
            name.Remove();
            ShowSign(myState.score);
            yield return map.LookAt(null);
            if (Game.LastLevelReached) ChapterObject.refreshExternalUi.Raise();
            else if (!parent.myState.completed) parent.GetChapterObjectCurrentMission()?.UnlockMission();
            bool isFirst = parent.ChapterNumber < 2 && !Game.LastLevelReached;      // it is new, and looked at longer
            yield return Wait.Seconds(isFirst ? 1.6f : .6f);
        }
        PopupManager.Instance.ShowPopupLater(PopupType.MissionCompleted,
            new MissionCompletedParam(parent.ChapterNumber, missionNumber), onCloseCallback: ShowReward,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "MissionCompleted"));
    }

    /// <summary>Light runs over its mosaic: it is next. What was won for it meanwhile stands there.</summary>
    public void UnlockMission()
    {
        if (Status == CurrentMissionStatus.Unlocked) spot.Open(Share(myState.score));
        ShowSign(myState.score);
        ChapterObject.refreshExternalUi.Raise();
    }

    // ---- what follows, one popup after another

    private void ShowReward()
    {
        if (Model.missionRewards.Count == 0) ShowStory();
        else
            PopupManager.Instance.ShowPopupLater(
                PopupType.Reward, new RewardParam(Model.missionRewards), onCloseCallback: ShowStory);
    }

    private void ShowStory()
    {
        if (ConfigVariables.OnboardingNewChapters) ShowComic();
        else ShowChapters();
    }

    /// <summary>
    /// The story goes on by a page; with a chapter's last mission by two, for the next chapter's first belongs to it.
    /// </summary>
    private void ShowComic()
    {
        int pages = ChapterAssets.Comic(parent.ChapterNumber)?.comicConfig.Count ?? 0, next = missionNumber + 1;
        if (next >= pages)
        {
            ShowChapters();
            return;
        }
        var unlock = next < pages - 1 ? comicUnlockType.single : comicUnlockType.duble;
        PopupManager.Instance.ShowPopupLater(
            PopupType.Chapters, new ChaptersParam(false, unlock), onCloseCallback: ShowChapters);
    }

    private void ShowChapters()
    {
        if (!parent.myState.completed || Game.LastLevelReached) ShowQueue();
        else
            PopupManager.Instance.ShowPopupLater(PopupType.Chapters, new ChaptersParam(true), onCloseCallback: () =>
            {
                if (LevelsController.Instance is { } map) map.Start(map.SailToNextChapter());
            });
    }

    private void ShowQueue()
    {
        if (LevelsController.Instance is { } map && !Game.LastLevelReached) map.Start(ShowNext(map));
        else Game.CheckAnimationsStateDone();
    }

    /// <summary>Zimo goes on, and the picture of the next place flies into the bar above.</summary>
    private Steps ShowNext(LevelsController map)
    {
        parent.ShowNextMission();
        yield return Wait.Until(() => !PopupManager.Instance.IsAnyPopupOpened());
        if (map.IsCurrentChapterLoaded && map.currentChapter!.GetChapterObjectCurrentMission() is { } next
            && App.Current.Root.Find<MissionProgressUi>() is { } bar)
        {
            using var block = map.BlockInput("the next place is shown");
            using var haste = new Haste(map);
            yield return bar.LerpIconFromBanner(next.spot.ToScreen(next.spot.Top * .5f));
        }
        Game.CheckAnimationsStateDone();
    }
}
