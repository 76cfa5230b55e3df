namespace Zimoweave;

// Shows what has changed since the player's last look. A source's new sweets are saved as seen just before they fly, so
// that they don't fly again if the popup is closed meanwhile. The jar's content is saved afterwards, as far as it was
// shown; the rest is shown the next time.
public sealed partial class SeasonalCollectionEventPopup
{
    private const float FlyerStagger = .04f;
    private const int MaxFlyersPerStep = 8;

    private float shownTokens;
    private Routine? updateRoutine;
    /// <summary>The number of sweets on display. There may be more than fit into the jar.</summary>
    private int RoundedTokens => (int)MathF.Round(shownTokens);

    private void ShowLastSeenState()
    {
        ShowProgress(Math.Min(Data.TokensShown, Data.TotalTokens));
        foreach (var row in list.Rows)
        {
            int shownEarned = Math.Min(Data.EarnedShown.GetValueOrDefault(row.Id), row.Row.Earned);
            var state = row.Row.State;
            bool hasNewTokens = shownEarned < row.Row.Earned;
            // The row is marked as complete only after its new sweets were shown.
            if (hasNewTokens && state == CollectionSourceState.Complete) state = CollectionSourceState.Live;
            row.ShowEarned(shownEarned);
            row.ShowState(state);
        }
        list.Arrange([.. list.Rows.OrderBy(GetShownPosition)]);

        static int GetShownPosition(SeasonalCollectionEventRowUi row)
        {
            int position = Data.OrderShown.IndexOf(row.Id);
            return position >= 0 ? position : int.MaxValue;  // new rows come last
        }
    }

    private void ShowProgress(float tokens)
    {
        shownTokens = tokens;
        jar.SweetCount = RoundedTokens;
        progressText.Text = $"{RoundedTokens}/{config.TokensForReward}";
    }

    public override void Open()
    {
        base.Open();
        SeasonalCollectionEventRewardFeed.Instance.Forget();
    }

    protected override void OnArrived()
    {
        if (!updateRoutine.IsRunning) updateRoutine = Start(PlayWhatChanged());
    }

    /// <summary>
    /// Shows all changes, one after the other. A tap speeds this up, and only the close button works meanwhile.
    /// </summary>
    private Steps PlayWhatChanged()
    {
        using var fast = new FastForward(this);
        var inputBlock = BlockAllButClose();
        foreach (var row in list.Rows)
        {
            int shownEarned = Data.EarnedShown.GetValueOrDefault(row.Id), earned = row.Row.Earned;
            if (shownEarned == earned) continue;
            Data.EarnedShown[row.Id] = earned;
            Data.Save();
            if (shownEarned < earned) yield return Start(ScoreUpdated(row, earned - shownEarned));
            if (row.Row.State == CollectionSourceState.Complete) yield return Start(SourceCompleted(row));
        }
        if (!list.DisplayedRows.SequenceEqual(list.Rows))
        {
            list.Arrange(list.Rows, SeasonalCollectionEventList.MoveSeconds);
            yield return Wait.Seconds(SeasonalCollectionEventList.MoveSeconds);
        }
        yield return Start(MoveProgress(Data.TotalTokens, 1));
        SaveSeenState();
        inputBlock.End();
        if (Season.IsRewardPopupPending) yield return Start(RewardUnlocked());
        if (Season.State == EventState.Ending && !Data.EndShown) yield return Start(EventEnded());
    }

    private InputBlock BlockAllButClose() => BlockInput("sweets come", this, except: node => node.IsIn(closeButton!));

    /// <summary>Celebrates the jar at the end of the season, when no more sweets will come.</summary>
    private Steps EventEnded()
    {
        Data.EndShown = true;
        Data.Save();
        using var celebration = Celebrate(jar.Parent!, new(CelebrationSize.Little, 300)
        {
            IgnoresLayout = true, Order = -1,
        });
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellOpen);
        yield return jar.Pulse(.6f, growth: .15f, swings: 2);
        yield return Wait.Seconds(.4f);
    }

    /// <summary>Adds a celebration, and removes it when the returned lease ends.</summary>
    private Lease Celebrate(Node parent, Celebration celebration) => Lease("joy", parent.Add(celebration).Remove);

    /// <summary>Shows the sweets that a source has given since the last visit.</summary>
    private Steps ScoreUpdated(SeasonalCollectionEventRowUi row, int tokens)
    {
        yield return list.ScrollTo(row, .25f);  // the sweets fly from where the player sees the row
        bool haveAllLanded = false;
        new IconFlyAnimation(jar, Season.Icon, 88)
        {
            maxFlyers = MaxFlyersPerStep, stagger = FlyerStagger, landPunch = .06f,
        }.Fly(row.Icon, tokens, (landedCount, iconCount) => haveAllLanded = landedCount == iconCount);
        row.ShowEarned(row.Row.Earned);
        row.Pulse(.3f, growth: .05f);
        yield return Wait.Until(() => haveAllLanded);
        yield return Start(MoveProgress(Math.Min(shownTokens + tokens, Data.TotalTokens), .4f));
    }

    private Steps MoveProgress(float to, float seconds)
    {
        float from = shownTokens;
        if (from == to) yield break;
        AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarFill);
        yield return Tween(seconds, t => ShowProgress(from + (to - from) * t), Ease.Out);
        progressText.Pulse(.3f, growth: .25f);
    }

    /// <summary>Shows that a source has given all its sweets.</summary>
    private Steps SourceCompleted(SeasonalCollectionEventRowUi row)
    {
        row.ShowState(CollectionSourceState.Complete);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellOpen);
        using var celebration = Celebrate(row, new(CelebrationSize.Little, 160)
        {
            IgnoresLayout = true, Anchor = Place.Left, Pivot = Place.Center, Offset = new(68, 0), Order = -1,
        });
        yield return row.Pulse(.45f, growth: .07f, swings: 2);
        yield return Wait.Seconds(.55f);
    }

    /// <summary>Presents the avatar. The player has owned it since the last sweet came.</summary>
    private Steps RewardUnlocked()
    {
        using var celebration = Celebrate(rewardAvatarImage.Parent!,
            new(CelebrationSize.Little, 300) { IgnoresLayout = true, Order = -1 });
        using (BlockAllButClose())
            yield return rewardAvatarImage.Pulse(.6f, growth: .2f, swings: 2);
        Season.MarkAvatarRewardShown();
        yield return Start(ShowOver(PopupType.Reward, AvatarReward));
        rewardClaimedMarker.Active = true;
    }

    /// <summary>
    /// Saves what the player has seen, even if the popup is closed during an animation. The rest is shown the next
    /// time.
    /// </summary>
    private void SaveSeenState()
    {
        string[] order = [.. list.DisplayedRows.Select(row => row.Id)];
        if (Data.TokensShown == RoundedTokens && Data.OrderShown.SequenceEqual(order)) return;
        Data.TokensShown = RoundedTokens;
        Data.OrderShown = [.. order];
        Data.Save();
    }

    protected override void OnLeave() => SaveSeenState();
}
