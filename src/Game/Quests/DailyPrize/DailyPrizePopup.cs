/*
 * Claims the day's gift as soon as the popup is shown, and only then plays its opening, so the
 * reward is paid even if the animation is cut short. AfterOnSnow must run before Build, which
 * draws the week from the claimed record and from unshownRewards. After arrival, ShowClaimedGift
 * opens the flower, moves the milestone bar and lets OpenMilestone pay a waiting box. The field
 * unshownRewards links these steps: it is set by the claim, cleared once the rewards are on
 * screen, and otherwise passed on by OnLeave. While a milestone waits, canBeClosed keeps the popup
 * open.
 */
namespace Zimoweave;

/// <summary>
/// Shows a week of gifts that grow on Zimo's shelves. Today's gift opens by itself; on some days a milestone's box
/// follows.
/// </summary>
public sealed class DailyPrizePopup : PopupBase
{
    private readonly Label timeDuration = new() { FontSize = 40, Colour = Palette.Soft };
    private readonly Node zimoPlace = new() { Width = 204, Height = DailyPrizeItem.ShelfHeight };
    private readonly Zimo zimo = new(210, ZimoPose.Look) { Anchor = new(.5f, 0), Pivot = Zimo.Feet };
    private DailyPrizeItem today = null!;
    private MilestoneBar milestones = null!;
    private BigButton continueButton = null!;
    /// <summary>
    /// Rewards that are already paid but not yet shown. Null if this opening claimed nothing, or
    /// once they have been shown.
    /// </summary>
    private List<Reward>? unshownRewards;

    private static DailyPrizeSave Record => Player.DailyPrize;

    protected override void AfterOnSnow(object? param)
    {
        // Init may begin a new day and raise the streak, so it comes before the streak is reported
        // and the prize claimed.
        Record.Init();
        // Has to precede Claim, which clears currentPrizeAvailable.
        if (Record.currentPrizeAvailable) new DailyGiftClaimedEvent(Record.streak, Record.highestStreak).Send();
        unshownRewards = Record.Claim();
        Game.AttentionIndicatorSpawner.Set(AttentionIndicatorType.DailyPrize, false);
        canBeClosed = Record.availableSpecialDay == 0;
    }

    public override IEnumerable<Reward> UnshownRewards => unshownRewards ?? [];

    protected override Node Build()
    {
        // Counts from 0 within the week: a streak of 9 gives 8 % 7 = 1, the second pot. A streak
        // of 0 gives -1, which is raised to 0 below.
        int todayIndex = (Record.streak - 1) % DailyPrizeSave.DaysPerWeek;
        zimo.Offset = new(0, DailyPrizeItem.ShelfBoardTop + 4);
        zimoPlace.Add(zimo);
        // The claim has already marked today's prize as claimed, so the item must be told to keep
        // its flower shut until Grow. Days count from 0 but the streak from 1, hence the - 1.
        DailyPrizeItem[] week = [.. Record.Prizes.Select(prize =>
            new DailyPrizeItem(prize, isJustClaimed: unshownRewards != null && prize.day == Record.streak - 1))];
        today = week[Math.Max(0, todayIndex)];
        // After a claim the bar starts one day back, so that ShowClaimedGift can move it to
        // Position. It doesn't use Progress there, which may already have dropped to 0 at the end
        // of a cycle.
        int shownPosition = unshownRewards == null ? Record.Progress : Record.Position - 1;
        // The last argument is the number of days before the current cycle: a streak of 33 gives
        // 33 - 3 = 30.
        milestones = new MilestoneBar(Record.SpecialPrizes, shownPosition, Record.streak - Record.Progress);
        var card = new PopupCard(Text.DailyGift("daily_gift"), closes: canBeClosed && !IsFromBar)
        {
            Width = 940, Padding = new(40, 112, 40, 36), Layout = Layout.Column(16),
            Offset = new(0, 20),  // the counters at the top need more space than the map's buttons at the bottom
            Children =
            [
                new Label(Text.DailyGift("day_streak_number", ("NUMBER", Palette.Highlight($"{Record.streak}"))))
                {
                    FontSize = 56,
                },
                MakeShelves(week),
                milestones,
                timeDuration,
                continueButton = new BigButton(Text.Misc("continue"), Close) { Name = "continue", Height = 140 },
            ],
        };
        continueButton.IsEnabled = canBeClosed;
        return card;
    }

    /// <summary>Creates two shelves with the gifts of the week. Zimo stands beside the last one.</summary>
    private PictureWindow MakeShelves(DailyPrizeItem[] week)
    {
        var wall = new ShelfWall(new(0xFFCDEBFF), new(0xFFEAF7FF), ["potted-plant", "seedling", "cactus", "herb"],
            DailyPrizeItem.ShelfBoardTop - DailyPrizeItem.ShelfHeight, DailyPrizeItem.ShelfBoardTop);
        var gifts = new Node
        {
            Layout = Layout.Column(),
            Children =
            [
                new Node { Layout = Layout.Row(8), Children = week[..4] },
                new Node { Layout = Layout.Row(8), Children = [.. week[4..], zimoPlace] },
            ],
        };
        // Four places of 204 with three gaps of 8 take 840 of the 860 in width. The height is two
        // shelves of 312 plus 28.
        var size = new Vector2(860, 2 * DailyPrizeItem.ShelfHeight + 28);
        return new PictureWindow(size, 48, wall, gifts) { ContentAnchor = Place.Center };
    }

    protected override void OnEnter()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.DailyPrize, true);
        Listen(BottomButton.BottomButtonClicked, type =>
        {
            // The popup's own button doesn't close it here, and no button does while a milestone
            // waits.
            if (type != PopupType.DailyPrize && canBeClosed) Close();
        });
    }

    protected override void OnLeave()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.DailyPrize, false);
        // Rewards are left here only if the popup closed before ShowClaimedGift got to show them;
        // otherwise the list is empty.
        ShowMissedGifts(new(UnshownRewards));
    }

    protected override void OnArrived() => PlayAnimation(ShowClaimedGift);

    protected override void OnShow() => Start(CountDown());

    private Steps CountDown()
    {
        // Fixed once before the loop. Computed anew after midnight, it would be a day further on
        // and the countdown would never end.
        var tomorrow = Util.DateNow.Date.AddDays(1);
        var timeLeft = tomorrow - Util.DateNow;
        while (timeLeft > TimeSpan.Zero)
        {
            timeDuration.Text = Text.DailyGift("next_gift_in", ("time", Util.TimeSpanToString(timeLeft)));
            yield return Wait.RealSeconds(1);
            // Taken from the clock instead of subtracting a second, so late ticks don't add up.
            timeLeft = tomorrow - Util.DateNow;
        }
        timeDuration.Text = Text.DailyGift("new_gift_available");
    }

    private Steps ShowClaimedGift()
    {
        // Remembered here because unshownRewards becomes null on the way, and OpenMilestone still
        // needs to know.
        bool isNew = unshownRewards != null;
        if (isNew)
        {
            zimo.TakePose(ZimoPose.Cheer);
            yield return Start(today.Grow());
            if (IsClosing) yield break;  // the popup closes, so the prize would only flash up
            var rewards = ClaimedRewards.Show(this, unshownRewards!, today);
            // Cleared as soon as the rewards are on screen, so that closing the popup now doesn't
            // make OnLeave show them a second time.
            unshownRewards = null;
            yield return Wait.Until(() => rewards.Ended);
            today.TickOff();
            zimo.Play(ZimoAct.Idle);
            yield return Start(milestones.MoveTo(Record.Position));
        }
        OpenMilestone(isNew);
    }

    /// <summary>
    /// Opens a milestone's box, if one waits. It may be left from an earlier day, when the game was closed too soon.
    /// </summary>
    private void OpenMilestone(bool isNew)
    {
        // Looked up before ClaimSpecial, which resets availableSpecialDay, so that no prize would
        // be found as available afterwards.
        int index = Array.FindIndex(Record.SpecialPrizes, prize => prize.available);
        // The box is checked first: without one on the bar, ClaimSpecial isn't called and the
        // milestone stays claimable. With one, closing is allowed only when PrizeBox calls Finish.
        if (milestones.BoxOf(Record.availableSpecialDay) is { } box && Record.ClaimSpecial() is { } rewards)
            PrizeBox.Open(this, box, MilestoneBar.RankOf(index), rewards, Finish);
        else if (isNew) Finish();
        else EnableCancelButton();
    }

    /// <summary>
    /// Ends an opening in which something was claimed. If there was neither a gift nor a box,
    /// OpenMilestone only enables closing and leaves the analytics group alone.
    /// </summary>
    private void Finish()
    {
        EnableCancelButton();
        Game.AnalyticsCloseCurrentGroup();
    }

    /// <summary>Lets the player close the popup, with the button or by any other way.</summary>
    private void EnableCancelButton()
    {
        continueButton.IsEnabled = true;
        canBeClosed = true;
    }
}
