/// <summary>
/// Opens the reward popup with different contents and checks its rows, its amounts, its closing and
/// the coin counter behind it. Open shows the popup and steps the host once, so a test gets it
/// while its animation is still at the start; tests about timing then let the host run on. The
/// popup manager, the wallet and the scene manager are shared, so tests that read the counter load
/// the map first, close the popups that are open there and set the wallet to a known amount.
/// </summary>
public class RewardPopupTests : GameTestBase
{
    private static readonly Consumable[] kinds =
    [
        Consumable.Coin, Consumable.Energy, Consumable.BoosterShovel, Consumable.BoosterRocket, Consumable.BoosterPaint,
        Consumable.Ticket, Consumable.Jello,
    ];

    /// <summary>
    /// The parameter is a plain list of rewards, or a RewardParam if a test needs a callback or a
    /// rewards holder. The step comes before the lookup so that the manager can act on the request.
    /// </summary>
    private RewardPopup Open(object param)
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, param);
        Host.Step();
        return (RewardPopup)PopupManager.Instance.RetrievePopupBaseByType(PopupType.Reward)!;
    }

    [Theory]
    [InlineData(1, 1, 0)]
    [InlineData(4, 4, 0)]
    [InlineData(5, 3, 2)]
    [InlineData(7, 4, 3)]
    public void At_most_four_rewards_stand_in_a_row(int count, int firstRow, int secondRow)
    {
        // The kinds must differ, because equal rewards share an icon and would leave the row
        // short. Five rewards give rows of 3 and 2, not 4 and 1.
        var rows = Open(kinds.Take(count).Select(kind =>
            new Reward(kind, 2)).ToList()).All<RewardRow>().Select(row => row.Icons.Count);
        Assert.Equal(secondRow == 0 ? [firstRow] : [firstRow, secondRow], rows);
    }

    [Fact]
    public void Rewards_in_the_middle_of_a_row_are_placed_highest()
    {
        // The result is the distance from the middle: of five places, index 2 gets 0 and both ends
        // get 2. With four there is no single middle, so indexes 1 and 2 share 0.
        Assert.Equal([2, 1, 0, 1, 2], Enumerable.Range(0, 5).Select(i => RewardRow.StepsDown(i, 5)));
        Assert.Equal([1, 0, 0, 1], Enumerable.Range(0, 4).Select(i => RewardRow.StepsDown(i, 4)));
    }

    [Fact]
    public void Equal_rewards_are_combined_and_can_be_doubled()
    {
        var icons = Open(new List<Reward> { new(Consumable.Coin, 100), new(Consumable.Energy, 5),
            new(Consumable.Coin, 50) }).All<RewardIcon>().ToArray();
        // The coins, 100 + 50, become one icon, which comes after the energy although coins were
        // first in the list.
        Assert.Equal(["5", "150"], icons.Select(icon => icon.Amount.Text));
        icons[1].MultiplyAmmount(2);
        Assert.Equal("x300", icons[1].Amount.Text);
    }

    [Fact]
    public void A_single_reward_shows_its_amount_only_in_lists()
    {
        Assert.Equal("", Open(new List<Reward> { new(Consumable.Ticket, 1) }).Find<RewardIcon>()!.Amount.Text);
        // Set up outside the popup, an icon does show a 1, but an avatar's amount stays hidden and
        // thousands are separated.
        Reward[] listed = [new(Consumable.Ticket, 1), new(Consumable.Avatar, 1), new(Consumable.Coin, 1500)];
        Assert.Equal(["1", "", "1,500"], listed.Select(reward => new RewardIcon().Setup(reward).Amount.Text));
    }

    [Fact]
    public void The_picture_of_a_lent_look_stays_in_its_tile()
    {
        var rewards = new ZimoRewardsHolder();
        rewards.AddSerializedReward(Consumable.TrialCosmetic,
            new TrialCosmetic(new(Consumable.CosmeticBackground, "Nonstop"), remainingLevels: 5));
        var icon = Open(new RewardParam(rewards)).Find<RewardIcon>()!;
        Host.Run(3);
        Assert.True(icon.Bounds.Contains(icon.Find<ThemePicture>()!.Bounds));
    }

    [Fact]
    public void The_reward_popup_closes_after_its_rewards_have_flown_and_calls_back_once()
    {
        int callbacks = 0;
        var popup = Open(new RewardParam([new Reward(Consumable.Coin, 5),
            new Reward(Consumable.Ticket, 1)]) { onContinue = () => callbacks++ });
        Host.Run(3);
        Host.Tap(popup.Find<BigButton>("continue")!);
        Host.Run(2);
        Assert.Equal((1, false), (callbacks, PopupManager.Instance.IsAnyPopupOpened()));
        Assert.Empty(App.Input.BlockReasons);
    }

    [Fact]
    public void Each_of_several_reward_popups_adds_its_own_coins_to_the_counter()
    {
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        PopupManager.Instance.CloseAllPopups();
        Wallet.Set(Consumable.Coin, 100);
        Host.Run(2);
        foreach (int coins in (int[])[200, 30, 4])
        {
            // The wallet holds all 334 coins before the first popup is dealt with. The counter
            // must still start at 100 and rise with each popup's own share.
            Wallet.Increase(Consumable.Coin, coins, "", "");
            PopupManager.Instance.ShowPopupLater(PopupType.Reward, new List<Reward> { new(Consumable.Coin, coins) });
        }
        var counter = App.Root.Find<CoinsUiIndicator>()!.Find<Label>()!;
        List<int> shownAmounts = [100], amountsAtEnd = [];
        while (PopupManager.Instance.IsAnyPopupOpened())
        {
            Host.Step();
            if (int.Parse(counter.Text) is var now && now != shownAmounts[^1]) shownAmounts.Add(now);
            var next = App.Root.Find<RewardPopup>()?.Find<BigButton>("continue");
            if (next is not { IsVisible: true, Touchable: true }) continue;
            // This is the counter when the button can first be tapped, before this popup's coins
            // arrive: 100, then 100 + 200, then 300 + 30. The last 4 come after the last tap, so
            // they appear in the final amount alone.
            amountsAtEnd.Add(now);
            Host.Tap(next);
        }
        // Equal to its own sorted copy means that the counter didn't fall at any step.
        Assert.Equal(shownAmounts.Order(), shownAmounts);
        Assert.Equal([100, 300, 330], amountsAtEnd);
        Assert.Equal(334, shownAmounts[^1]);
    }

    [Fact]
    public void Closing_the_reward_popup_early_unblocks_input_and_counts_the_coins()
    {
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        // The wallet already includes the reward, so the counter must end at 5 and not at 10.
        Wallet.Set(Consumable.Coin, 5);
        Open(new List<Reward> { new(Consumable.Coin, 5) });
        // This stops in the middle of the animation, while input is still blocked. Closing the
        // popup now has to release that block.
        Host.Run(.8f);
        Assert.NotEmpty(App.Input.BlockReasons);
        PopupManager.Instance.Start(PopupManager.Instance.CloseAllPopups(null));
        Host.Run(1);
        Assert.Empty(App.Input.BlockReasons);
        Assert.Equal("5", App.Root.Find<CoinsUiIndicator>()!.Find<Label>()!.Text);
    }

    [Fact]
    public void A_reward_popup_covered_during_its_animation_reappears_complete()
    {
        var popup = Open(new List<Reward> { new(Consumable.Coin, 5), new(Consumable.Ticket, 1) });
        Host.Run(.8f);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Host.Run(1);
        // An animation cut off by the other popup could leave any of these parts hidden or half
        // transparent.
        Node[] parts = [.. popup.All<RewardIcon>(), popup.Find<BigButton>("continue")!, popup.Find<Zimo>()!];
        Assert.All(parts, part => Assert.Equal((true, 1), (part.IsVisible, part.Opacity)));
    }
}
