namespace Zimoweave;

public sealed partial class MissionObject
{
    /// <summary>
    /// Solves a full mission: pays its reward, brings its place to life and opens the next mission. All of that is
    /// recorded at once, and shown afterwards.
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

    /// <summary>
    /// Shows how the place comes alive and the next mission opens. Then opens the popup about the completed mission.
    /// </summary>
    private Steps SwitchStates()
    {
        using var unshownRewards = new ArrivingRewards(this, Model.missionRewards);
        using var hiddenHud = UiPopupInteraction.HideHud(this);
        using (BlockInput("mission comes alive"))
        using (new FastForward(this))
        {
            var map = LevelsController.Instance!;
            parent.avatar?.HideAvatar();  // Zimo flies off, and PutZimoBeside lets him land again
            sign?.Remove();
            yield return map.LookAt(spot);
            parent.PutZimoBeside(spot);
            var solving = spot.Solve();
            yield return Wait.Until(() => spot.Look == MissionSpotLook.Solved);
            parent.avatar?.Cheer();
            var placeName = map.Add(new PlaceName(LocalizedName, spot));
            yield return solving;
            placeName.FadeAway();
            ShowSign(myState.score);
            yield return map.LookAt(null);
            if (Game.LastLevelReached) ChapterObject.refreshExternalUi.Raise();
            else if (!parent.myState.completed) parent.GetChapterObjectCurrentMission()?.UnlockMission();
            // the first places are still new to the player, so they are shown longer
            bool isFirst = parent.ChapterNumber < 2 && !Game.LastLevelReached;
            yield return Wait.Seconds(isFirst ? 1.6f : .6f);
        }
        PopupManager.Instance.ShowPopupLater(PopupType.MissionCompleted,
            new MissionCompletedParam(parent.ChapterNumber, missionNumber), onCloseCallback: ShowReward,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info, "MissionCompleted"));
    }

    /// <summary>
    /// Opens the place of the next mission with a band of light. Levels already won for it are shown at once.
    /// </summary>
    public void UnlockMission()
    {
        if (Status == CurrentMissionStatus.Unlocked) spot.Open(ShareOf(myState.score));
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
    /// Opens the next page of the story. The last mission of a chapter opens two pages: the last one of the chapter and
    /// the first one of the next.
    /// </summary>
    private void ShowComic()
    {
        int pages = ChapterAssets.Comic(parent.ChapterNumber)?.comicConfig.Count ?? 0;
        int next = missionNumber + 1;
        if (next >= pages)
        {
            ShowChapters();
            return;
        }
        var unlock = next < pages - 1 ? comicUnlockType.single : comicUnlockType.duble;
        PopupManager.Instance.ShowPopupLater(
            PopupType.Chapters, new ChaptersParam(false, unlock), onCloseCallback: ShowChapters);
    }

    /// <summary>
    /// After the last mission of a chapter, opens the book at the finished chapter and then sails to the next island.
    /// After any other mission, the map goes on.
    /// </summary>
    private void ShowChapters()
    {
        if (!parent.myState.completed || Game.LastLevelReached) ShowQueue();
        else
            PopupManager.Instance.ShowPopupLater(PopupType.Chapters, new ChaptersParam(true), onCloseCallback: () =>
            {
                if (LevelsController.Instance is { } map) map.Start(map.SailToNextChapter());
            });
    }

    /// <summary>
    /// Leads on to the next mission, if there is one, and then to everything else that is due on the map.
    /// </summary>
    private void ShowQueue()
    {
        if (LevelsController.Instance is { } map && !Game.LastLevelReached) map.Start(ShowNext(map));
        else Game.CheckAnimationsStateDone();
    }

    /// <summary>
    /// Moves Zimo on, and lets the picture of the next place fly into the bar above the map. If more popups follow, the
    /// other buttons of the map stay away.
    /// </summary>
    private Steps ShowNext(LevelsController map)
    {
        using var hiddenHud = Game.HasMapInteraction() ? UiPopupInteraction.HideHud(map) : null;
        parent.ShowNextMission();
        yield return Wait.Until(() => !PopupManager.Instance.IsAnyPopupOpened());
        if (map.IsCurrentChapterLoaded && map.currentChapter!.GetChapterObjectCurrentMission() is { } next
            && App.Current.Root.Find<MissionProgressUi>() is { } bar)
        {
            using var block = map.BlockInput("the next place is shown");
            using var fast = new FastForward(map);
            yield return bar.LerpIconFromBanner(next.spot.ToScreen(next.spot.Top * .5f));
        }
        Game.CheckAnimationsStateDone();
    }
}
