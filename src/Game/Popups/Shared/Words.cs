namespace Zimoweave;

/// <summary>The text of a popup, on as many lines as it needs.</summary>
public sealed class Words : Label
{
    public Words(string text) : base(text) => (FontSize, Lines, Width) = (54, 0, 760);
}
