namespace Zimoweave;

/// <summary>A time of day: its light, and the colours of sky and water, each from top to bottom.</summary>
/// <param name="Shallow">The colour of the water round the islands.</param>
public sealed record TimeOfDay(Light Light, Color[] Sky, Color[] Water, Color Shallow, Color Cloud)
{
    /// <summary>How bright the sun makes its corner of the sky.</summary>
    public float Glow { get; init; } = .45f;
}

/// <summary>
/// The seven times of day that the sixteen chapters share. Islands next to each other should not have the same one.
/// </summary>
public static class TimesOfDay
{
    public static readonly TimeOfDay
        Noon = Parse("FFF6C8 5A50B4 8FF0E0 FFFFFF", "4FB4F2 9FE0FB E9FAFD", "A6EBF0 4CCBE6 2FA4E4 2B86DB"),
        Morning = Parse("FFE3C2 6A5BB8 B4F5DC FFFAFA", "86C5F7 C9DDFB FFE0DF FFF3DE", "D6F3E8 7FDDD8 4DBFDA 4A93DE"),
        Honey = Parse("FFE7A8 7A4FA8 C2F5CE FFFBEF", "6FB6F0 CBE0E8 FFE9B8 FFF4D8", "D3F0DC 74D3D2 3FAAD8 3A7FD0"),
        Candy = Parse("FFF0DC 8A5BC8 C9FBEA FFF6FB", "8FC4FB DCC9F8 FFD3E6 FFEFF2", "D2F6EC 8FE3E0 6FBDF0 7C93EE"),
        Mist = Parse("FFF9D6 3F5F8C B6F2D2 FFFFFF", "8CCFE0 C6EDE0 F0FAE6", "CDEFE2 7AD2C6 48AEC0 3A84B6"),
        Dusk = Parse("FFD9B0 4A3C98 E9C4F0 FFE3E6", "6C78E0 C79BE8 FFB9B8 FFDDB4", "FBD0C4 B79FE0 7C88E0 565FC4"),
        Night = Parse("E6DCFF 1F1F66 9FA8FF B9B4EE", "262B74 4A4AAE 9A82DC",
            "8C86E0 585EC8 3C45A4 2A3082") with { Glow = .1f };

    /// <summary>Returns the time of day with this name; noon if the name is unknown.</summary>
    public static TimeOfDay ByName(string name) => name switch
    {
        nameof(Morning) => Morning, nameof(Honey) => Honey, nameof(Candy) => Candy, nameof(Mist) => Mist,
        nameof(Dusk) => Dusk, nameof(Night) => Night, _ => Noon,
    };

    /// <param name="colours">Sun, shade, shallow water and clouds.</param>
    private static TimeOfDay Parse(string colours, string sky, string water)
    {
        var c = ParseColours(colours);
        return new(new Light(c[0], c[1]), ParseColours(sky), ParseColours(water), c[2], c[3]);
    }

    public static Color[] ParseColours(string text) => [.. text.Split(' ').Select(c => Color.Parse("#" + c))];
}
