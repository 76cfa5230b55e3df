namespace Zimoweave;

/// <summary>What stands on a bar: dark letters with a light rim are read on its full part and on the rest.</summary>
public sealed class BarLabel : Label
{
    public BarLabel(string text = "", float size = 48) : base(text) =>
        (FontSize, Weight, Outline, OutlineWidth) = (size, 800, Palette.Paper, size / 7);
}
