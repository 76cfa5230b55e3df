namespace Zimoweave;

/// <summary>All is dark, but what other actions of the step lift out of it.</summary>
public sealed class DarkenScreenTutorialAction : InvokableTutorialActionBase
{
    protected override void Begin(Action? SetMoveToNextStep) => Layer?.Darken(Run);
}

/// <summary>All is dark but some blocks of cells. How much is seen around them is measured in cells, too.</summary>
public sealed class HighlightTilesTutorialAction : InvokableTutorialActionBase
{
    public List<TilesData> tilesToHighlight = [];
    public Vector2 spotlightPadding = new(.3f);
    public float spotlightCorners = .1f;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (Layer is not { } on || tilesToHighlight.Count == 0) return;
        on.Darken(Run);
        foreach (var block in tilesToHighlight) on.Light(Run, () => AreaOf(on, block));
    }

    private (Rect, float) AreaOf(LessonLayer on, TilesData block)
    {
        var area = on.AreaOf(block.startTile, block.endTile);
        float cell = on.AreaOf(block.startTile, block.startTile).Width;
        area.Inflate(spotlightPadding.X * cell / 2, spotlightPadding.Y * cell / 2);
        return (area, spotlightCorners * cell);
    }
}

/// <summary>Lifts numbers out of the dark: of each line those from the first that is named to the last.</summary>
public sealed class IsolatePairHolderTextTutorialAction : InvokableTutorialActionBase
{
    public List<string> rows = [], columns = [];

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (Layer is not { } on) return;
        foreach (var line in ClueAddress.Find(Board, rows, columns).GroupBy(one => one.Strip, one => one.Number))
            on.Light(Run, () => line.Select(number => on.AreaOf(line.Key, number)).Aggregate(Rect.Union));
    }
}

/// <summary>Lifts something of the board out of the dark.</summary>
public sealed class IsolateSpriteRendererTutorialAction : InvokableTutorialActionBase
{
    public string iD = "";

    protected override void Begin(Action? SetMoveToNextStep) => Layer?.Light(Run, TutorialObjectIdentifier.Find(iD));
}

/// <summary>Lifts something beside the board out of the dark.</summary>
public sealed class IsolateUiElementTutorialAction : InvokableTutorialActionBase
{
    public UiType uiType;

    protected override void Begin(Action? SetMoveToNextStep) =>
        Layer?.Light(Run, TutorialObjectIdentifier.Find(uiType));
}
