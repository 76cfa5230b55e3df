namespace Zimoweave;

/// <summary>The colours of the pet's room by day and by night. At night all colours have a touch of violet.</summary>
internal sealed record PetRoomColours(bool IsNight, Color[] Wall, Color[] Floor, Color[] Sky, Color[] Mat)
{
    public static readonly PetRoomColours Day = new(false,
        [new(0xFFB9E4F4), new(0xFFDDF3F3), new(0xFFFFF7E6)], [new(0xFFFCE6C4), new(0xFFF7CFA0), new(0xFFF0B985)],
        [new(0xFF6CC4F7), new(0xFFBFE9FC), new(0xFFFFF4D6)], [new(0xFFFFF8F6), new(0xFFFFDFE6), new(0xFFF9B4C6)]);
    public static readonly PetRoomColours AtNight = new(true,
        [new(0xFF3A3683), new(0xFF5A4FAE), new(0xFF8571CE)], [new(0xFF8F78CF), new(0xFF6C58B2), new(0xFF4B3F92)],
        [new(0xFF1E2163), new(0xFF3B3A96), new(0xFF7B62C8)], [new(0xFFD3C6FF), new(0xFFB49EF0), new(0xFF7F68CC)]);

    /// <summary>Returns how a colour looks in this light.</summary>
    public Color Tint(Color colour)
    {
        if (!IsNight) return colour;
        return new((byte)(colour.Red * .76f), (byte)(colour.Green * .68f), (byte)(colour.Blue * .97f), colour.Alpha);
    }

    public Color Tint(uint colour) => Tint(new Color(colour));
}
