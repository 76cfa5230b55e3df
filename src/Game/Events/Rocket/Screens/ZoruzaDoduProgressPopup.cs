namespace Zimoweave;

/// <summary>
/// The popup with the rocket's flight. Safes that the rocket has reached open here, and the player is shown once what
/// the best safe contains.
/// </summary>
public sealed class ZoruzaDoduProgressPopup() : ClimbPopup(EventName.ZoruzaDodu, PopupType.ZoruzaDoduInfo)
{
    private RocketScene scene = null!;
    /// <summary>The rewards of all safes that were reached since the player last saw the rocket.</summary>
    private Reward[] foundRewards = [];
    /// <summary>True if the rocket had fallen since the last visit when this popup was opened.</summary>
    private bool progressLost;
    /// <summary>True while the player is shown what the best safe contains.</summary>
    private bool showsGrandReward;

    private static ZoruzaDoduEventController Rocket => EventsManager.Get<ZoruzaDoduEventController>();
    private static ZoruzaDoduPlayerData Data => Rocket.PlayerData;
    private static ZoruzaDodu Config => EventsManager.ZoruzaDodu!;

    /// <summary>
    /// The number of the next safe, or of the safe that was opened last if the player hasn't seen that yet.
    /// </summary>
    private static int Goal => Rocket.NextMilestone - (Data.PendingMilestoneReveal ? 1 : 0);

    protected override void AfterOnSnow(object? param) => Rocket.ClaimReachedMilestones();

    protected override Node MakeScene()
    {
        progressLost = Data.Progress < Data.ShownProgress;
        scene = new RocketScene(Config, Config.Column.HeightOf(Data.ShownProgress), Goal);
        foundRewards = FindNewRewards();
        for (int i = 0; i < scene.Poles.Count; i++)
        {
            var pole = scene.Poles[i];
            var rewards = Config.milestoneRewards[i];
            if (i < Goal) pole.ShowRewardAlreadyOpened();
            else pole.safeBoxButton.OnPointerDownAction = () => pole.PeekMilestoneRewards(rewards);
        }
        return scene;
    }

    /// <summary>
    /// Returns the rewards of the safes that the player hasn't seen open. What was really paid counts, if it is known:
    /// the seasonal collection may have changed the content of the safes since then.
    /// </summary>
    private Reward[] FindNewRewards()
    {
        if (Data.Found is { Count: > 0 } paid) return [.. paid];
        int firstUnseen = Math.Min(scene.Column.PoleOf(Data.ShownProgress), Goal);
        return [.. Config.milestoneRewards[firstUnseen..Rocket.NextMilestone].SelectMany(rewards => rewards)];
    }

    protected override bool HasAnimation => Data.ShownProgress != Data.Progress || DelaysPlayButton;

    protected override bool DelaysPlayButton =>
        Data.PendingMilestoneReveal || !Data.HasSeenGrandRewardPreview && !IsOver;

    protected override string MessageKey
    {
        get
        {
            if (Data.PendingMilestoneReveal) return "rocket_rise_reached";
            if (showsGrandReward) return "rocket_rise_best";
            if (Rocket.IsDone) return "rocket_rise_all";
            if (IsOver) return "rocket_rise_over";
            return progressLost ? "rocket_rise_lost" : "rocket_rise_progress";
        }
    }

    protected override (string Text, Action Tap)? MainButton =>
        IsOver ? base.MainButton : (Text.Misc("play"), PlayOrSolveMission);

    /// <summary>
    /// Shows what has happened since the last visit. All of it counts as seen from the start: if the player leaves
    /// during the animation, the rocket is in the right place the next time.
    /// </summary>
    protected override Steps ShowChanges()
    {
        if (Rocket.ShowInfoPopupOnFirstOpen && !IsOver) yield return Start(Explain());
        float height = scene.Column.HeightOf(Data.Progress);
        Data.ShownProgress = Data.Progress;
        Data.PendingFailReveal = false;
        Data.Save(saveOnline: false);
        scene.Preview = 0;
        if (scene.Altitude > height + 1)
            yield return Start(PlayClip(scene.Fall(height, Goal), AudioType.HotStreak_ProgressBarDeflating));
        else if (scene.Altitude < height - 1)
            yield return Start(PlayClip(scene.Rise(height, Goal), AudioType.GAMEPLAY_Booster_Rockets));
        if (Data.PendingMilestoneReveal) yield return Start(OpenSafe(Goal));
        if (IsOver) yield break;
        if (!Data.HasSeenGrandRewardPreview) yield return Start(PreviewGrandReward());
    }

    /// <summary>Opens a safe and shows its rewards. They were already paid when the level was won.</summary>
    private Steps OpenSafe(int index)
    {
        yield return Start(PlayClip(scene.Poles[index].PlayRewardOpenAnimation(), AudioType.GAMEPLAY_ShellOpen));
        Data.PendingMilestoneReveal = false;
        Data.Found = [];
        Rocket.UnshownRewards.Clear();
        Data.Save();
        if (foundRewards.Length > 0) yield return Start(ShowOver(PopupType.Reward, new RewardParam(foundRewards)));
        SetupButtons();
        yield return Start(PlayClip(scene.LookAt(Goal)));
    }

    /// <summary>
    /// Moves the view up to the last safe, shows what is in it, and moves back. A tap ends this early.
    /// </summary>
    private Steps PreviewGrandReward()
    {
        Data.HasSeenGrandRewardPreview = true;
        Data.Save();
        showsGrandReward = true;
        SetupButtons();
        ToolTipBubble? bubble = null;
        var pole = scene.Poles[^1];
        var rewards = Config.milestoneRewards[scene.Poles.Count - 1];
        var playback = Play(new Clip("the best safe")
            .Track(0, 1.6f, t => scene.Preview = t, Ease.InOut)
            .Call(1.9f, () => bubble = pole.PeekMilestoneRewards(rewards))
            .Track(3.5f, 3.7f, t => bubble?.Opacity = 1 - t)
            .Call(3.7f, () => bubble?.DestroyMe())
            .Track(3.9f, 5.1f, t => scene.Preview = 1 - t, Ease.InOut));
        var cover = Add(new TapAnywhere(playback.End));
        try { yield return playback; }
        finally
        {
            showsGrandReward = false;
            cover.Remove();
            bubble?.DestroyMe();
        }
        float preview = scene.Preview;
        if (preview > 0) yield return Tween(.3f, t => scene.Preview = preview * (1 - t), Ease.InOut);
    }
}
