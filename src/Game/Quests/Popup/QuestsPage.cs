namespace Zimoweave;

/// <summary>The page with today's quests, and the hill with their gift.</summary>
public sealed class QuestsPage : Node
{
    private readonly ShowQuestsPopup popup;
    private readonly QuestHill hill;
    private readonly PictureWindow window;
    private readonly Tray questList = new() { Padding = 14, Layout = Layout.Column(12) };
    private readonly Label questTimeDuration = new(Text.Quests("last_chance_claim"))
    {
        FontSize = 38, Colour = Palette.Soft,
    };
    private readonly BigButton openGiftButton = new(Text.Misc("open")) { Name = "master", Height = 146 };
    private readonly BigButton playButton = new(Text.Misc("play"))
    {
        Name = "play", Height = 146, AnimatesLayout = true, soundOnClick = AudioType.Play_button,
    };
    private QuestsTutorial? tutorial;
    private bool isAdRequested;
    private Tween? appearingQuest;

    private static DailyQuestSave Record => Player.DailyQuests;
    private IEnumerable<QuestItem> Items => questList.Children.OfType<QuestItem>();

    public QuestsPage(ShowQuestsPopup popup)
    {
        this.popup = popup;
        var quests = Record.Quests!;
        int climbedSteps = quests.Count(quest => quest is { completed: true, userShown: true });
        hill = new QuestHill(quests.Count, climbedSteps, OnGiftTap);
        openGiftButton.SetOnClickEvent(() => popup.RunWhenSynced(ClaimMaster));
        playButton.SetOnClickEvent(popup.Play);
        window = hill.MakeWindow();
        Width = Length.Fill;
        Layout = Layout.Column(12);
        AppearsWhenPainted = true;
        Children =
        [
            window, questList, popup.HideUntilTutorialEnds(questTimeDuration),
            new Node { Layout = Layout.Row(20), AnimatesLayout = true, Children = [openGiftButton, playButton] },
        ];
        foreach (var quest in quests) questList.Add(new QuestItem(quest, RequestClaim, ReplaceQuest));
    }

    protected override void OnEnter() => Refresh();

    /// <summary>
    /// Keeps the height of this page right while it is hidden: if the picture of the other page is beside that page,
    /// the hill doesn't add to the height of this one.
    /// </summary>
    internal void FitWindow()
    {
        if (!Active) window.Active = Up<Card>()?.HasPictureOutside != true;
    }

    protected override void OnShow()
    {
        window.Active = true;
        Start(CountDown());
        Start(Climb());
        // The popup can't be closed until the tutorial is over. The player may have claimed some quests on another
        // device.
        var firstClaimable = Items.FirstOrDefault(item => item.Quest is { completed: true, rewardsCollected: false });
        if (popup.canBeClosed || !Record.IsLessonDue || firstClaimable == null) return;
        tutorial ??= popup.Add(new QuestsTutorial(popup));
        tutorial.Start(tutorial.Begin(firstClaimable, hill));
    }

    /// <summary>Explains the quests as a part of another tutorial.</summary>
    internal void Explain(string text)
    {
        var explanation = popup.Add(new QuestsTutorial(popup));
        explanation.Start(explanation.Explain(questList, hill, text));
    }

    private Steps Climb()
    {
        Record.SetAllCompletedQuestsToShown();
        using (new FastForward(this)) yield return Start(hill.Climb(Record.GetSolvedQuests));
        Refresh();
    }

    private Steps CountDown()
    {
        var timeLeft = Record.DayEnds - Util.DateNow;
        while (timeLeft >= TimeSpan.Zero)
        {
            questTimeDuration.Text = Text.Quests("new_quests_in", ("time", Util.TimeSpanToString(timeLeft)));
            yield return Wait.RealSeconds(1);
            timeLeft = Record.DayEnds - Util.DateNow;
        }
        questTimeDuration.Text = Text.Quests("last_chance_claim");
        popup.IsDayOver = true;
        foreach (var item in Items) item.Refresh();
        Refresh();
    }

    /// <summary>Updates the buttons. If something can be claimed, it stands out more than the button to play.</summary>
    private void Refresh()
    {
        bool canOpenGift = Record.IsMasterRewardClaimable;
        bool canClaimAnything = canOpenGift || Record.HasAnyCompletedUnclaimedQuest;
        openGiftButton.Active = canOpenGift;
        playButton.Active = Game.currentLevel < Game.maxLevel;
        openGiftButton.Width = playButton.Width = canOpenGift && playButton.Active ? 410 : 620;
        playButton.Tone = canClaimAnything ? Tone.Green : Tone.Warm;
        if (popup.IsDayOver && !canClaimAnything) questTimeDuration.Opacity = 0;
        if (Record.MasterRewardClaimed) hill.ReplaceGiftByFlag();
        else if (canOpenGift) hill.OfferGift();
    }

    private void RequestClaim(QuestItem item) => popup.RunWhenSynced(() => Claim(item));

    private void Claim(QuestItem item)
    {
        if (!Record.ClaimReward(item.Quest)) return;
        var claimedRewards = ClaimedRewards.Show(popup, item.TotalReward, item.Prize);
        if (!popup.canBeClosed && tutorial != null) popup.Start(tutorial.End(claimedRewards, popup.EndTutorial()));
        item.MarkClaimed();
        Refresh();
    }

    private void ClaimMaster()
    {
        var rewards = Record.MasterPrize;
        if (Record.ClaimMasterRewards()) PrizeBox.Open(popup, hill.GiftBox, BoxesRank.Bronze, rewards, Refresh);
    }

    private void OnGiftTap()
    {
        if (Record.IsMasterRewardClaimable) popup.RunWhenSynced(ClaimMaster);
        else RewardPreview.Show(hill.Gift, Record.MasterPrize);
    }

    /// <summary>
    /// Replaces a quest after a video, or without one if the club membership spares the player the video. A quick
    /// second tap is ignored.
    /// </summary>
    private void ReplaceQuest(QuestItem item)
    {
        if (isAdRequested || appearingQuest.IsRunning) return;
        if (!Util.IsInternetEnabled)
        {
            Notice.Show(Text.Misc("you_are_offline"), "offline");
            return;
        }
        if (AdsController.Instance.GetAdPlacement<AdSwitchQuest>() is not { IsReady: true } ad) return;
        isAdRequested = true;
        ad.Get("quests_popup", () =>
        {
            isAdRequested = false;
            ad.StartCooldown(minutes: 24 * 60);
            int index = questList.Children.ToList().IndexOf(item);
            Record.SwitchQuests(item.Quest);
            item.Remove();
            var newItem = questList.Add(new QuestItem(Record.Quests![index], RequestClaim, ReplaceQuest), index);
            appearingQuest = newItem.GrowIn(.35f);
            // The other quests lose their video buttons, because the next video may be a day away.
            foreach (var quest in Items) quest.Refresh();
        }, () =>
        {
            isAdRequested = false;
            DebugLogger.Log(LoggingTopic.Ads, "AdSwitchQuest failed");
        });
    }
}
