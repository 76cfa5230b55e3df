namespace LevelMaker;

/// <summary>
/// Turns a coloured icon into a black and white drawing: fills the dark parts, and draws lines one cell wide around the
/// figure and between its parts.
/// </summary>
static class Outline
{
    private const int Side = Areas.Side;

    public static Stencil? Draw(Icon icon, int n)
    {
        var dark = FindDark(icon);
        int line = (int)(Math.Max(icon.Box.Width, icon.Box.Height) / (float)n * 0.98f);
        var tones = icon.Tones;
        var toOutside = Distance(i => icon.Label[i] == 0, line + 1);
        var toLighter = new int[tones.Length][];
        for (int mine = 1; mine < tones.Length; mine++)
        {
            int me = mine;
            if (!dark[me]) toLighter[me] = Distance(i => IsLighterPart(icon.Label[i], me), line + 1);
        }
        var black = icon.Label.Select((k, i) => k != 0 && (dark[k] || toOutside[i] <= line || toLighter[k][i] <= line));
        return Stencil.From([.. black], fromColours: true);

        bool IsLighterPart(int other, int mine) => other != 0 && other != mine && !dark[other]
            && tones[other].L > tones[mine].L + 0.02f && tones[other].DistanceTo(tones[mine]) > 0.16f;
    }

    private static bool[] FindDark(Icon icon)
    {
        var area = new float[icon.Tones.Length];
        foreach (byte k in icon.Label) area[k]++;
        float drawn = area.Skip(1).Sum(), mean = 0;
        for (int k = 1; k < area.Length; k++) mean += icon.Tones[k].L * area[k] / drawn;
        var dark = icon.Tones.Select((tone, k) => k > 0 && (tone.L < Math.Min(mean - 0.12f, 0.62f) || tone.L < 0.4f))
            .ToArray();
        return dark.Skip(1).All(d => d) ? new bool[dark.Length] : dark;
    }

    /// <summary>
    /// Returns for each pixel the number of steps to the nearest pixel of a kind, or int.MaxValue if it is further than
    /// the limit.
    /// </summary>
    private static int[] Distance(Func<int, bool> isNear, int most)
    {
        var distance = new int[Side * Side];
        List<int> edge = [];
        for (int i = 0; i < distance.Length; i++)
            if (isNear(i)) edge.Add(i);
            else distance[i] = int.MaxValue;
        for (int step = 1; step <= most; step++)
        {
            List<int> next = [];
            // no diagonal steps in every third round, so that the area grows round and not square
            bool corners = step % 3 != 0;
            foreach (int i in edge)
                for (int v = -1; v <= 1; v++)
                    for (int u = -1; u <= 1; u++)
                    {
                        bool inside = (uint)(i % Side + u) < Side && (uint)(i / Side + v) < Side;
                        if (!inside || u != 0 && v != 0 && !corners) continue;
                        int j = i + v * Side + u;
                        if (distance[j] <= step) continue;
                        distance[j] = step;
                        next.Add(j);
                    }
            edge = next;
        }
        return distance;
    }
}
