namespace Zimoweave;

/// <summary>
/// The ladder with the prizes of all tiers. It begins at the bottom, with the prizes for everybody on the left and
/// those of the pass on the right. In a wide window it leads from left to right instead, with the prizes of the pass in
/// the lower lane.
/// </summary>
public sealed class SeasonPassLadder : Scroll
{
    private const float Gap = 14;

    private readonly SeasonPassRewardsSegment[] free, premium;
    private readonly PrizeTrack track;
    private readonly Fill row, otherRow;
    private int nextTier = -1;
    private Vector2 placedSize;

    public SeasonPassLadder(SeasonPassController pass, Vector2 size)
    {
        bool lies = size.X < size.Y;
        Width = Length.Fill;
        Height = Length.Fill;
        IsHorizontal = lies;
        (row, otherRow) = (pass.Look.Row, pass.Look.OtherRow);
        (free, premium) = (Lane(false, otherRow), Lane(true, pass.Look.PassRow));
        track = new PrizeTrack([.. free.Select((prize, tier) => new PrizeStop($"{tier + 1}", prize, premium[tier]))],
            Gap + (lies ? size.X : size.Y), lies ? size.Y : size.X, isUpright: !lies, climbs: !lies);
        Add(new Node
        {
            Width = lies ? track.Width : Length.Fill, Height = lies ? Length.Fill : track.Height, Children = [track],
        });

        SeasonPassRewardsSegment[] Lane(bool isPremium, Fill ground) => [.. Enumerable.Range(0, pass.Tiers.Count)
            .Select(tier => new SeasonPassRewardsSegment(pass, tier, isPremium, size) { Fill = ground })];
    }

    public SeasonPassRewardsSegment PrizeAt(int tier, bool isPremium) => (isPremium ? premium : free)[tier];

    /// <summary>The number of reached tiers; 2.5 means halfway to the third.</summary>
    public float ReachedTiers
    {
        get => track.Reached;
        set
        {
            track.Reached = value;
            if (nextTier == (int)value) return;
            if (nextTier >= 0 && nextTier < free.Length) free[nextTier].Fill = otherRow;
            nextTier = (int)value;
            if (nextTier < free.Length) free[nextTier].Fill = row;
            foreach (var (tier, prize) in free.Index()) prize.IsAhead = premium[tier].IsAhead = tier > nextTier;
        }
    }

    /// <summary>Scrolls until the player's tier is in the middle.</summary>
    public Tween ScrollToPlayer()
    {
        float from = ScrollOffset, to = PlayerOffset;
        return Tween(from == to ? 0 : .45f, t => ScrollOffset = from + (to - from) * t, Ease.InOut);
    }

    public void JumpToPlayer() => ScrollOffset = PlayerOffset;

    private float PlayerOffset
    {
        get
        {
            var way = track.PositionOf(MathF.Min((int)ReachedTiers, free.Length - 1)) - ActualSize / 2;
            return Math.Clamp(IsHorizontal ? way.X : way.Y, 0, Max);
        }
    }

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == Phase.Drag) ToolTipBubble.Dismiss();
        return base.OnTouch(touch);
    }

    protected override void OnArranged()
    {
        base.OnArranged();
        if (placedSize == ActualSize) return;
        (placedSize, ScrollOffset) = (ActualSize, PlayerOffset);
    }
}
