namespace Zimoweave;

/// <summary>
/// One of the two prizes of a tier, with the part of the row behind it. A touch tells what the prize is, or what the
/// player still needs for it.
/// </summary>
public sealed class SeasonPassRewardsSegment : Box
{
    /// <summary>
    /// The size in an upright ladder, in one from left to right with headings above and below it, and in one without.
    /// </summary>
    public static readonly Vector2 UprightSize = new(434, 196), LowSize = new(290, 326), WideSize = new(290, 390);

    private readonly SeasonPassController pass;
    private readonly int tier;
    private readonly bool isPremium;
    private readonly PrizeTile tile;

    public SeasonPassRewardsSegment(SeasonPassController pass, int tier, bool isPremium, Vector2 size)
    {
        this.pass = pass;
        this.tier = tier;
        this.isPremium = isPremium;
        Width = size.X;
        Height = size.Y;
        Radius = 40;
        var rewards = pass.GetShownRewards(tier, isPremium);
        tile = Add(new PrizeTile(rewards, size == UprightSize ? 164 : 244, isPremium));
        var lentBackground = rewards.Count == 1 ? LentBackground : null;
        if (lentBackground == null && rewards is [{ type: not Consumable.CosmeticBackground } onlyReward])
        {
            tile.OnPointerDownAction = () => ToolTipBubble.ShowToolTip(GetExplanation(onlyReward.type),
                tile.ToScreen(new(tile.ActualSize.X / 2, 0)));
            return;
        }
        if (lentBackground is { } background) tile.ShowWhileHeld(() => LookPreview.Of(background));
        // This badge tells the player that a touch shows the content of the prize.
        tile.Add(new Badge("i", Palette.Sea) { Scale = .74f, Offset = new(-10, 10) });
    }

    /// <summary>
    /// The background for the board that this prize lends for some levels. The player can preview it, like one to keep.
    /// </summary>
    private Reward? LentBackground
    {
        get
        {
            var prize = isPremium ? pass.GetPremiumRewards(tier) : pass.GetBaseRewards(tier);
            foreach (var trial in prize.GetSerializedRewards<TrialCosmetic>(Consumable.TrialCosmetic))
            {
                if (trial.cosmetic.type == Consumable.CosmeticBackground)
                    return new Reward(trial.cosmetic.type, 1, trial.cosmetic.id);
            }
            return null;
        }
    }

    /// <summary>True if the player has seen that this prize was paid.</summary>
    public bool IsTaken
    {
        private get;
        set
        {
            field = value;
            ShowLock();
        }
    }

    /// <summary>True if the player is still working on an earlier tier. The prize is then locked.</summary>
    public bool IsAhead
    {
        private get;
        set
        {
            field = value;
            ShowLock();
        }
    }

    /// <summary>True if only the pass pays this prize, and the player doesn't have the pass.</summary>
    private bool IsMissingPass => isPremium && !pass.PlayerData.SeasonPassPurchased;

    private void ShowLock()
    {
        if (IsTaken) tile.State = PrizeState.Taken;
        else if (IsAhead || IsMissingPass) tile.State = PrizeState.Locked;
        else tile.State = PrizeState.Ahead;
    }

    /// <summary>Shows how the prize opens.</summary>
    public Steps PlayOpening()
    {
        tile.State = PrizeState.Ready;
        yield return PlayJump();
        IsTaken = true;
    }

    /// <summary>Shows how the prize's lock opens.</summary>
    public void Unlock()
    {
        IsAhead = false;
        PlayJump();
    }

    private Tween PlayJump()
    {
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellOpen);
        return tile.Pulse(.32f, growth: .22f);
    }

    private string GetExplanation(Consumable prize)
    {
        bool isReached = pass.CompletedTiers > tier, isTileLook = prize == Consumable.CosmeticTile;
        string key = (isReached, IsMissingPass, isTileLook) switch
        {
            (true, false, _) => "season_pass_reward_claimed",
            (true, true, true) => "season_pass_activate_unlock_tile",
            (true, true, _) => "season_pass_reward_premium_needed",
            (_, true, true) => "season_pass_collect_activate_unlock_tile",
            (_, true, _) => "season_pass_reward_locked_no_pass",
            (_, _, true) when tier > pass.CompletedTiers => "season_pass_collect_unlock_tile",
            _ => "season_pass_reward_locked",
        };
        return Text.LiveOps(key, pass.CurrencyVariable);
    }
}
