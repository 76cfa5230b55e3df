namespace Zimoweave;

/// <summary>
/// The colours of a calendar, and the gifts behind its windows. There is one of these for each theme.
/// </summary>
public sealed record AdventLook(string Theme)
{
    public required Light Light { get; init; }
    /// <summary>The colours of the sky, from the top down to the horizon.</summary>
    public required Color[] Sky { get; init; }
    public required Color Snow { get; init; }
    public required Color Wall { get; init; }
    public required Color Beam { get; init; }
    /// <summary>The colours of cloth, shutters and lamps.</summary>
    public required Color[] Accents { get; init; }
    /// <summary>The icon of the gift on each day. After the last one they begin again.</summary>
    public required string[] Gifts { get; init; }

    private static readonly AdventLook christmas = new("Christmas")
    {
        Light = new(new(0xFFFFE3C4), new(0xFF3A2F8C)),
        Sky = [new(0xFF20245E), new(0xFF4547A0), new(0xFF8B74CC), new(0xFFF0B3C6)],
        Snow = new(0xFFF1F4FF), Wall = new(0xFF9C4F7C), Beam = new(0xFF54305F),
        Accents = [new(0xFFE8505B), new(0xFF2FA58C), new(0xFF4C86E8), new(0xFFF0A63C)],
        Gifts = [.. ("cookie candle teddy-bear snowflake bell tangerine mouse-face socks hot-beverage nesting-dolls "
            + "drum kite penguin candy locomotive cupcake sled owl snowman trumpet carousel-horse wrapped-gift deer "
            + "christmas-tree scarf pretzel ice-skate chestnut gloves skis fireworks top-hat yo-yo polar-bear star "
            + "pie").Split(' ')],
    };

    /// <summary>Returns the look of a theme. Unknown themes look like Christmas.</summary>
    public static AdventLook Of(string? theme) => All.FirstOrDefault(look => look.Theme == theme) ?? christmas;
    public static IReadOnlyList<AdventLook> All => [christmas];
}
