namespace LevelMaker;

/// <summary>
/// Turns a coloured icon into a black and white drawing: fills the dark parts, and draws lines one cell wide around the
/// figure and between its parts.
/// </summary>
static class OutlineStencil
{
    private const int Side = LabelledPicture.Side;

    public static Stencil? Draw(Icon icon, int n)
    {
        var isDark = FindDarkColours(icon);
        int lineWidth = (int)(Math.Max(icon.Box.Width, icon.Box.Height) / (float)n * 0.98f);
        var tones = icon.Tones;
        var distanceToOutside = MeasureDistances(i => icon.Label[i] == 0, lineWidth + 1);
        var distanceToLighter = new int[tones.Length][];
        for (int colour = 1; colour < tones.Length; colour++)
        {
            int ownColour = colour;
            if (isDark[ownColour]) continue;
            distanceToLighter[ownColour] =
                MeasureDistances(i => IsLighterPart(icon.Label[i], ownColour), lineWidth + 1);
        }
        var black = icon.Label.Select((colour, i) => colour != 0
            && (isDark[colour] || distanceToOutside[i] <= lineWidth || distanceToLighter[colour][i] <= lineWidth));
        return Stencil.From([.. black], fromColours: true);

        bool IsLighterPart(int other, int colour) => other != 0 && other != colour && !isDark[other]
            && tones[other].L > tones[colour].L + 0.02f && tones[other].DistanceTo(tones[colour]) > 0.16f;
    }

    private static bool[] FindDarkColours(Icon icon)
    {
        var pixelCounts = new float[icon.Tones.Length];
        foreach (byte colour in icon.Label) pixelCounts[colour]++;
        float drawnPixels = pixelCounts.Skip(1).Sum(), meanLightness = 0;
        for (int colour = 1; colour < pixelCounts.Length; colour++)
            meanLightness += icon.Tones[colour].L * pixelCounts[colour] / drawnPixels;
        float maxDarkLightness = Math.Max(Math.Min(meanLightness - 0.12f, 0.62f), 0.4f);
        var isDark = icon.Tones.Select((tone, colour) => colour > 0 && tone.L < maxDarkLightness).ToArray();
        return isDark.Skip(1).All(d => d) ? new bool[isDark.Length] : isDark;
    }

    /// <summary>
    /// Returns for each pixel the number of steps to the nearest pixel of a kind, or int.MaxValue if it is further than
    /// the limit.
    /// </summary>
    private static int[] MeasureDistances(Func<int, bool> isTarget, int maxDistance)
    {
        var distance = new int[Side * Side];
        List<int> edge = [];
        for (int i = 0; i < distance.Length; i++)
            if (isTarget(i)) edge.Add(i);
            else distance[i] = int.MaxValue;
        for (int step = 1; step <= maxDistance; step++)
        {
            List<int> next = [];
            // no diagonal steps in every third round, so that the area grows round and not square
            bool allowsDiagonals = step % 3 != 0;
            foreach (int i in edge)
                for (int dy = -1; dy <= 1; dy++)
                    for (int dx = -1; dx <= 1; dx++)
                    {
                        bool isInside = (uint)(i % Side + dx) < Side && (uint)(i / Side + dy) < Side;
                        if (!isInside || dx != 0 && dy != 0 && !allowsDiagonals) continue;
                        int j = i + dy * Side + dx;
                        if (distance[j] <= step) continue;
                        distance[j] = step;
                        next.Add(j);
                    }
            edge = next;
        }
        return distance;
    }
}
