namespace Zimoweave;

/// <summary>The quests of the day and the achievements.</summary>
public sealed class ShowQuestsPopup : PopupBase
{
    /// <summary>The counters above need a little more room than the doors below.</summary>
    private const float Lower = 12;
    /// <summary>Both pages are as high: the tabs stay under the finger. In a wide window their scene lies beside.</summary>
    private const float Page = 1118, PageBeside = 802;

    private readonly Node page = new() { Width = Length.Fill };
    private readonly List<Node> unspokenOf = [];
    private Tab tabsButtonQuests = null!, tabsButtonAchievements = null!;
    private PopupCard card = null!;
    private PopupType first = PopupType.ShowQuests;

    /// <summary>These quests are yesterday's: the new ones come when the player has put them away.</summary>
    internal bool IsDayOver { get; set; }

    private static DailyQuestSave Record => Player.DailyQuests;

    protected override void AfterOnSnow(object? param)
    {
        if (param is PopupType page) first = page;
        Record.CheckQuestsSetup();
        canBeClosed = !Record.IsLessonDue;
    }

    protected override Node Build()
    {
        tabsButtonQuests = new Tab("scroll", Text.Quests("quests"),
            () => SetupContentByPopupType(PopupType.ShowQuests));
        tabsButtonAchievements = new Tab(AchievementsSave.IsUnlocked ? "sports-medal" : "locked",
            Text.Quests("achievements"), () => SetupContentByPopupType(PopupType.Achievements));
        card = new PopupCard(Text.Quests("quests"), closes: canBeClosed && !IsFromBar)
        {
            Width = 940, Padding = new(40, 104, 40, 36), Layout = Layout.Column(20), Offset = new(0, Lower),
            Children =
            [
                AfterLesson(new Tray
                {
                    Height = 112, Padding = 10, Layout = Layout.Row(8),
                    Children = [tabsButtonQuests, tabsButtonAchievements],
                }),
                page,
            ],
        };
        SetupContentByPopupType(first);
        return card;
    }

    protected override void OnEnter()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.ShowQuests, true);
        Listen(BottomButton.BottomButtonClicked, type => { if (type != PopupType.ShowQuests) Close(); });
    }

    protected override void OnLeave()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.ShowQuests, false);
        if (IsDayOver) Record.Init();
    }

    protected override void OnArranged() => page.Height = IsWide ? PageBeside : Page;

    public void SetupContentByPopupType(PopupType type)
    {
        bool achievements = type == PopupType.Achievements && AchievementsSave.IsUnlocked;
        if (type == PopupType.Achievements && !achievements && page.Children.Count > 0)
        {
            ToolTipBubble.ShowToolTip(Text.Misc("unlocks_at_level_number",
                ("NUMBER", ConfigVariables.OnboardingAchievementsUnlock + 1)),
                tabsButtonAchievements.ToScreen(new(tabsButtonAchievements.Extent.X / 2, 0)));
            return;
        }
        (tabsButtonQuests.IsChosen, tabsButtonAchievements.IsChosen) = (!achievements, achievements);
        card.Ribbon.Title.Text = Text.Quests(achievements ? "achievements" : "quests");
        if (page.Children.Count > 0) page.FadeIn(.15f);
        page.Refill(achievements ? new AchievementsPage(this) : Record.HasAnyContent ? new QuestsPage(this) : Locked());
    }

    private static Node Locked() => new()
    {
        Width = Length.Fill, Height = Length.Fill, Layout = Layout.Column(30),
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

    internal void Play() => CloseAnd(PlayLevelButtonUi.TriggerCurrentFlow.Raise);
}
