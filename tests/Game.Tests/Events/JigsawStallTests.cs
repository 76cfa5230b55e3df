/// <summary>The stall, where players buy packs of pieces.</summary>
public sealed class JigsawStallTests : JigsawTestBase
{
    /// <summary>
    /// A pause of 2 hours from 10:00 ends at 12:00. One of 24 hours from 18:00 is cut short by
    /// midnight, which is hour 24 of the same date.
    /// </summary>
    [Theory, InlineData(10, 2, 12), InlineData(18, 24, 24)]
    public void A_pack_for_coins_can_be_bought_again_after_its_pause_or_at_midnight(int hour, int hoursCooldown,
        int availableHour)
    {
        Now = new DateTime(2026, 2, 18, hour, 0, 0, DateTimeKind.Utc);
        Player.UpdateServerTime(Now);
        Begin(change: config => config["barterCornerItemsData"]![1]!["hoursCooldown"] = hoursCooldown);
        var item = Jigsaw.BarterItems[1];
        Wallet.Increase(Consumable.Coin, 1000, "", "");
        Assert.True(Jigsaw.BuyPack(item));
        // The second purchase has to fail because of the pause and not for lack of money: 600
        // coins are left, and the pack costs 400.
        Assert.False(Jigsaw.BuyPack(item));
        Assert.Equal(Now.Date.AddHours(availableHour), Jigsaw.GetAvailableTime(item));
        Assert.Equal((1, 600), (Wallet.Get(item.consumable), Coins));
        Announce(EventName.Jigsaw);  // the stall closes while the player looks at it
        // Without a running event there is no pause to wait for, so the item counts as available
        // from now.
        Assert.Equal(Now, Jigsaw.GetAvailableTime(item));
    }

    [Theory, InlineData(62, PopupType.JigsawBarterCorner), InlineData(63, PopupType.JigsawPuzzle)]
    public void The_stall_does_not_open_for_a_player_who_has_all_pieces(int placed, PopupType expectedPopup)
    {
        Begin();
        // The waiting piece counts as owned too: 62 placed and 1 waiting leave one of 64 missing,
        // while 63 and 1 are all.
        SetPieces([.. Enumerable.Range(0, placed)], [63]);
        // All eight rewards count as claimed, so none is due when the table opens.
        Data.claimedBoardRewards = [.. Enumerable.Range(0, 8)];
        Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        Press("barter");
        Host.Run(1);
        Assert.Equal(expectedPopup, PopupManager.Instance.GetCurrentPopupType());
    }

    [Fact]
    public void A_pack_from_the_stall_is_shown_and_then_opened_on_the_table()
    {
        Begin();
        SetPieces([1], []);
        Wallet.Increase(Consumable.Coin, 400, "", "");
        Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        Press("barter");
        WaitFor(PopupType.JigsawBarterCorner);
        Press("buy");
        WaitFor(PopupType.Reward);
        Press("continue");
        OpenPack();
        // The three pieces are random, and some may be duplicates, so only the sum is certain.
        Assert.Equal((0, 3),
            (Wallet.Get(Consumable.jigsaw_pack_rare), Data.piecesForPlacement.Count + Data.duplicates));
    }

    [Fact]
    public void A_pack_for_a_video_is_shown_even_if_the_run_ends_during_the_video()
    {
        AdsController.Instance.Init();
        Begin(hours: 1);
        SetPieces([1], []);
        Open<JigsawPuzzlePopup>(PopupType.JigsawPuzzle);
        Press("barter");
        WaitFor(PopupType.JigsawBarterCorner);
        Press("watch");
        Assert.True(WaitUntil(() => App.Root.Find<FilmTheatre>() != null));
        // The run lasts one hour, so it is over before the video ends. The reward must still
        // appear.
        AdvanceTime(TimeSpan.FromHours(2));
        Assert.True(WaitUntil(() => PopupManager.Instance.GetCurrentPopupType() == PopupType.Reward));
        Assert.Equal(1, Packs);  // for the next run
    }

    [Fact]
    public void The_stall_stays_after_a_failed_purchase_and_late_ones_count_for_their_run()
    {
        PurchaseController.Instance.StartInit();
        Begin();
        SetPieces([], []);
        Open<JigsawBarterCornerPopup>(PopupType.JigsawBarterCorner);
        // Being offline makes the purchase fail, which brings up the info popup. Closing that must
        // lead back to the stall.
        Device.Instance.IsOnline = () => false;
        Press("bundle");
        WaitFor(PopupType.Info);
        PopupManager.Instance.CloseLastPopup();
        WaitFor(PopupType.JigsawBarterCorner);
        // Taken from the first run, because the late purchase below belongs to it.
        string product = Jigsaw.EventData!.barterCornerOffer!.productId!;
        Begin(version: 2);
        // This purchase carries version 1 while run 2 is active: its 3 packs are handed out, but
        // it must not use up the limit of the new run. The next one carries version 2 and does
        // count.
        Jigsaw.Deliver(new("late", product, [new(Consumable.jigsaw_pack_common, 3)], 1, "EUR", version: 1));
        Assert.Equal((3, 0), (Packs, Data.barterBundlePurchases));
        Jigsaw.Deliver(new("new", product, [], 1, "EUR", version: 2));
        Assert.Equal(1, Data.barterBundlePurchases);
        // One purchase has been counted by now, so a limit of 2 allows another and a limit of 1
        // does not.
        foreach (int limit in (int[])[2, 1])
        {
            Jigsaw.EventData!.barterCornerOffer!.maxPurchases = limit;
            Assert.Equal(limit > 1, Jigsaw.CanBuyBundle);
        }
    }

    /// <summary>No pack can hold more new pieces than are missing.</summary>
    [Theory, InlineData(62, "At least 1 new"), InlineData(63, "Completes your picture!")]
    public void The_stall_promises_only_new_pieces_that_are_missing(int owned, string promise)
    {
        Begin();
        SetPieces([.. Enumerable.Range(0, owned)], []);
        Open<JigsawBarterCornerPopup>(PopupType.JigsawBarterCorner);
        // The rare pack holds three pieces, more than the one or two missing here, so its promise
        // has to be reduced.
        string[] texts = [.. App.Root.Find<BarterItem>("jigsaw_pack_rare")!.All<Label>().Select(label => label.Text)];
        Assert.Contains(promise, texts);
        // With 63 pieces owned, the promise of a complete picture replaces the one about new
        // pieces instead of joining it.
        Assert.Equal(owned == 63, !texts.Any(text => text.StartsWith("At least")));
    }
}
