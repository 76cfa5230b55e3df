namespace Zimoweave;

/// <summary>
/// Coloured light over the scene of a special level: red like an evening if the level is hard, violet if a single
/// mistake ends it.
/// </summary>
public sealed class LevelTypeUI : Node
{
    private static readonly Fill
        evening = new(new(0xF0F2748B), new(0xE0FFA07E), new(0xB0FFD0A0), new(0x30FFB070)),
        storm = new(new(0xE04A3FB8), new(0xB07A6BE0), new(0x60B9A8F5), new(0x405B3FC0));

    private readonly Fill light;

    private LevelTypeUI(Fill light)
    {
        this.light = light;
        Size = Length.Fill;
        Touchable = false;
    }

    /// <summary>Returns the light for a level, or null if the level is a normal one.</summary>
    public static LevelTypeUI? For(LevelModel? level) => level switch
    {
        { IsNoMistake: true } => new(storm),
        { IsHardLevel: true } => new(evening),
        _ => null,
    };

    protected override object? PaintKey => light;
    protected override void Paint(Pen pen) => pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y), 0, light);
}
