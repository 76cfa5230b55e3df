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
            foreach (var part in wornParts)  // the new things fall from above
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
        wornParts.Add(body.Add(new PuppetPart(0, -112, c => DrawScarf(c, TimesOfDay.ParseColours(colours)))
        {
            Order = 1,  // over the belly, under the chin
        }));
    }

    private static void DrawScarf(ClayPen c, Color[] wool)
    {
        var end = RoundRect(22, 4, 34, 74, 9).Turned(-.12f);
        c.Shape(end, wool[0], 9);
        c.DrawInside(end, () => c.Flat(RoundRect(0, 48, 90, 12), wool[^1]));
        c.Shape(Blob("-66,-10 -40,10 0,18 40,10 66,-10 70,12 44,34 0,42 -44,34 -70,12"), wool[0], 12);
        for (int i = -2; i < 3; i++) c.Line(V(i * 25, 14 - i * i * 3), V(i * 27, 35 - i * i * 4), 10, wool[^1]);
        c.Shape(Oval(36, 20, 21, 20), wool[0], 8);
    }
}
