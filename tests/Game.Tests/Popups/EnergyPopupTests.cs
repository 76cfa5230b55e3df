/// <summary>The popup for players who have too little energy.</summary>
public sealed class EnergyPopupTests : GameTestBase
{
    [Fact]
    public void The_energy_popup_changes_its_title_when_there_is_enough_for_a_level()
    {
        Now = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);
        // Leaves slightly less than a level costs, so the energy that comes back within three
        // minutes is enough to cross the limit.
        Wallet.Decrease(Consumable.Energy, 86, "test", "test");  // a level costs 15
        PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
        Host.Run(1);
        Assert.Equal("Out of energy", Title());
        // The popup stays open while the clock moves, so it has to notice the change by itself.
        Now = Now.AddMinutes(3);
        Host.Run(1);
        Assert.Equal("More energy", Title());

        string Title() => App.Root.Find<Ribbon>()!.Title.Text;
    }

    [Fact]
    public void The_energy_popup_counts_down_and_then_says_that_the_next_level_is_ready()
    {
        Now = DateTime.UtcNow;
        Wallet.Decrease(Consumable.Energy, 86, "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
        // Searches the popup in front at each call, so the text is the one shown now.
        string ReadMessage() => PopupManager.Instance.popupStack.Front!.Find<PopupText>()!.Text;
        Host.Run(1);
        Assert.Contains("ready\nin", ReadMessage());
        Now += TimeSpan.FromMinutes(3);
        Host.Run(1);
        Assert.Equal("Your next level is ready!", ReadMessage());
    }

    /// <summary>A timed level costs no energy, so nobody should pay for some to play on.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_energy_popup_names_no_time_to_wait_if_a_timed_level_comes_next(bool isTimedLevelNext)
    {
        Player.SetLevelAndChapter(140, showUpgradeAnimation: false);
        new TimedLevelData(119, 20, TimedLevelKillswitch: false).Apply();
        if (isTimedLevelNext) Player.TimedLevels.ForceTimedLevelLoad();
        // Too little for a normal level in both cases, so only the kind of the next level can make
        // the difference.
        Wallet.Decrease(Consumable.Energy, 90, "test", "test");
        new InteractionShowNoEnergyLater().Run();
        Host.Run(1);
        Assert.Equal(!isTimedLevelNext, PopupManager.Instance.IsPopupOpened(PopupType.NoEnergy));
        // The interaction rightly opened nothing here, so the popup is opened by hand to check its
        // words.
        if (isTimedLevelNext) PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
        Host.Run(1);
        var popup = PopupManager.Instance.popupStack.Front!;
        // The plain text belongs to the timed level alone. In the other case the message has to
        // differ from it.
        Assert.Equal(isTimedLevelNext, popup.Find<PopupText>()!.Text == Text.Misc("no_energy"));
        Assert.True(popup.Find<BigButton>("refill")!.IsVisible);
    }
}
