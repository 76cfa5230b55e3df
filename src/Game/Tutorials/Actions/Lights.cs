namespace Zimoweave;

/// <summary>All is dark, but what other actions of the step lift out of it.</summary>
public sealed class DarkenScreenTutorialAction : InvokableTutorialActionBase
{
    protected override void Begin(Action? SetMoveToNextStep) => Layer?.Darken(Run);
}

/// <summary>All is dark but some blocks of cells.</summary>
public sealed class HighlightTilesTutorialAction : InvokableTutorialActionBase
{
    public List<TilesData> tilesToHighlight = [];

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (Layer is not { } on || tilesToHighlight.Count == 0) return;
        on.Darken(Run);
        foreach (var (start, end) in tilesToHighlight) on.Light(Run, () => on.AreaOf(start, end));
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
