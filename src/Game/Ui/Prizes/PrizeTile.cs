/*
 * Shows rewards as a square button whose look and touch behaviour follow State. The constructor
 * builds the pictures once; after that the owner only sets State, which passes through UpdateLook
 * to the icon, the opacity and a repaint. Update moves the content alone, so the painted tile
 * stays still while a ready prize hops. The touch handlers read State when they run, so they
 * follow later changes.
 */
namespace Zimoweave;

/// <summary>The state of a prize for the player. Locked: something else has to be done first.</summary>
public enum PrizeState { Ahead, Locked, Ready, Taken }

/// <summary>
/// A prize on a track or in a calendar. A single reward shows its own icon, several show a gift; sweets for the
/// season's collection are seen beside it. Touching the tile shows what is in it. A prize that can be taken glows and
/// hops; a premium prize has a golden tile. Without rewards, there is no tile.
/// </summary>
public sealed class PrizeTile : ZimoButton
{
    private const float CornerRadiusFraction = .24f, TakenOpacity = .42f;
    private readonly bool isPremium;
    private readonly Node content;
    private readonly Icon stateIcon =
        new("check-mark-button") { IgnoresLayout = true, Pivot = Place.Center, Touchable = false };
    /// <summary>
    /// A random start keeps tiles that are made together from hopping in step.
    /// </summary>
    private float time = App.Current.Random.NextSingle() * 3;

    public PrizeTile(IReadOnlyList<Reward> rewards, float size = 180, bool isPremium = false)
    {
        this.isPremium = isPremium;
        Active = rewards.Count > 0;
        Size = size;
        Radius = size * CornerRadiusFraction;
        content = new Node { Size = size, Children = [.. MakePictures(rewards, size)] };
        Children = [content, stateIcon];
        OnPointerDownAction = () => { if (State != PrizeState.Ready) RewardPreview.Show(this, rewards); };
        if (rewards is [var reward] && CosmeticsSave.IsCosmeticType(reward.type))
            this.ShowWhileHeld(() => LookPreview.Of(reward));
        // Has to be read after ShowWhileHeld and before the click event is set. It may be null, as
        // only a single cosmetic reward gets that call.
        var showHint = OnTap;  // from ShowWhileHeld
        SetOnClickEvent(() => { if (State != PrizeState.Ready) showHint?.Invoke(); });
        // The setter of State ignores an unchanged value, so the look of the first state, Ahead,
        // has to be set here.
        UpdateLook();
    }

    public PrizeState State
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            UpdateLook();
            // UpdateLook has already set the final look, so a hidden tile needs no animation. A
            // visible one fades again from full opacity: half way, 1 - .58 * .5 = .71.
            if (!IsVisible || value != PrizeState.Taken) return;
            stateIcon.GrowIn(.35f, overshoot: 2.6f);
            content.Tween(.25f, t => content.Opacity = 1 + (TakenOpacity - 1) * t);
        }
    }

    private static IEnumerable<Node> MakePictures(IReadOnlyList<Reward> rewards, float size)
    {
        // Collection tokens are split off only if there are other rewards too. One main reward and
        // a token give the main reward's own picture with a small token in the corner, not a gift.
        // Tokens alone, or no tokens, make one picture of the whole list.
        Reward[] mainRewards = [.. rewards.Where(reward => reward.type != Consumable.CollectionToken)];
        if (mainRewards.Length is 0 || mainRewards.Length == rewards.Count) return [MakePicture(rewards, size)];
        return
        [
            MakePicture(mainRewards, size),
            new Icon(GameConstants.GetIconFor(Consumable.CollectionToken, 1), size * .34f)
            {
                Anchor = new(.14f, .16f), Pivot = Place.Center,
            },
        ];
    }

    private static Node MakePicture(IReadOnlyList<Reward> rewards, float size) => new()
    {
        Layout = Layout.Column(-size * .02f), Children = [.. MakeParts(rewards, size)],
    };

    private static Node[] MakeParts(IReadOnlyList<Reward> rewards, float size)
    {
        if (rewards is not [var reward]) return [new Icon("wrapped-gift", size * .72f)];
        var (icon, text) = reward.GetIconAndText();
        // A booster with a time limit has text even if its amount is 1, an avatar never has;
        // others need an amount above 1.
        bool hasText = reward is { amount: > 1, type: not Consumable.Avatar }
            or { type: Consumable.TimeLimitedBooster };
        return
        [
            reward.MakePicture(size * .64f, new(0xFFFFE6A0))
                ?? new Icon(icon, size * (hasText ? .56f : .68f)),
            .. When(hasText, () => new Label(text) { FontSize = size * .25f, Weight = 800 }),
        ];
    }

    /// <summary>
    /// Sets the final look of the current state without animation, so it may be called again at any
    /// time. Sizes come from the assigned Width: in a tile of 180, the lock is 64.8 and the check
    /// mark 82.8.
    /// </summary>
    private void UpdateLook()
    {
        stateIcon.Active = State is PrizeState.Taken or PrizeState.Locked;
        stateIcon.IconName = State == PrizeState.Locked ? "locked" : "check-mark-button";
        stateIcon.Size = Width.Value * (State == PrizeState.Locked ? .36f : .46f);
        bool isTaken = State == PrizeState.Taken;
        stateIcon.Anchor = isTaken ? Place.Center : new(.88f, .86f);
        content.Opacity = isTaken ? TakenOpacity : 1;
        Repaint();
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        time = (time + delta) % 2.2f;  // two small hops every 2.2 seconds
        bool isHopping = State == PrizeState.Ready && time < .5f;
        // In half a second the sine runs through one full turn, and its absolute value makes two
        // arcs, with peaks at .125 and .375 seconds. Outside the hops the offset is set to 0, so
        // content also lands if the state changes in mid-air.
        content.Translation = new(0, isHopping ? -ActualSize.Y * .09f * MathF.Abs(MathF.Sin(time * 4 * MathF.PI)) : 0);
    }

    protected override object? PaintKey => (State, isPremium);
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, edgeHeight = w * .06f, radius = w * CornerRadiusFraction;
        // The order of the cases matters: Taken and Ready come before the premium case, so the
        // golden face is seen only while a prize is Ahead or Locked.
        var (face, edge) = (State, isPremium) switch
        {
            (PrizeState.Taken, _) => (new Fill(new Color(0xFFD5F3E0)), new Color(0xFFB2E3C6)),
            (PrizeState.Ready, _) => (new Fill(new(0xFFFFFFFF), new(0xFFFFF3C4)), new Color(0xFFFFB020)),
            (_, true) => (new Fill(new(0xFFFFF0B8), new(0xFFFFDC82)), new Color(0xFFEBA93A)),
            _ => (new Fill(new(0xFFFFFFFF), new(0xFFE9F1FE)), new Color(0xFFBCCFEE)),
        };
        bool isSunk = State == PrizeState.Taken;
        if (State == PrizeState.Ready) pen.Shadow(new Rect(0, 0, w, w), radius, w * .3f, new(0xFFFFC530));
        if (!isSunk) pen.Shadow(new Rect(3, edgeHeight, w - 3, w + edgeHeight * .6f), radius, w * .07f, Palette.Shade);
        // The edge lies under the face and shows where the face leaves it free. At a width of 180
        // that is a rim of 10.8 at the bottom; a taken tile has 7.56 at the top instead, and looks
        // pressed in.
        pen.Box(new Rect(0, isSunk ? 0 : edgeHeight, w, w), radius, edge);
        pen.Box(new Rect(0, isSunk ? edgeHeight * .7f : 0, w, isSunk ? w : w - edgeHeight), radius, face);
        if (State == PrizeState.Ready)
            pen.BoxOutline(new Rect(0, 0, w, w - edgeHeight), radius, w * .035f, Palette.Sun);
    }
}
