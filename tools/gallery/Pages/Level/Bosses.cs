/*
 * Draws one picture per boss with all its moods side by side: for each BossMood value MakeBoss
 * lays a face over the body's icon. Body and face share the size 480, so a change to one needs the
 * same change in the other.
 */
namespace Zimoweave.Gallery;

/// <summary>The bosses in all their moods.</summary>
public sealed class Bosses : Page
{
    public Bosses()
    {
        foreach (var (bossType, body) in new[] { (BossType.SpiderBoss, "violet-spider"), (BossType.HedgeBoss, "hedge"),
            (BossType.IceBoss, "ice") })
            Show($"boss moods {body}", () => new Box
            {
                Size = Length.Fill, Fill = Palette.Sky, Layout = Layout.Grid(2, 40),
                Children = [.. Enum.GetValues<BossMood>().Select(mood => MakeBoss(bossType, body, mood))],
            }, .9f);
    }

    private static Icon MakeBoss(BossType bossType, string body, BossMood mood)
    {
        var face = new BossFace { BossKind = bossType, Size = 480, IsFuming = mood == BossMood.Fuming };
        face.Show(mood);
        return new Icon(body, 480) { Children = [face] };
    }
}
