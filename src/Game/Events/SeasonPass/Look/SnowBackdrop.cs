namespace Zimoweave;

/// <summary>The fair in the snow, behind the season's popup. On a tall screen the picture is moved up.</summary>
public sealed class SnowBackdrop : Node
{
    private const float MaxUnmovedHeight = 1700;
    private readonly Backdrop fair = new(CosmeticLoader.GetThemePreview("SnowFair"))
    {
        Height = Length.Share(1.18f), Anchor = Place.Top,
    };

    public SnowBackdrop()
    {
        Size = Length.Fill;
        Clips = true;
        Touchable = false;
        Add(fair);
    }

    protected override void OnArranged() =>
        fair.Translation = new(0, -.65f * MathF.Max(0, ActualSize.Y - MaxUnmovedHeight));
}
