namespace Zimoweave;

/// <summary>
/// The picture of an offer: a scene with a table, onto which the rewards hop one after another. More than four stand in
/// two rows, one above the other.
/// </summary>
public sealed class GiftTable : AmbientNode
{
    public const float BackEdge = 548, FrontEdge = 690;
    internal const int MaxInOneRow = 4;
    private const float UpperTableEdge = 462, MaxDistance = 190;
    private const float SecondsBeforeHops = 3, SecondsBetweenHops = 2.6f, HopSeconds = .5f;
    private readonly List<OfferGift> gifts = [];

    /// <summary>The distance between two rewards. It is larger if Zimo stands between them.</summary>
    private float GiftDistance => All<Zimo>().Any() ? 430 : 316;

    /// <param name="scene">The scene, followed by everything that stands behind the table.</param>
    public GiftTable(Color clothColour, IReadOnlyList<Reward> rewards, params Node[] scene)
    {
        Size = Length.Fill;
        Add(scene[0]);
        Add(PictureWindow.MakeMiddle(Length.Fill, scene[1..]));
        if (rewards.Count > MaxInOneRow)
        {
            int upperCount = rewards.Count / 2;
            Add(new Tablecloth(clothColour, UpperTableEdge - 50, UpperTableEdge));
            PlaceGifts(rewards.Take(upperCount), 160, UpperTableEdge);
            Add(new Tablecloth(clothColour, BackEdge + 20, FrontEdge + 28));
            PlaceGifts(rewards.Skip(upperCount), 168, FrontEdge + 28);
            return;
        }
        Add(new Tablecloth(clothColour));
        float size = rewards.Count switch { 1 => 290, 2 => 262, 3 => 232, _ => 188 };
        PlaceGifts(rewards, size, FrontEdge);
    }

    private void PlaceGifts(IEnumerable<Reward> rewards, float size, float tableEdge)
    {
        Reward[] row = [.. rewards];
        float distance = row.Length switch
        {
            2 => GiftDistance, 3 => 268, 4 => 200,
            _ => MathF.Min(MaxDistance, PictureWindow.StandardWidth / row.Length),
        };
        var table = Add(PictureWindow.MakeMiddle(Length.Fill));
        foreach (var (i, reward) in row.Index())
        {
            float x = PictureWindow.StandardWidth / 2 + (i - (row.Length - 1) / 2f) * distance;
            gifts.Add(table.Add(new OfferGift(reward, size)
            {
                Anchor = Place.TopLeft, Pivot = Place.Bottom, Offset = V(x, tableEdge + OfferGift.LabelHeight - 4),
                Origin = Place.Bottom, Scale = MathF.Min(1, distance / MaxDistance), PaintsAtScale = true,
            }));
        }
    }

    /// <summary>The seconds between the arrival of the popup and the first reward on the table.</summary>
    public float Delay { private get; init; }

    /// <summary>True if the table may stand lower on a tall screen, with all that is on it.</summary>
    public bool CanStandLower { private get; init; }

    protected override void OnArranged()
    {
        float drop = CanStandLower ? MathF.Max(0, ActualSize.Y - OfferCard.PictureHeight) * .6f : 0;
        foreach (var node in Children.Skip(1)) node.Offset = V(0, drop);
    }

    protected override void Animate()
    {
        if (Time < SecondsBeforeHops || gifts.Count == 0) return;
        // One reward after the other hops.
        float hopTime = Time - SecondsBeforeHops;
        var gift = gifts[(int)(hopTime / SecondsBetweenHops) % gifts.Count];
        float t = hopTime % SecondsBetweenHops;
        float height = t < HopSeconds ? 20 * MathF.Abs(MathF.Sin(t * 4 * MathF.PI)) * (1 - t) : 0;
        gift.Translation = V(0, -height);
    }

    protected override void OnShow() => Start(LandGifts());

    private Steps LandGifts()
    {
        foreach (var gift in gifts) gift.Opacity = 0;
        yield return PopupBase.ArrivalAround(this);
        yield return Wait.Seconds(Delay);
        foreach (var (i, gift) in gifts.Index())
        {
            gift.Tween(.42f, t =>
            {
                gift.Translation = V(0, -150 * (1 - t));
                gift.Opacity = MathF.Min(1, t * 2);
            }, Ease.Back(1.1f), .11f * i);
            Start(SoundLanding(i));
        }
    }

    /// <summary>Plays the sound of a reward that lands, unless the popup is closed or covered before.</summary>
    private static Steps SoundLanding(int index)
    {
        yield return Wait.Seconds(.25f + .11f * index);
        AudioManager.Instance.PlaySoundWithIndex(AudioType.Offer_GiftLands, index);
    }
}
