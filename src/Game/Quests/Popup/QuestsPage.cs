namespace Zimoweave;

/// <summary>The page with today's quests, and the hill with their gift.</summary>
public sealed class QuestsPage : Node
{
    private readonly ShowQuestsPopup popup;
    private readonly QuestHill hill;
    private readonly PictureWindow window;
    private readonly Tray list = new() { Padding = 14, Layout = Layout.Column(12) };
    private readonly Label questTimeDuration = new(Text.Quests("last_chance_claim"))
    {
        FontSize = 38, Color = Palette.Soft,
    };
    private readonly BigButton masterButton = new(Text.Misc("open")) { Name = "master", Height = 146 };
    private readonly BigButton play = new(Text.Misc("play"))
    {
        Name = "play", Height = 146, AnimatesLayout = true, soundOnClick = AudioType.Play_button,
    };
    private QuestsTutorial? tutorial;
    private bool isAdRequested;
    private Tween? arriving;

    private static DailyQuestSave Record => Player.DailyQuests;
    private IEnumerable<QuestItem> Items => list.Children.OfType<QuestItem>();

    public QuestsPage(ShowQuestsPopup popup)
    {
        this.popup = popup;
        var quests = Record.Quests!;
        hill = new QuestHill(quests.Count, quests.Count(quest => quest is { completed: true, userShown: true }), Peek);
        masterButton.SetOnClickEvent(() => popup.Claim(ClaimMaster));
        play.SetOnClickEvent(popup.Play);
        window = hill.MakeWindow();
        Width = Length.Fill;
        Layout = Layout.Column(12);
        AppearsWhenPainted = true;
        Children =
        [
            window, list, popup.HideUntilTutorialEnds(questTimeDuration),
            new Node { Layout = Layout.Row(20), AnimatesLayout = true, Children = [masterButton, play] },
        ];
        foreach (var quest in quests) list.Add(new QuestItem(quest, RequestClaim, ReplaceQuest));
    }

    protected override void OnEnter() => Refresh();

    /// <summary>
    /// Keeps the height of this page right while it is hidden: in a wide window the hill lies beside the page, and
    /// doesn't add to its height.
    /// </summary>
    internal void FitWindow()
    {
        if (!Active) window.Active = !App.Current.IsWide();
    }

    protected override void OnShow()
    {
        window.Active = true;
        Start(Count());
        Start(Climb());
        // The player may have claimed some quests on another device.
        var first = Items.FirstOrDefault(item => item.Quest is { completed: true, rewardsCollected: false });
        if (popup.canBeClosed || !Record.IsLessonDue || first == null) return;
        tutorial ??= popup.Add(new QuestsTutorial(popup));
        tutorial.Start(tutorial.Begin(first, hill));
    }

    /// <summary>Explains the quests as a part of another tutorial.</summary>
    internal void Explain(string words)
    {
        var told = popup.Add(new QuestsTutorial(popup, popup.Close));
        told.Start(told.Explain(list, hill, words));
    }

    private Steps Climb()
    {
        Record.SetAllCompletedQuestsToShown();
        using (new FastForward(this)) yield return Start(hill.Climb(Record.GetSolvedQuests));
        Refresh();
    }

    private Steps Count()
    {
        for (var left = Record.DayEnds - Util.DateNow; left >= TimeSpan.Zero; left = Record.DayEnds - Util.DateNow)
        {
            questTimeDuration.Text = Text.Quests("new_quests_in", ("time", Util.TimeSpanToString(left)));
            yield return Wait.RealSeconds(1);
        }
        questTimeDuration.Text = Text.Quests("last_chance_claim");
        popup.IsDayOver = true;
        Refresh();
    }

    /// <summary>Updates the buttons. If something can be claimed, it stands out more than the button to play.</summary>
    private void Refresh()
    {
        bool gift = Record.IsMasterRewardClaimable, waits = Record.HasAnyCompletedUnclaimedQuest;
        masterButton.Active = gift;
        play.Active = Game.currentLevel < Game.maxLevel;
        masterButton.Width = play.Width = gift && play.Active ? 410 : 620;
        play.Tone = gift || waits ? Tone.Green : Tone.Warm;
        if (popup.IsDayOver && !gift && !waits) questTimeDuration.Opacity = 0;          // nothing is left to claim
        if (Record.MasterRewardClaimed) hill.ReplaceGiftByFlag();
        else if (gift) hill.Offer();
    }

    private void RequestClaim(QuestItem item) => popup.Claim(() => Claim(item));

    private void Claim(QuestItem item)
    {
        if (!Record.ClaimReward(item.Quest)) return;
        var shown = ClaimedRewards.Show(popup, item.TotalReward, item.Prize);
        if (!popup.canBeClosed && tutorial != null) popup.Start(tutorial.End(shown, popup.EndTutorial()));
        item.MarkClaimed();
        Refresh();
    }

    private void ClaimMaster()
    {
        var rewards = Record.MasterPrize;
        if (Record.ClaimMasterRewards()) PrizeBox.Open(popup, hill.Box, BoxesRank.Bronze, rewards, Refresh);
    }

    private void Peek()
    {
        if (Record.IsMasterRewardClaimable) popup.Claim(ClaimMaster);
        else RewardPreview.Show(hill.Gift, Record.MasterPrize);
    }

    /// <summary>
    /// Replaces a quest after a video, or without one if the club membership spares the player the video. A quick
    /// second tap is ignored.
    /// </summary>
    private void ReplaceQuest(QuestItem item)
    {
        if (isAdRequested || arriving is { Ended: false }) return;
        if (!Util.IsInternetEnabled)
        {
            Notice.Say(Text.Misc("you_are_offline"), "offline");
            return;
        }
        if (AdsController.Instance.GetAdPlacement<AdSwitchQuest>() is not { IsReady: true } offer) return;
        isAdRequested = true;
        offer.Get("quests_popup", () =>
        {
            isAdRequested = false;
            offer.StartCooldown(minutes: 24 * 60);
            int index = list.Children.ToList().IndexOf(item);
            Record.SwitchQuests(item.Quest);
            item.Remove();
            var other = list.Add(new QuestItem(Record.Quests![index], RequestClaim, ReplaceQuest), index);
            arriving = other.Tween(.35f, t => other.Scale = t, Ease.OutBack);
            // hides their video buttons, because the next video may be a day away
            foreach (var quest in Items) quest.Refresh();
        }, () =>
        {
            isAdRequested = false;
            DebugLogger.Log(LoggingTopic.Ads, "AdSwitchQuest failed");
        });
    }
}
