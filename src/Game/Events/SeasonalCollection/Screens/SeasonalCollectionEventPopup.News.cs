namespace Zimoweave;

// Shows what has changed since the player's last look. Each change is saved as seen as soon as it was shown; the rest
// is shown the next time.
public sealed partial class SeasonalCollectionEventPopup
{
    private const float FlyerStagger = .04f, MoveSeconds = .8f;
    private const int MaxFlyersPerStep = 8;

    private float shownTokens;
    private Routine? updateRoutine;
    /// <summary>The number of sweets on display. There may be more than fit into the jar.</summary>
    private int Tokens => (int)MathF.Round(shownTokens);

    private void ShowLastSeenState()
    {
        ShowProgress(Math.Min(Data.TokensShown, Data.TotalTokens));
        foreach (var row in list.Rows)
        {
            int seen = Data.EarnedShown.GetValueOrDefault(row.Id);
            bool isNew = seen < row.Row.Earned;
            row.ShowEarned(isNew ? seen : row.Row.Earned);
            row.ShowState(isNew && row.Row.State == CollectionSourceState.Complete ? CollectionSourceState.Live
                : row.Row.State);
        }
        list.Arrange([.. list.Rows.OrderBy(row =>
            Data.OrderShown.IndexOf(row.Id) is >= 0 and var at ? at : int.MaxValue)]);
    }

    private void ShowProgress(float tokens)
    {
        shownTokens = tokens;
        jar.SweetCount = Tokens;
        progressText.Text = $"{Tokens}/{config.TokensForReward}";
    }

    public override void Open()
    {
        base.Open();
        SeasonalCollectionEventRewardFeed.Instance.Forget();
        whenOpened = () => { if (updateRoutine is not { Ended: false }) updateRoutine = Start(PlayWhatChanged()); };
    }

    /// <summary>
    /// Shows all changes, one after the other. A tap speeds this up, and only the close button works meanwhile.
    /// </summary>
    private Steps PlayWhatChanged()
    {
        using var haste = new FastForward(this);
        var quiet = BlockAllButClose();
        foreach (var row in list.Rows)
        {
            int seen = Data.EarnedShown.GetValueOrDefault(row.Id), earned = row.Row.Earned;
            if (seen == earned) continue;
            Data.EarnedShown[row.Id] = earned;
            Data.Save();
            if (seen < earned) yield return Start(ScoreUpdated(row, earned - seen));
            if (row.Row.State == CollectionSourceState.Complete) yield return Start(SourceCompleted(row));
        }
        if (!list.DisplayedRows.SequenceEqual(list.Rows))
        {
            list.Arrange(list.Rows, MoveSeconds);
            yield return Wait.Seconds(MoveSeconds);
        }
        yield return Start(MoveProgress(Data.TotalTokens, 1));
        SaveSeenState();
        quiet.End();
        if (Season.IsRewardPopupPending) yield return Start(RewardUnlocked());
        if (Season.State == EventState.Ending && !Data.EndShown) yield return Start(EventEnded());
    }

    private InputBlock BlockAllButClose() => BlockInput("sweets come", this, except: node => node.IsIn(closeButton!));

    /// <summary>Celebrates the jar at the end of the season, when no more sweets will come.</summary>
    private Steps EventEnded()
    {
        Data.EndShown = true;
        Data.Save();
        using var joy = Celebrate(jar.Parent!, new(CelebrationSize.Little, 300) { Loose = true, Order = -1 });
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellOpen);
        yield return jar.Tween(.6f, t => jar.Scale = 1 + .15f * t, Ease.Punch(2));
        yield return Wait.Seconds(.4f);
    }

    /// <summary>Adds a celebration, and removes it when the returned lease ends.</summary>
    private Lease Celebrate(Node at, Celebration joy) => Lease("joy", at.Add(joy).Remove);

    private Steps ScoreUpdated(SeasonalCollectionEventRowUi row, int tokens)
    {
        list.ScrollTo(row, .25f);
        bool isThere = false;
        new IconFlyAnimation(jar, Season.Icon, 88)
        {
            maxFlyers = MaxFlyersPerStep, stagger = FlyerStagger, landPunch = .06f,
        }.Fly(row.Icon, tokens, (landed, all) => isThere = landed == all);
        row.ShowEarned(row.Row.Earned);
        row.Tween(.3f, t => row.Scale = 1 + .05f * t, Ease.Punch(1));
        yield return Wait.Until(() => isThere);
        yield return Start(MoveProgress(Math.Min(shownTokens + tokens, Data.TotalTokens), .4f));
    }

    private Steps MoveProgress(float to, float seconds)
    {
        float from = shownTokens;
        if (from == to) yield break;
        AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarFill);
        yield return Tween(seconds, t => ShowProgress(from + (to - from) * t), Ease.Out);
        progressText.Tween(.3f, t => progressText.Scale = 1 + .25f * t, Ease.Punch(1));
    }

    private Steps SourceCompleted(SeasonalCollectionEventRowUi row)
    {
        row.ShowState(CollectionSourceState.Complete);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellOpen);
        using var joy = Celebrate(row, new(CelebrationSize.Little, 160)
        {
            Loose = true, Anchor = Place.Left, Pivot = Place.Center, Offset = new(68, 0), Order = -1,
        });
        yield return row.Tween(.45f, t => row.Scale = 1 + .07f * t, Ease.Punch(2));
        yield return Wait.Seconds(.55f);
    }

    /// <summary>Presents the avatar. The player has owned it since the last sweet came.</summary>
    private Steps RewardUnlocked()
    {
        using var joy = Celebrate(rewardAvatarImage.Parent!,
            new(CelebrationSize.Little, 300) { Loose = true, Order = -1 });
        using (BlockAllButClose())
            yield return rewardAvatarImage.Tween(.6f, t => rewardAvatarImage.Scale = 1 + .2f * t, Ease.Punch(2));
        Season.MarkAvatarRewardShown();
        yield return Start(ShowOver(PopupType.Reward, Avatar));
        rewardClaimedMarker.Active = true;
    }

    /// <summary>
    /// Saves what the player has seen, even if the popup is closed during an animation. The rest is shown the next
    /// time.
    /// </summary>
    private void SaveSeenState()
    {
        string[] order = [.. list.DisplayedRows.Select(row => row.Id)];
        if (Data.TokensShown == Tokens && Data.OrderShown.SequenceEqual(order)) return;
        Data.TokensShown = Tokens;
        Data.OrderShown = [.. order];
        Data.Save();
    }

    protected override void OnLeave() => SaveSeenState();
}
