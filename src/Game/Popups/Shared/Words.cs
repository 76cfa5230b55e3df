namespace Zimoweave;

/// <summary>What a popup says, on as many lines as it takes.</summary>
public sealed class Words : Label
{
    public Words(string text) : base(text) => (FontSize, Lines, Width) = (54, 0, 760);
}
