namespace Zimoweave;

/// <summary>The popup with two pages: the quests of the day and the achievements.</summary>
public sealed class ShowQuestsPopup : PopupBase
{
    /// <summary>
    /// Moves the popup down a little, because the counters at the top need more space than the map's buttons at the
    /// bottom.
    /// </summary>
    private const float CardOffset = 12;

    private readonly Node pages = new() { Width = Length.Fill, Layout = Layout.Pages };
    private readonly List<Node> hiddenByTutorial = [];
    private Tab tabsButtonQuests = null!, tabsButtonAchievements = null!;
    private PopupCard card = null!;
    private PopupType firstPage = PopupType.ShowQuests;

    /// <summary>True if these are yesterday's quests. The new ones are created when the popup closes.</summary>
    internal bool IsDayOver { get; set; }

    private static DailyQuestSave Record => Player.DailyQuests;
    protected override ZimoInteraction? ReopenAfterSync => tabsButtonAchievements.IsChosen
        ? new InteractionShowAchievementsPopupLater() : new InteractionShowDailyQuestsLater();

    protected override void AfterOnSnow(object? param)
    {
        if (param is PopupType page) firstPage = page;
        Record.CheckQuestsSetup();
        // The tutorial only takes place on the quests' page.
        canBeClosed = firstPage == PopupType.Achievements || !Record.IsLessonDue;
    }

    protected override Node Build()
    {
        tabsButtonQuests = new Tab("scroll", Text.Quests("quests"),
            () => SetupContentByPopupType(PopupType.ShowQuests));
        tabsButtonAchievements = new Tab(AchievementsSave.IsUnlocked ? "sports-medal" : "locked",
            Text.Quests("achievements"), () => SetupContentByPopupType(PopupType.Achievements));
        card = new PopupCard(Text.Quests("quests"), closes: canBeClosed && !IsFromBar)
        {
            Width = 940, Padding = new(40, 126, 40, 36), Layout = Layout.Column(20), Offset = new(0, CardOffset),
            Children =
            [
                HideUntilTutorialEnds(new Tray
                {
                    Height = 102, Padding = 8, Layout = Layout.Row(8),
                    Children = [tabsButtonQuests, tabsButtonAchievements],
                }),
                pages,
            ],
        };
        pages.Add(Record.HasAnyContent ? new QuestsPage(this) : MakeLockedPage());
        SetupContentByPopupType(firstPage);
        return card;
    }

    protected override void OnEnter()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.ShowQuests, true);
        Listen(BottomButton.BottomButtonClicked, type =>
        {
            if (type != PopupType.ShowQuests) Close();
        });
    }

    protected override void OnArranged() => FitPages();
    private void FitPages() => pages.Find<QuestsPage>()?.FitWindow();

    protected override void OnLeave()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.ShowQuests, false);
        if (IsDayOver) Record.Init();
        // If the game was in the background for a while, the player may have claimed the achievements on another
        // device. The map then shows them when the server has answered.
        if (IsClosing && tabsButtonAchievements.IsChosen && Server.MayPay(needsPlayer: true) == PayAnswer.Yes)
            ShowMissedGifts(ZimoRewardsHolder.Combine(Player.Achievements.ClaimAll()));
    }

    /// <summary>
    /// Shows the quests or the achievements. If achievements are still locked, a bubble tells when they will be
    /// unlocked.
    /// </summary>
    public void SetupContentByPopupType(PopupType type)
    {
        bool showsAchievements = type == PopupType.Achievements && AchievementsSave.IsUnlocked;
        if (type == PopupType.Achievements && !showsAchievements && card.IsInTree)
        {
            int unlockLevel = ConfigVariables.OnboardingAchievementsUnlock + 1;
            ToolTipBubble.ShowToolTip(Text.Misc("unlocks_at_level_number", ("NUMBER", unlockLevel)),
                tabsButtonAchievements.ToScreen(new(tabsButtonAchievements.ActualSize.X / 2, 0)));
            return;
        }
        tabsButtonQuests.IsChosen = !showsAchievements;
        tabsButtonAchievements.IsChosen = showsAchievements;
        card.Ribbon.Title.Text = Text.Quests(showsAchievements ? "achievements" : "quests");
        pages.Find<AchievementsPage>()?.Remove();
        pages.Children[0].Active = !showsAchievements;
        FitPages();
        if (showsAchievements) pages.Add(new AchievementsPage(this));
        if (card.IsInTree) pages.FadeIn(.15f);
    }

    private static Node MakeLockedPage() => new()
    {
        Width = Length.Fill, Height = 800, Layout = Layout.Column(30),
        Children =
        [
            new Zimo(330, ZimoPose.Sleep),
            new PopupText(Text.Quests("quests_locked", ("NUMBER", GameConstants.unlockLevelDailyQuest))),
        ],
    };

    /// <summary>Hides a node until the tutorial is over, because Zimo's speech bubble needs the space.</summary>
    internal T HideUntilTutorialEnds<T>(T node) where T : Node
    {
        if (canBeClosed) return node;
        node.Opacity = 0;
        hiddenByTutorial.Add(node);
        return node;
    }

    /// <summary>
    /// Ends the tutorial, so that the popup can be closed. Returns the close button, which appears now.
    /// </summary>
    internal Node EndTutorial()
    {
        Record.ShowDailyQuestTutorial = false;
        Record.Save();
        canBeClosed = true;
        foreach (var node in hiddenByTutorial) node.FadeIn(.3f);
        closeButton = card.Add(RoundButton.Close(Close));
        closeButton.GrowIn();
        return closeButton;
    }

    /// <summary>Shows the quests as a part of another tutorial: they can't be tapped, and any tap goes on.</summary>
    internal void ExplainQuests(string text) => Start(Explain(text));

    private Steps Explain(string text)
    {
        // The dark moves with the popup. If the popup fills the screen, nobody sees that, and the screen stays dark.
        if (!popuper.fillsScreen) yield return ArrivalAround(this);
        canBeClosed = false;
        // The player may have tapped the other tab while the popup appeared.
        if (tabsButtonAchievements.IsChosen) SetupContentByPopupType(PopupType.ShowQuests);
        Find<QuestsPage>()!.Explain(text);
    }

    internal void Play() => CloseAllAnd(PlayLevelButtonUi.TriggerCurrentFlow.Raise);
}
