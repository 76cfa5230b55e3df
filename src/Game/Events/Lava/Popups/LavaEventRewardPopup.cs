/*
 * Plays the arrival at the shore, reveals the reward icons one by one, and then lets the continue
 * button send them off. Build prepares everything in a hidden state, and OnArrived starts Reveal.
 * The button becomes active only at the end of Reveal, so SendRewardsHome always finds the icons
 * shown. Both sequences work on the same list of icons, and the second one closes the popup.
 */
namespace Zimoweave;

/// <summary>
/// Shows how the winners reach the treasure, and what the player gets. The prize has been paid already.
/// </summary>
public sealed class LavaEventRewardPopup : PopupBase<List<Reward>>
{
    private readonly BigButton continueButton = new(Text.Misc("continue"))
    {
        Name = "continue", Anchor = Place.Bottom, Active = false,
    };
    private readonly Ribbon ribbon = new(LavaEventTheme.GetText("lava_won")) { Tone = Tone.Warm };
    private readonly Node overlay = new() { Size = Length.Fill };
    private List<RewardIcon> createdRewards = [];
    private LavaShore shore = null!;
    private ArrivingRewards arrivingRewards = null!;

    /// <summary>
    /// Nothing here sets this back to true; the way out is the button, which leads to Close(true).
    /// </summary>
    public LavaEventRewardPopup() => canBeClosed = false;

    protected override Node Build()
    {
        arrivingRewards = new(this, Param);
        createdRewards = [.. Param.Select(reward => new RewardIcon().Setup(reward))];
        // The icons are in the row from the start but can't be seen until Reveal fades them in.
        foreach (var icon in createdRewards) icon.Opacity = 0;
        continueButton.SetOnClickEvent(() => Start(SendRewardsHome()));
        overlay.ReplaceChildren(ribbon, continueButton);
        return FillScreen(
            shore = new LavaShore(EventsManager.Get<LavaEventController>().PlayerData.TargetFinalPlayerCount),
            overlay,
            new RewardRow(createdRewards, createdRewards.Count) { Anchor = new(.5f, .42f), Pivot = Place.Center });
    }

    /// <summary>
    /// In a wide window the ribbon and the button are larger. The ribbon stands between the counters, and the button is
    /// lower, because the player's figure stands above it.
    /// </summary>
    protected override void OnArranged()
    {
        overlay.EnlargeSceneIfWide(ActualSize, Card.ScaleLimit);
        ribbon.Offset = new(0, IsWide ? 130 : 260);
        continueButton.Offset = new(0, IsWide ? -32 : -80);
    }

    protected override void OnArrived() => PlayAnimation(Reveal);

    private Steps Reveal()
    {
        // Both helpers are held until the steps end, so input stays blocked for the whole reveal.
        using var inputBlock = BlockInput("waitForReveal");
        using var fast = new FastForward(this);
        yield return shore.Start(shore.Arrive());
        foreach (var icon in createdRewards)
        {
            // The tween isn't awaited, so the icons overlap: three of them start at about 0, .1
            // and .2 seconds, the last is done at .55, and the button follows at .8.
            icon.Tween(.35f, t =>
            {
                icon.Scale = t;
                // Full opacity is reached at a third of the growth. The limit is needed because
                // OutBack goes beyond 1 before it settles.
                icon.Opacity = MathF.Min(1, 3 * t);
            }, Ease.OutBack);
            icon.ShowMe();
            AudioManager.Instance.PlaySound(AudioType.HotStreak_Coin);
            yield return Wait.Seconds(.1f);
        }
        yield return Wait.Seconds(.5f);
        continueButton.Active = true;
        continueButton.GrowIn();
    }

    private Steps SendRewardsHome()
    {
        using var inputBlock = BlockInput("LavaRewards");
        using var fast = new FastForward(this);
        continueButton.FadeAway();
        // The flight must be over before the popup closes, because it uses this popup and its
        // icons.
        yield return Start(new RewardFlight(this, arrivingRewards).Send(createdRewards));
        Close(true);
    }
}
