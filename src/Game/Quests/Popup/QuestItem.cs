/*
 * Shows one daily quest as a row and swaps its right end as the quest changes state. The
 * constructor builds the fixed part, with icon, title, bar and points, and then calls Refresh,
 * which fills prizeArea from the current state of Quest. Taps on the claim and replace buttons
 * only call the two callbacks with this item, so the owner changes the quest and then has the item
 * redrawn. The bar, title and points are not rebuilt by Refresh, so a replaced quest needs a new
 * QuestItem.
 */
namespace Zimoweave;

/// <summary>A quest of the day: what it asks for, its progress, and its reward.</summary>
public sealed class QuestItem : Box
{
    private sealed class Icons
    {
        /// <summary>
        /// The table is keyed by the name of the quest type, which is how IconOf looks it up.
        /// </summary>
        public readonly TextTable ByQuestType = TextTable.Read(App.Current.Assets.ReadText("settings/QuestIcons.txt"));
    }

    /// <summary>The usual width of the right end. Two rewards and a video button need more.</summary>
    private const float MinPrizeWidth = 236;
    private readonly Action<QuestItem> onClaim, onReplace;
    private readonly Node prizeArea = new() { Width = MinPrizeWidth, Height = Length.Fill };
    /// <summary>
    /// Read once in the constructor. At 0, the icon is hidden and TotalReward leaves the points
    /// out.
    /// </summary>
    private readonly int passPoints;
    private readonly UiIcon passPointsIcon;

    public readonly DailyQuestState Quest;
    public Node Prize => prizeArea;
    /// <summary>The whole reward, including points for the season pass.</summary>
    public List<Reward> TotalReward =>
        passPoints > 0 ? [.. Quest.Prize, new(Consumable.SeasonPassPoints, passPoints)] : Quest.Prize;

    /// <summary>
    /// This can be null, so it is matched against a pattern before use.
    /// </summary>
    private static AdSwitchQuest? ReplaceAd => AdsController.Instance.GetAdPlacement<AdSwitchQuest>();

    public QuestItem(DailyQuestState quest, Action<QuestItem> onClaim, Action<QuestItem> onReplace)
    {
        Quest = quest;
        this.onClaim = onClaim;
        this.onReplace = onReplace;
        Width = Length.Fill;
        Height = 168;
        Radius = 38;
        Fill = Palette.Paper;
        Padding = new(20, 0, 16, 0);
        Layout = Layout.Row(20);
        var bar = new GenericProgressBar { Height = 46, Colour = quest.completed ? Palette.Leaf : Palette.Sea };
        // Without the cast, 3 of 10 would be divided as integers and give 0 instead of .3.
        bar.SetProgres(quest.score / (float)quest.requiredScore);
        var seasonPass = EventsManager.Get<SeasonPassController>();
        passPoints = seasonPass.PointsForQuest(quest.GetDifficultyIndex());
        passPointsIcon = new UiIcon(seasonPass.Icon, 54) { xMark = false, Active = passPoints > 0 };
        passPointsIcon.SetText($"+{passPoints}");
        string score = $"{Numbers.Format(quest.score)}/{Numbers.Format(quest.requiredScore)}";
        Children =
        [
            new Icon(IconOf(quest.type), 108),
            new Node
            {
                Width = Length.Fill, Layout = Layout.Column(10),
                Children =
                [
                    new Label(TitleOf(quest)) { FontSize = 44, MaxLines = 2, Width = Length.Fill },
                    new Node
                    {
                        Width = Length.Fill, Layout = Layout.Row(14),
                        Children =
                        [
                            new Node { Width = Length.Fill, Children = [bar, new BarLabel(score, 36)] },
                            passPointsIcon,
                        ],
                    },
                ],
            },
            prizeArea,
        ];
        Refresh();
    }

    /// <summary>
    /// The harvest quest takes its icon from the current theme. Other types use the table, and a
    /// type without an entry falls back to a star.
    /// </summary>
    private static string IconOf(DailyQuestType type) => type == DailyQuestType.CollectHoneyJar
        ? HarvestTheme.Current.Jar  // in some seasons it isn't honey
        : App.Get<Icons>().ByQuestType.Texts.GetValueOrDefault($"{type}") ?? "star";

    private static string TitleOf(DailyQuestState quest)
    {
        // MovesFill shares the texts of Moves, so both give "quests_name_Moves".
        string key = "quests_name_" + (quest.type == DailyQuestType.MovesFill ? DailyQuestType.Moves : quest.type);
        // A goal above 1 uses the text with a number, and this is decided first. An ingredient is
        // therefore named only when the required score is 1 or less.
        if (quest.requiredScore > 1)
            return Text.Quests(key + "_number", ("NUMBER", Numbers.Format(quest.requiredScore)),
                ("EVENT", HarvestTheme.Current.Title));  // only the harvest's quest names its event
        bool namesIngredient = quest.type == DailyQuestType.FindIngredient && quest.ingredient != LevelFeatures.None;
        return Text.Quests(namesIngredient ? "quests_name_Find" + quest.ingredient : key);
    }

    /// <summary>
    /// Fills the right end with the reward, with the button to claim it, or with the pale reward of a claimed quest.
    /// </summary>
    public void Refresh()
    {
        // The area is emptied and its width reset first, because an earlier reward row may have
        // widened it.
        prizeArea.ReplaceChildren();
        prizeArea.Width = MinPrizeWidth;
        // There are three states: an open quest shows its reward, a completed one shows the claim
        // button, and a collected one shows the pale reward with a check mark.
        bool isClaimable = Quest is { completed: true, rewardsCollected: false };
        if (isClaimable) prizeArea.Add(MakeClaimButton());
        else prizeArea.Add(MakeRewardRow());
        passPointsIcon.Opacity = Quest.rewardsCollected ? .4f : 1;
        // The check mark must be added last, because MarkClaimed takes the last child of the area.
        if (Quest.rewardsCollected) prizeArea.Add(new Icon("check-mark-button", 74) { Offset = new(64, -36) });
        Fill = isClaimable ? Palette.Cream : Palette.Paper;
    }

    private BigButton MakeClaimButton() => new(Text.Misc("claim"), () => onClaim(this))
    {
        Name = "claim", Width = 236, Height = 118, Radius = 44, Padding = new(22, 0, 22, 16),
        buttonText = { FontSize = 50 },
    };

    private Node MakeRewardRow()
    {
        // Two or more rewards get narrower icons, so that a pair without a video button takes 112
        // + 8 + 112 = 232 and fits the usual 236.
        float width = Quest.Prize.Count > 1 ? 112 : 134;
        var row = new Node
        {
            Layout = Layout.Row(8), Opacity = Quest.rewardsCollected ? .4f : 1,
            Children = [.. Quest.Prize.Select(reward => ScaleIcon(new RewardIcon().Setup(reward), width))],
        };
        // After midnight, the new quest would be gone as soon as the popup closes.
        bool canBeReplaced = !Quest.completed && Player.DailyQuests is { CanRerollQuests: true, IsNextDay: false };
        // Readiness is read only when the row is made, so an ad that loads later shows no button
        // until the next Refresh.
        if (canBeReplaced && ReplaceAd is { IsReady: true } ad)
        {
            var button = row.Add(new RoundButton("clapper-board", () => onReplace(this), 84) { Name = "change" });
            if (ad.IsSkipAdPerkReady)
                button.Add(new SkipAdBadge { Anchor = Place.TopRight, Offset = new(-8, 4), Scale = .8f });
        }
        // Each child counts with a gap of 8, and the last gap is taken off again. Two rewards and
        // a button 84 wide need 112 + 84 + 112 + 2 * 8 = 324, which widens the area, while a
        // single reward of 134 keeps it at 236.
        prizeArea.Width = MathF.Max(MinPrizeWidth, row.Children.Sum(child => child.Width.Value + 8) - 8);
        return row;
    }

    /// <summary>Makes a reward's icon smaller. Its full size is 214 x 236.</summary>
    private static Camera ScaleIcon(RewardIcon icon, float width) => new()
    {
        Width = width, Height = width * 1.104f, FitArea = new Rect(0, 0, 214, 236),
        Children = [new Node { Width = 214, Height = 236, Anchor = Place.TopLeft, Children = [icon] }],
    };

    /// <summary>Puts a check mark on a quest that was just claimed.</summary>
    public void MarkClaimed()
    {
        // The quest must already be marked as collected. Otherwise Refresh adds no check mark, and
        // the last child animated below would be the button or the reward row.
        Refresh();
        var checkMark = prizeArea.Children[^1];
        checkMark.Tween(.35f, t =>
        {
            // The mark shrinks from 2.4 to its normal size at t = 1.
            checkMark.Scale = 2.4f - 1.4f * t;
            // The mark is opaque from t = .5 on. The limit also holds while OutBack carries t
            // above 1.
            checkMark.Opacity = Math.Min(1, 2 * t);
        }, Ease.OutBack);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_TileFilledCorrect);
    }
}
