namespace Zimoweave;

/// <summary>
/// Shows what the player has just received. A gift box opens, the rewards leap out of it one by one, and then each
/// flies to where it belongs. Open the popup with a <see cref="RewardParam"/>, a bundle, or just a list of rewards.
/// </summary>
public sealed partial class RewardPopup : PopupBase
{
    private const int MaxInOneRow = 4;
    /// <summary>
    /// The size of the gift box, and how far below the middle of the screen it stands under a single row of rewards.
    /// </summary>
    internal const float GiftSize = 360, GiftDrop = 270;

    /// <summary>The space that stays free round Zimo, and the least space in which Zimo is shown.</summary>
    private const float ZimoMargin = 150, MinZimoSize = 300;
    private const float VerticalMargin = 110, MaxZimoScale = 1.5f;

    /// <summary>
    /// The scale of the popup. In a wide window everything is larger, as far as it fits, and Zimo stands at the side.
    /// </summary>
    internal static float WideScale => IsWide ? 1.3f : 1;

    private readonly List<RewardIcon> instantiatedRewardIcons = [];
    private readonly GiftBackdrop backdrop = new() { Order = -2 };
    private readonly Zimo zimo = new(400, ZimoPose.Look)
    {
        IgnoresLayout = true, Anchor = Place.Bottom, Pivot = Zimo.Feet, Origin = Zimo.Feet,
        Offset = new(0, -ZimoMargin / 2),
        Opacity = 0, Touchable = false,
    };
    private readonly Particles confetti = new() { IgnoresLayout = true, Size = Length.Fill };
    private RewardParam param = null!;
    private ArrivingRewards arriving = null!;
    private RewardBoxSkin gift = null!;
    private Node titleArea = null!, column = null!;
    private BigButton continueButton = null!;
    private AdButton? againButton;
    private Tray? messageTray;
    private InputBlock? inputBlock;
    private bool hasBegun;

    public RewardPopup()
    {
        canBeClosed = false;
        popuper.popupIn = popuper.popupOut = PopupDirection.Fade;
        popuper.faderTransparency = .8f;
    }

    protected override void AfterOnSnow(object? value)
    {
        param = SeasonalCollectionEventRewardFeed.Instance.Correct(RewardParam.From(value));
        arriving = new(this, Rewards);
    }

    protected override Node Build()
    {
        inputBlock = BlockInput("reward_popup");
        CreateIcons();
        LimitedTimeBoosterEffectPopup.ExplainFirst(param.rewards.AsList());
        if (param.purchased) AudioManager.Instance.PlaySound(AudioType.PurchaseCompleted);
        gift = param.box is { } rank ? new(GiftSize, rank) : RewardBoxSkin.OfSeason(GiftSize);
        gift.Active = param.getStart == null;
        gift.Opacity = param.dropsIn ? 0 : 1;
        continueButton = new BigButton(Text.Misc("continue"), DismissRewards) { Name = "continue", Active = false };
        if (param.purchased) continueButton.soundOnClick = AudioType.PurchaseCompletedFinish;
        againButton = MakeAgainButton();
        column = new Node
        {
            Layout = Layout.Column(56),
            Children =
            [
                titleArea = new Node
                {
                    // The title is hidden while rewards fly across it.
                    Width = 720, Height = 120, Opacity = param.getStart == null ? 1 : 0,
                    Children = When(param.titleText != "", () => new Ribbon(GetTitle()) { Tone = Tone.Warm }),
                },
                new Node
                {
                    Layout = Layout.Column(56), Order = -1,
                    Children =
                    [
                        new Rays(colour: GiftBackdrop.RayColour) { IgnoresLayout = true, StopsAfter = 4 },
                        .. MakeRows(),
                    ],
                },
                // The tray is light, because dark icons can't be seen on the background.
                .. When(MessageText != "", () => messageTray = new Tray
                {
                    Width = Length.Fit, Opacity = 0, Children = [new PopupText(MessageText)],
                }),
                new Node
                {
                    Width = 720, Height = 300,
                    Children = [gift, continueButton],
                },
                // This node keeps the space when the button disappears, so that nothing moves.
                .. When(againButton != null, () => new Node
                {
                    Height = againButton!.Height, Children = [againButton],
                }),
            ],
        };
        return new Node { Size = Length.Fill, Children = [column, zimo, confetti] };
    }

    private void CreateIcons()
    {
        if (param.extraIcon is { } iconName) instantiatedRewardIcons.Add(new RewardIcon().Setup(iconName, 1));
        foreach (var (type, info) in param.rewards.GetUITexts())
            instantiatedRewardIcons.Add(new RewardIcon().Setup(type, info.Texts));
        foreach (var icon in instantiatedRewardIcons) icon.Opacity = 0;
    }

    protected override void OnEnter() => Add(backdrop);

    protected override void OnArranged()
    {
        float maxScale = (ActualSize.Y - 2 * VerticalMargin) / column.ActualSize.Y;
        column.Scale = IsWide ? MathF.Min(WideScale, maxScale) : 1;
        column.PaintsAtScale = true;
    }

    /// <summary>Keeps the dark background as large as the window while the popup grows in.</summary>
    protected override void Update(float delta)
    {
        backdrop.Scale = 1 / Scale;
        if (param.getStart != null && !hasBegun) PlaceAtStart();
    }

    /// <summary>The text below the rewards. For new looks, it tells the player where to find them.</summary>
    private string MessageText
    {
        get
        {
            bool areAllLooks = Rewards.Count > 0 && Rewards.All(reward =>
                reward.type is Consumable.Avatar or Consumable.CosmeticTile or Consumable.CosmeticBackground);
            if (param.message != "" || !areAllLooks) return param.message;
            return Text.Misc("look_is_yours", ("PAGE", Text.Misc("themes")));
        }
    }

    private string RewardWord => param.rewards.TotalCount > 1 ? "rewards" : "reward";

    private string GetTitle() => param switch
    {
        { titleText: { } text } => text,
        { purchased: true, title: null } => Text.Shop("purchase_completed"),
        { title: { } key } => Text.Misc(key),
        _ => Text.Misc(SkinableResourceProvider.TextKey(LocalizationTable.Misc, RewardWord)),
    };

    /// <summary>Arranges the rewards in rows of at most four, with almost the same number in each.</summary>
    private IEnumerable<Node> MakeRows()
    {
        var icons = instantiatedRewardIcons;
        int rows = (icons.Count + MaxInOneRow - 1) / MaxInOneRow;
        int rowLength = icons.Count / Math.Max(1, rows);
        if (rowLength * rows < icons.Count) rowLength++;
        return icons.Chunk(Math.Max(1, rowLength)).Select(row => new RewardRow([.. row], rowLength));
    }

    protected override void OnArrived() => PlayAnimation(ShowRewards);
}
