using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The picture of an offer: a scene with a table, onto which the rewards hop one after another. More than four stand in
/// two rows, one above the other.
/// </summary>
public sealed class GiftTable : Node
{
    public const float Back = 548, Front = 690;
    private const float Step = 462, Most = 4, Arrival = 3, Rest = 2.6f;
    private readonly List<Gift> gifts = [];
    private float time;

    /// <summary>The distance between two rewards. It is larger if Zimo stands between them.</summary>
    private float Apart => All<Zimo>().Any() ? 430 : 316;

    /// <param name="behind">The scene, followed by everything that stands behind the table.</param>
    public GiftTable(Color cloth, IReadOnlyList<Reward> what, params Node[] behind)
    {
        (Width, Height) = (Length.Fill, Length.Fill);
        Add(behind[0]);
        Add(PictureWindow.Middle(Length.Fill, behind[1..]));
        if (what.Count > Most)
        {
            int first = what.Count / 2;
            Add(new Tablecloth(cloth, Step - 50, Step));
            Lay(what.Take(first), 160, Step);
            Add(new Tablecloth(cloth, Back + 20, Front + 28));
            Lay(what.Skip(first), 168, Front + 28);
            return;
        }
        Add(new Tablecloth(cloth));
        Lay(what, what.Count switch { 1 => 290, 2 => 262, 3 => 232, _ => 188 }, Front);
    }

    private void Lay(IEnumerable<Reward> what, float size, float edge)
    {
        Reward[] all = [.. what];
        float step = all.Length switch { 2 => Apart, 3 => 268, 4 => 200, _ => 190 };
        var table = Add(PictureWindow.Middle(Length.Fill));
        foreach (var (i, one) in all.Index())
            gifts.Add(table.Add(new Gift(one, size)
            {
                Anchor = Place.TopLeft, Pivot = Place.Bottom,
                Offset = V(PictureWindow.StandardWidth / 2 + (i - (all.Length - 1) / 2f) * step, edge + Gift.Label - 4),
            }));
    }

    /// <summary>True if the table may stand lower on a high screen, with all that is on it.</summary>
    public bool CanStandLower { private get; init; }

    protected override void OnArranged()
    {
        float lower = CanStandLower ? MathF.Max(0, ActualSize.Y - OfferCard.Tall) * .6f : 0;
        foreach (var node in Children.Skip(1)) node.Offset = V(0, lower);
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        time += delta;
        if (time < Arrival || gifts.Count == 0) return;  // now and then one of the rewards hops
        float part = (time - Arrival) % Rest;
        gifts[(int)((time - Arrival) / Rest) % gifts.Count].Translation =
            V(0, part < .5f ? -20 * MathF.Abs(MathF.Sin(part * 4 * MathF.PI)) * (1 - part) : 0);
    }

    protected override void OnShow()
    {
        foreach (var (i, gift) in gifts.Index())
        {
            gift.Opacity = 0;
            gift.Tween(.42f, t => (gift.Translation, gift.Opacity) = (V(0, -150 * (1 - t)), MathF.Min(1, t * 2)),
                Ease.Back(1.1f), .25f + .11f * i);
            AudioManager.Instance.PlaySoundWithIndex(AudioType.Offer_GiftLands, i, delay: .5f + .11f * i);
        }
    }
}
