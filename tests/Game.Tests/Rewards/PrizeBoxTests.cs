/// <summary>
/// Checks where things appear on the screen while rewards are opened and claimed. Each test opens a
/// real popup, starts the reward animation on it and lets Host advance for a moment, so the checks
/// look at a state in the middle of the animation.
/// </summary>
public sealed class PrizeBoxTests : GameTestBase
{
    [Fact]
    public void An_opened_prize_box_starts_its_flight_at_its_old_position_and_size()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(2);
        var popup = App.Root.Find<SettingsPopup>()!;
        var box = popup.Add(new RewardBoxSkin(100)
        {
            // placed freely and enlarged, as in the scene of a wide window
            IgnoresLayout = true, Anchor = Place.TopLeft, Offset = new(200, 300), Scale = 1.6f,
        });
        // The box needs a layout step before Open, since its place and size are compared with
        // those of the flying box.
        Host.Step();
        PrizeBox.Open(popup, box, BoxesRank.Gold, [new(Consumable.Coin, 1)]);
        Host.Step();
        var flyingBox = popup.All<RewardBoxSkin>().Last();
        // Without a new box, Last would return the old one, and the distance of 0 would pass
        // wrongly.
        Assert.NotSame(box, flyingBox);
        Assert.InRange(Vector2.Distance(box.Center, flyingBox.Center), 0, 5);
        // The last argument is a tolerance of 5 units, not a number of decimals.
        Assert.Equal(box.Bounds.Width, flyingBox.Bounds.Width, 5f);
    }

    [Fact]
    public void Zimo_does_not_hide_the_bag_into_which_rewards_leap()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam([new(Consumable.BoosterShovel, 1)]));
        TapIn<RewardPopup>("continue");
        Host.Run(.3f);
        var popup = App.Root.Find<RewardPopup>()!;
        var bag = popup.All<Icon>().Single(icon => icon.IconName == "backpack");
        Assert.False(bag.Bounds.IntersectsWith(popup.Find<Zimo>()!.Bounds));
    }

    [Fact]
    public void The_HUD_stays_hidden_over_claimed_rewards_after_another_popup_has_closed()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(2);
        var popup = App.Root.Find<SettingsPopup>()!;
        // Settings is exempt, so the open settings popup alone does not hide this counter. It can
        // therefore return at the end while that popup is still open.
        var counter = new UiPopupInteraction(App.Root.Add(new Node()), exeptions: PopupType.Settings);
        ClaimedRewards.Show(popup, [new(Consumable.Coin, 1)], popup);
        Host.Run(.5f);
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("", ""));
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        Host.Run(.5f);
        Assert.False(counter.IsShown);
        Assert.True(Host.RunUntil(() => counter.IsShown, 3));
    }
}
