namespace Zimoweave;

/// <summary>
/// A gift box on a small cloud, one of several from which the player picks one. Its content is shown after the choice.
/// </summary>
public sealed class RewardPackage : ZimoButton
{
    public readonly BoxesRank Rank;
    public readonly RewardBoxSkin Box = new(140) { Anchor = Place.Top };
    private readonly float phase = App.Current.Random.NextSingle() * MathF.Tau;
    private float time;

    public RewardPackage(BoxesRank rank, Action<RewardPackage> onPicked)
    {
        Size = 200;
        Rank = rank;
        Box.SetupBoxSkin(rank);
        Children = [new Cushion(), Box];
        SetOnClickEvent(() =>
        {
            if (IsEnabled) onPicked(this);
        });
    }

    /// <summary>Changes nothing: a package that can't be picked any more looks the same.</summary>
    protected override void ShowEnabled() { }
    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        time += delta;
        Translation = new(0, 9 * MathF.Sin(time * 2 + phase));
    }

    /// <summary>
    /// Returns the look of a cloud's packages: bronze for the first cloud, silver for the second, gold for all others.
    /// </summary>
    public static BoxesRank RankOf(int cloud) =>
        cloud switch { 0 => BoxesRank.Bronze, 1 => BoxesRank.Silver, _ => BoxesRank.Gold };

    public Tween Wiggle() => Box.Tween(.35f, t =>
    {
        Box.Rotation = .2f * t;
        Box.Scale = 1 + .1f * MathF.Abs(t);
    }, Ease.Punch(4));

    public Tween ShowReward(Reward reward, bool isMine)
    {
        IsEnabled = false;
        Box.Remove();
        var tile = Add(new OfferItemUI(reward, "x{0}", width: 146)
        {
            Anchor = Place.Top, Fill = Palette.Paper.Fade(isMine ? 1 : .82f), Shadow = isMine ? 18 : 0,
        });
        if (isMine)
            tile.Add(new Icon("check-mark-button", 64)
            {
                IgnoresLayout = true, Anchor = Place.TopRight, Pivot = Place.Center, Offset = new(-8, 8),
            });
        return tile.GrowIn(.25f, overshoot: 2);
    }

    private sealed class Cushion : Node
    {
        public Cushion()
        {
            Width = 200;
            Height = 84;
            Anchor = Place.Bottom;
        }

        protected override object? PaintKey => typeof(Cushion);
        protected override void Paint(Pen pen)
        {
            pen.Canvas.Save();
            pen.Canvas.Scale(.62f, .5f);
            new ClayPen(pen, Light.Noon).Shape(StormCloud.Outline.Moved(10, -10), Palette.Paper, 20);
            pen.Canvas.Restore();
        }
    }
}
