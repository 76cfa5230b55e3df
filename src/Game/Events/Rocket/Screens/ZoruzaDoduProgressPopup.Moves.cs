/*
 * Plays what has changed once the popup has come in. Open waits for the entry transition and
 * starts Show, which runs the flight, the safe, the explanation and the preview in turn, waiting
 * for each. They share the scene and the player's data, and each marks its news as seen before it
 * plays, so leaving early doesn't bring it back.
 */
namespace Zimoweave;

// What the last levels moved, a safe that opens, and once the best one of all.
public sealed partial class ZoruzaDoduProgressPopup
{
    private const float PreviewSeconds = 1.5f;

    public override void Open()
    {
        base.Open();
        Listen(popuper.OnEntryTransition, () => Start(Show()));
    }

    private Steps Show()
    {
        // Two runs at once would both move the same scene.
        if (isMoving) yield break;
        isMoving = true;
        SetupButtons();
        try
        {
            float height = Column.HeightOf(Data.Progress);
            (Data.ShownProgress, Data.PendingFailReveal) = (Data.Progress, false);      // who leaves now has seen it
            Data.Save(saveOnline: false);
            // The scene still stands at the old height, although the data already counts as seen.
            // Differences of up to 1 are ignored as rounding.
            if (scene.Altitude > height + 1) yield return Start(Move(scene.Fall(height)));
            else if (scene.Altitude < height - 1) yield return Start(Move(scene.Rise(height)));
            if (Data.PendingMilestoneReveal) yield return Start(OpenSafe());
            if (Rocket.ShowInfoPopupOnFirstOpen && !IsOver) yield return Start(Explain());
            if (!Data.HasSeenGrandRewardPreview && !IsOver) yield return Start(PreviewGrandReward());
        }
        finally                                                 // also when another popup covers it meanwhile
        {
            isMoving = false;
            // A preview that was broken off may have left the view partway up.
            scene.Aside = 0;
            SetupButtons();
        }
    }

    private Steps Move(Clip how)
    {
        var move = Play(how);
        var skip = Add(new TapAnywhere(move.Finish));
        try { yield return move; }
        finally { skip.Remove(); }
    }

    /// <summary>It was paid when the level was won.</summary>
    private Steps OpenSafe()
    {
        // The count of claimed safes is one more than the index of the last: 3 claimed gives safe
        // 2. With none claimed this is -1, and the method ends below after clearing the flag.
        int last = Data.ClaimedMilestones - 1;
        Data.PendingMilestoneReveal = false;
        Data.Save();
        if (last < 0 || last >= scene.Poles.Count) yield break;
        yield return Start(Move(scene.Poles[last].PlayRewardOpenAnimation()));
        if (Config.milestoneRewards[last] is not { Count: > 0 } rewards) yield break;
        bool seen = false;
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam(rewards),
            onHideCallback: () => seen = true, showOverCurrentPopup: true);
        // Show goes on only when the reward popup has been hidden.
        yield return Wait.Until(() => seen);
    }

    private Steps Explain()
    {
        Rocket.ShowInfoPopupOnFirstOpen = false;
        bool seen = false;
        PopupManager.Instance.ShowPopupNow(PopupType.ZoruzaDoduInfo, onHideCallback: () => seen = true,
            showOverCurrentPopup: true);
        yield return Wait.Until(() => seen);
    }

    /// <summary>The view goes up to the last safe, and back; a tap cuts it short.</summary>
    private Steps PreviewGrandReward()
    {
        Data.HasSeenGrandRewardPreview = true;
        Data.Save();
        bool skipped = false;
        var skip = Add(new TapAnywhere(() => skipped = true));
        try
        {
            yield return Start(Pan(0, scene.ToTop, 1.6f, () => skipped));
            var best = Config.milestoneRewards[scene.Poles.Count - 1];
            if (!skipped) RewardPeek.Show(scene.Poles[^1].safeBoxButton, best);
            double until = App.Current.RealTime + PreviewSeconds;
            yield return Wait.Until(() => skipped || App.Current.RealTime > until);
            // A tap shortens the way back to .25 s, starting from wherever the view stopped. This
            // pan must not be cut by the same flag, which would end it at once and leave the view
            // up there.
            yield return Start(Pan(scene.Aside, 0, skipped ? .25f : 1.2f, () => false));
        }
        finally { skip.Remove(); }
    }

    private Steps Pan(float from, float to, float seconds, Func<bool> isCut)
    {
        for (float time = 0; time < seconds && !isCut(); time += App.Current.Delta)
        {
            scene.Aside = from + (to - from) * Ease.InOut(time / seconds);
            yield return null;
        }
        // The loop stops short of the full time, so the exact end is set here. After a cut the
        // view stays where it is.
        if (!isCut()) scene.Aside = to;
    }
}
