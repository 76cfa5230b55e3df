namespace Zimoweave;

/// <summary>
/// Shows how the winners reach the treasure, and what the player gets. The prize has been paid already.
/// </summary>
public sealed class LavaEventRewardPopup : PopupBase<List<Reward>>
{
    private readonly BigButton go = new(Text.Misc("continue"))
    {
        Name = "continue", Anchor = Place.Bottom, Active = false,
    };
    private readonly Ribbon ribbon = new(LavaEventTheme.Text("lava_won")) { Tone = Tone.Warm };
    private readonly Node signs = new() { Width = Length.Fill, Height = Length.Fill };
    private List<RewardIcon> createdRewards = [];
    private LavaShore shore = null!;
    private ArrivingRewards held = null!;

    public LavaEventRewardPopup()
    {
        canBeClosed = false;
        popuper.fillsScreen = true;
    }

    protected override Node Build()
    {
        held = new(this, Param);
        createdRewards = [.. Param.Select(reward => new RewardIcon().Setup(reward))];
        foreach (var icon in createdRewards) icon.Opacity = 0;
        go.SetOnClickEvent(() => Start(SendRewardsHome()));
        signs.Refill(ribbon, go);
        return new Node
        {
            Width = Length.Fill, Height = Length.Fill, BlocksTouches = true,
            Children =
            [
                shore = new LavaShore(EventsManager.Get<LavaEventController>().PlayerData.TargetFinalPlayerCount),
                signs,
                new RewardRow(createdRewards, createdRewards.Count)
                {
                    Anchor = new(.5f, .42f), Pivot = Place.Center,
                },
            ],
        };
    }

    /// <summary>
    /// In a wide window the ribbon and the button are larger. The ribbon stands between the counters, and the button is
    /// lower, because the player's figure stands above it.
    /// </summary>
    protected override void OnArranged()
    {
        signs.EnlargeSceneIfWide(ActualSize, Card.ScaleLimit);
        (ribbon.Offset, go.Offset) = IsWide ? (new(0, 130), new(0, -32)) : (new Vector2(0, 260), new Vector2(0, -80));
    }

    public override void Open()
    {
        base.Open();
        whenOpened = () => PlayAnimation(Reveal);
    }

    private Steps Reveal()
    {
        using var block = BlockInput("waitForReveal");
        using var haste = new FastForward(this);
        yield return shore.Start(shore.Arrive());
        foreach (var icon in createdRewards)
        {
            icon.Tween(.35f, t => (icon.Scale, icon.Opacity) = (t, MathF.Min(1, 3 * t)), Ease.OutBack);
            icon.ShowMe();
            AudioManager.Instance.PlaySound(AudioType.HotStreak_Coin);
            yield return Wait.Seconds(.1f);
        }
        yield return Wait.Seconds(.5f);
        go.Active = true;
        go.Tween(.3f, t => go.Scale = t, Ease.OutBack);
    }

    private Steps SendRewardsHome()
    {
        using var block = BlockInput("LavaRewards");
        using var haste = new FastForward(this);
        go.Active = false;
        yield return Start(new RewardFlight(this, held).Send(createdRewards));
        Close(true);
    }
}
