using static Zimoweave.Outlines;

namespace Zimoweave;

// What Zimo wears in a season. The hat hangs on the head and the scarf round the neck, so both follow every pose.
public sealed partial class Zimo
{
    private readonly List<PuppetPart> wornParts = [];

    protected override void OnEnter()
    {
        Listen(SkinableResourceProvider.ForceLoadActiveSkin, () =>
        {
            Dress();
            foreach (var part in wornParts)
                part.Tween(.55f, t => part.Translation = V(0, -420 * (1 - t)), Ease.OutBack);
        });
        Dress();
    }

    private void Dress()
    {
        foreach (var part in wornParts) part.Remove();
        wornParts.Clear();
        if (SkinableResourceProvider.AssetFetch<string>("hat") is { } hat)
            wornParts.Add(head.Add(new PuppetPart(0, -134, Hats.Get(hat))));
        if (SkinableResourceProvider.AssetFetch<string>("scarf") is not { } colours) return;
        wornParts.Add(body.Add(new PuppetPart(0, -112, c => Hats.Scarf(c, TimesOfDay.ParseColours(colours)))
        {
            Order = 1,                                                      // over the belly, under the chin
        }));
    }
}
