namespace Zimoweave;

/// <summary>Darkens the screen, except for things that other actions of the step light up.</summary>
public sealed class DarkenScreenTutorialAction : InvokableTutorialActionBase
{
    protected override void Begin(Action? SetMoveToNextStep) => Layer?.Darken(Run);
}

/// <summary>
/// Darkens the screen, except for some blocks of cells. The light is larger than a block by spotlightPadding, measured
/// in cells: half of that on each side.
/// </summary>
public sealed class HighlightTilesTutorialAction : InvokableTutorialActionBase
{
    public List<TilesData> tilesToHighlight = [];
    public Vector2 spotlightPadding = new(.3f);
    public float spotlightCorners = .1f;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (Layer is not { } layer || tilesToHighlight.Count == 0) return;
        layer.Darken(Run);
        foreach (var block in tilesToHighlight) layer.Light(Run, () => GetLitArea(layer, block));
    }

    private (Rect, float) GetLitArea(TutorialLayer layer, TilesData block)
    {
        var area = layer.AreaOf(block.startTile, block.endTile);
        float cell = layer.AreaOf(block.startTile, block.startTile).Width;
        area.Inflate(spotlightPadding.X * cell / 2, spotlightPadding.Y * cell / 2);
        return (area, spotlightCorners * cell);
    }
}

/// <summary>
/// Lights up numbers of clue strips: in each line, from the first number that is named to the last. "2:0,1" names the
/// first two numbers of line 2.
/// </summary>
public sealed class IsolatePairHolderTextTutorialAction : InvokableTutorialActionBase
{
    public List<string> rows = [], columns = [];

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (Layer is not { } layer) return;
        foreach (var line in ClueAddress.Find(Board, rows, columns).GroupBy(clue => clue.Strip, clue => clue.Number))
            layer.Light(Run, () => line.Select(number => layer.AreaOf(line.Key, number)).Aggregate(Rect.Union));
    }
}

/// <summary>Lights up a thing on the board.</summary>
public sealed class IsolateSpriteRendererTutorialAction : InvokableTutorialActionBase
{
    public string iD = "";

    protected override void Begin(Action? SetMoveToNextStep) => Layer?.Light(Run, TutorialObjectIdentifier.Find(iD));
}

/// <summary>Lights up a thing beside the board.</summary>
public sealed class IsolateUiElementTutorialAction : InvokableTutorialActionBase
{
    public UiType uiType;

    protected override void Begin(Action? SetMoveToNextStep) =>
        Layer?.Light(Run, TutorialObjectIdentifier.Find(uiType));
}
