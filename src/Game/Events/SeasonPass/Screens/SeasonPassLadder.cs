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
    private readonly Fill currentTierColour, otherTierColour;
    /// <summary>The index of the tier that the player is working on; -1 until the progress is set.</summary>
    private int currentTier = -1;
    /// <summary>The size of the ladder when it last jumped to the player's tier.</summary>
    private Vector2 placedSize;

    public SeasonPassLadder(SeasonPassController pass, Vector2 prizeSize)
    {
        bool isHorizontal = prizeSize.X < prizeSize.Y;
        Size = Length.Fill;
        IsHorizontal = isHorizontal;
        currentTierColour = pass.Look.CurrentTierColour;
        otherTierColour = pass.Look.OtherTierColour;
        free = MakeLane(isPremium: false, otherTierColour);
        premium = MakeLane(isPremium: true, pass.Look.PassPrizeColour);
        PrizeStop[] stops = [.. free.Select((prize, tier) => new PrizeStop($"{tier + 1}", prize, premium[tier]))];
        var (prizeLength, laneWidth) = isHorizontal ? (prizeSize.X, prizeSize.Y) : (prizeSize.Y, prizeSize.X);
        track = new PrizeTrack(stops, Gap + prizeLength, laneWidth, isUpright: !isHorizontal,
            startsAtBottom: !isHorizontal);
        Add(new Node
        {
            Width = isHorizontal ? track.Width : Length.Fill,
            Height = isHorizontal ? Length.Fill : track.Height,
            Children = [track],
        });

        SeasonPassRewardsSegment[] MakeLane(bool isPremium, Fill colour) =>
        [
            .. Enumerable.Range(0, pass.Tiers.Count)
                .Select(tier => new SeasonPassRewardsSegment(pass, tier, isPremium, prizeSize) { Fill = colour }),
        ];
    }

    public SeasonPassRewardsSegment PrizeAt(int tier, bool isPremium) => (isPremium ? premium : free)[tier];

    /// <summary>The number of reached tiers; 2.5 means halfway to the third.</summary>
    public float ReachedTiers
    {
        get => track.Reached;
        set
        {
            track.Reached = value;
            if (currentTier == (int)value) return;
            if (currentTier >= 0 && currentTier < free.Length) free[currentTier].Fill = otherTierColour;
            currentTier = (int)value;
            if (currentTier < free.Length) free[currentTier].Fill = currentTierColour;
            for (int tier = 0; tier < free.Length; tier++)
            {
                premium[tier].IsAhead = tier > currentTier;
                free[tier].IsAhead = tier > currentTier;
            }
        }
    }

    /// <summary>Scrolls until the player's tier is in the middle.</summary>
    public Tween ScrollToPlayer()
    {
        float from = ScrollOffset, to = PlayerScrollOffset;
        return Tween(from == to ? 0 : .45f, t => ScrollOffset = from + (to - from) * t, Ease.InOut);
    }

    public void JumpToPlayer() => ScrollOffset = PlayerScrollOffset;

    private float PlayerScrollOffset
    {
        get
        {
            var tierPosition = track.PositionOf(MathF.Min((int)ReachedTiers, free.Length - 1));
            var offset = tierPosition - ActualSize / 2;
            return Math.Clamp(IsHorizontal ? offset.X : offset.Y, 0, Max);
        }
    }

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == TouchPhase.Drag) ToolTipBubble.Dismiss();
        return base.OnTouch(touch);
    }

    protected override void OnArranged()
    {
        base.OnArranged();
        if (placedSize == ActualSize) return;
        placedSize = ActualSize;
        JumpToPlayer();
    }
}
