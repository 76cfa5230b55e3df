namespace Zimoweave;

/// <summary>The quests of the day and the achievements.</summary>
public sealed class ShowQuestsPopup : PopupBase
{
    /// <summary>The counters above need a little more room than the doors below.</summary>
    private const float Lower = 12;

    private readonly Node pages = new() { Width = Length.Fill, Layout = Layout.Pages };
    private readonly List<Node> unspokenOf = [];
    private Tab tabsButtonQuests = null!, tabsButtonAchievements = null!;
    private PopupCard card = null!;
    private PopupType first = PopupType.ShowQuests;

    /// <summary>These quests are yesterday's: the new ones come when the player has put them away.</summary>
    internal bool IsDayOver { get; set; }

    private static DailyQuestSave Record => Player.DailyQuests;
    protected override ZimoInteraction? Again => tabsButtonAchievements.IsChosen
        ? new InteractionShowAchievementsPopupLater() : new InteractionShowDailyQuestsLater();

    protected override void AfterOnSnow(object? param)
    {
        if (param is PopupType page) first = page;
        Record.CheckQuestsSetup();
        canBeClosed = first == PopupType.Achievements || !Record.IsLessonDue;       // the lesson waits for the quests
    }

    protected override Node Build()
    {
        tabsButtonQuests = new Tab("scroll", Text.Quests("quests"),
            () => SetupContentByPopupType(PopupType.ShowQuests));
        tabsButtonAchievements = new Tab(AchievementsSave.IsUnlocked ? "sports-medal" : "locked",
            Text.Quests("achievements"), () => SetupContentByPopupType(PopupType.Achievements));
        card = new PopupCard(Text.Quests("quests"), closes: canBeClosed && !IsFromBar)
        {
            Width = 940, Padding = new(40, 126, 40, 36), Layout = Layout.Column(20), Offset = new(0, Lower),
            Children =
            [
                AfterLesson(new Tray
                {
                    Height = 102, Padding = 8, Layout = Layout.Row(8),
                    Children = [tabsButtonQuests, tabsButtonAchievements],
                }),
                pages,
            ],
        };
        pages.Add(Record.HasAnyContent ? new QuestsPage(this) : Locked());
        SetupContentByPopupType(first);
        return card;
    }

    protected override void OnEnter()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.ShowQuests, true);
        Listen(BottomButton.BottomButtonClicked, type => { if (type != PopupType.ShowQuests) Close(); });
    }

    protected override void OnArranged() => FitPages();
    private void FitPages() => pages.Find<QuestsPage>()?.FitWindow();

    protected override void OnLeave()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.ShowQuests, false);
        if (IsDayOver) Record.Init();
        // After a while away another machine may have had them: then the map shows them when that is known.
        if (IsClosing && tabsButtonAchievements.IsChosen && !WebServiceController.Instance.IsLeft)
            ShowFirst(ZimoRewardsHolder.Together(Player.Achievements.ClaimAll()));
    }

    public void SetupContentByPopupType(PopupType type)
    {
        bool achievements = type == PopupType.Achievements && AchievementsSave.IsUnlocked;
        if (type == PopupType.Achievements && !achievements && card.InTree)
        {
            ToolTipBubble.ShowToolTip(Text.Misc("unlocks_at_level_number",
                ("NUMBER", ConfigVariables.OnboardingAchievementsUnlock + 1)),
                tabsButtonAchievements.ToScreen(new(tabsButtonAchievements.Extent.X / 2, 0)));
            return;
        }
        (tabsButtonQuests.IsChosen, tabsButtonAchievements.IsChosen) = (!achievements, achievements);
        card.Ribbon.Title.Text = Text.Quests(achievements ? "achievements" : "quests");
        pages.Find<AchievementsPage>()?.Remove();
        pages.Children[0].Active = !achievements;
        FitPages();
        if (achievements) pages.Add(new AchievementsPage(this));
        if (card.InTree) pages.FadeIn(.15f);
    }

    private static Node Locked() => new()
    {
        Width = Length.Fill, Height = 800, Layout = Layout.Column(30),
        Children =
        [
            new Zimo(330, Pose.Sleep),
            new Words(Text.Quests("quests_locked", ("NUMBER", GameConstants.unlockLevelDailyQuest))),
        ],
    };

    /// <summary>Where Zimo's words lie in the lesson nothing else is to be read.</summary>
    internal T AfterLesson<T>(T node) where T : Node
    {
        if (canBeClosed) return node;
        node.Opacity = 0;
        unspokenOf.Add(node);
        return node;
    }

    /// <summary>The player has learned how to claim. Returns the way out, which is there from now on.</summary>
    internal Node EndLesson()
    {
        Record.ShowDailyQuestTutorial = false;
        Record.Save();
        canBeClosed = true;
        foreach (var node in unspokenOf) node.FadeIn(.3f);
        closeButton = card.Add(RoundButton.Close(Close));
        closeButton.Tween(.3f, t => closeButton.Scale = t, Ease.Settle);
        return closeButton;
    }

    /// <summary>Another lesson leads through here: the quests are only seen, and a tap goes on.</summary>
    internal void ShowAround(string words) => whenIn = () =>
    {
        canBeClosed = false;
        // The other tab may have been tapped while they came.
        if (tabsButtonAchievements.IsChosen) SetupContentByPopupType(PopupType.ShowQuests);
        Find<QuestsPage>()!.Tell(words);
    };

    internal void Play() => LeadOn(PlayLevelButtonUi.TriggerCurrentFlow.Raise);
}
