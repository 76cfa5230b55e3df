namespace Zimoweave;

/// <summary>The colours of materials that look the same on every island.</summary>
public static class Materials
{
    public static readonly Color
        White = new(0xFFFFFAF2), Wood = new(0xFFB5784C), Plank = new(0xFFD8A06C), Bark = new(0xFFA96F48),
        Glass = new(0xFF8FDCF7), Lamp = new(0xFFFFD564), Water = new(0xFF6FD6E6);

    /// <summary>The colours of a finished level and of the next one.</summary>
    public static readonly Color Cell = new(0xFF5C9DFA), Next = new(0xFFFFB738);
}
