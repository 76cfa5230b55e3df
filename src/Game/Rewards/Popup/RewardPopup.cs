namespace Zimoweave;

/// <summary>
/// What the player has just been given. A gift opens, the rewards leap out of it one by one, and then each goes where
/// it belongs. Open it with a <see cref="RewardParam"/>, a bundle, or just a list of rewards.
/// </summary>
public sealed partial class RewardPopup : PopupBase
{
    private const int MostInOneRow = 4;
    /// <summary>How large the gift is, and how far below the middle it stands over a single row.</summary>
    internal const float GiftSize = 300, GiftDrop = 270;

    private readonly List<RewardIcon> instantiatedRewardIcons = [];
    private RewardParam param = null!;
    private Node gift = null!;
    private BigButton continueButton = null!;
    private InputBlock? showing;
    private bool revealed;

    public RewardPopup()
    {
        canBeClosed = false;
        popuper.popupIn = popuper.popupOut = PopupDirection.Fade;
        popuper.faderTransparency = .8f;
    }

    protected override void AfterOnSnow(object? given) => param = given switch
    {
        RewardParam all => all,
        ZimoRewardsHolder rewards => new RewardParam(rewards),
        IEnumerable<Reward> rewards => new RewardParam(rewards),
        _ => throw new ArgumentException($"The reward popup needs rewards, not {given ?? "nothing"}"),
    };

    protected override Node Build()
    {
        showing = BlockInput("reward_popup");
        foreach (var (type, info) in param.rewards.GetUITexts())
            instantiatedRewardIcons.Add(new RewardIcon().Setup(type, info.Texts));
        foreach (var icon in instantiatedRewardIcons) icon.Opacity = 0;
        ExplainFreeBoosters();
        if (param.purchased) AudioManager.Instance.PlaySound(AudioType.PurchaseCompleted);
        continueButton = new BigButton(Text.Misc("continue"), DismissRewards) { Name = "continue", Active = false };
        if (param.purchased) continueButton.soundOnClick = AudioType.PurchaseCompletedFinish;
        return new Node
        {
            Width = Length.Fill, Height = Length.Fill, Layout = Layout.Column(56),
            Children =
            [
                new Rays { Loose = true, Anchor = Place.Center, Opacity = .55f },
                new Node { Width = 720, Height = 120, Children = [new Ribbon(Title()) { Tone = Tone.Warm }] },
                .. Rows(),
                new Node
                {
                    Width = Length.Fill, Height = 300,
                    Children = [gift = Gift(), continueButton],
                },
            ],
        };
    }

    private Node Gift() => param.box is { } rank ? new RewardBoxSkin(GiftSize, rank)
        : new Icon(SkinableResourceProvider.Icon("wrapped-gift"), GiftSize);

    /// <summary>The first booster that is free for a while is explained after this.</summary>
    private void ExplainFreeBoosters()
    {
        if (param.rewards.ContainsRewardType(Consumable.TimeLimitedBooster)
            && !Player.Settings.seenTimeLimitedBoosterInfo)
            PopupManager.Instance.ShowPopupLater(PopupType.LimitedTimeBoosterEffect,
                popupInfo: new(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Info,
                    "LimitedTimeBoosterEffect"));
    }

    private string Holds => param.rewards.TotalCount > 1 ? "rewards" : "reward";

    private string Title() => param switch
    {
        { purchased: true, title: null } => Text.Shop("purchase_completed"),
        { title: { } key } => Text.Misc(key),
        _ => Text.Misc(SkinableResourceProvider.TextKey(LocalizationTable.Misc, Holds)),
    };

    /// <summary>At most four stand in a row, and no row is much shorter than the others.</summary>
    private IEnumerable<Node> Rows()
    {
        var icons = instantiatedRewardIcons;
        int rows = (icons.Count + MostInOneRow - 1) / MostInOneRow, widest = icons.Count / Math.Max(1, rows);
        if (widest * rows < icons.Count) widest++;
        return icons.Chunk(Math.Max(1, widest)).Select(row => new RewardRow([.. row], widest));
    }

    public override void Open()
    {
        base.Open();
        if (revealed) ShowAll();                    // something covered it in the middle of its show
        else Listen(popuper.OnEntryTransition, () => Start(ShowRewards()));
    }

    private void ShowAll()
    {
        foreach (var icon in instantiatedRewardIcons) (icon.Opacity, icon.Shift, icon.Scale) = (1, default, 1);
        (gift.Opacity, continueButton.Active) = (0, true);
    }

    private Steps ShowRewards()
    {
        if (revealed) yield break;
        revealed = true;
        using var haste = Own(new Haste());
        if (gift is RewardBoxSkin box) yield return Start(box.Open());
        else yield return gift.Tween(.45f, t => gift.Turn = .16f * t, Ease.Punch(5));
        float pause = MathF.Min(.22f, 1.6f / instantiatedRewardIcons.Count);
        foreach (var icon in instantiatedRewardIcons)
        {
            Leap(icon);
            gift.Tween(.2f, t => gift.Scale = 1 + .12f * t, Ease.Punch(1));
            yield return Wait.Seconds(pause);
        }
        yield return gift.Tween(.25f, t => (gift.Opacity, gift.Scale) = (1 - t, 1 - .5f * t), Ease.In);
        continueButton.Active = true;
        continueButton.Tween(.3f, t => continueButton.Scale = t, Ease.Settle);
        showing?.End();
    }

    private void Leap(RewardIcon icon)
    {
        var way = icon.ToLocal(gift.Center) - icon.Extent / 2;
        icon.Tween(.42f, t =>
        {
            icon.Opacity = MathF.Min(1, t * 4);
            icon.Scale = .3f + .7f * t;
            icon.Shift = way * (1 - t) - new Vector2(0, 300 * t * MathF.Max(0, 1 - t));
        }, Ease.Settle);
        icon.ShowMe();
        AudioManager.Instance.PlaySound(AudioType.HotStreak_Coin);
    }
}
