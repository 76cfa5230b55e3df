using TextAlignment = Topten.RichTextKit.TextAlignment;

namespace Zimoweave;

/// <summary>The open menu: a page of rows, and below it the log.</summary>
internal sealed class DebugMenu : ScreenCover
{
    private const float Side = 20, ConsoleHeight = 560;
    private static readonly (string Name, LogKind Kind)[] tabs =
        [("Log", LogKind.Log), ("Warning", LogKind.Warning), ("Error", LogKind.Error), ("Exception", LogKind.Exception)];

    private readonly DebugTool tool;
    private readonly Label title = new() { FontSize = 42, Weight = 800, Color = Palette.Paper, Anchor = Place.Left };
    private readonly Node left = Column(), right = Column(), lines = new() { Width = Length.Fill, Layout = Layout.Column(2) };
    private readonly Scroll page, log;

    public DebugMenu(DebugTool tool)
    {
        (this.tool, Lift) = (tool, Layers.Testers);
        Add(new Node
        {
            Width = Length.Fill, Height = Length.Fill, Padding = Side, Layout = Layout.Column(12), Children =
            [
                new Node { Width = Length.Fill, Height = 90, Children = [title, Tool("Close", tool.CloseTestingTools, Place.Right)] },
                page = new Scroll
                {
                    Width = Length.Fill, Height = Length.Fill,
                    Children = [new Node { Width = Length.Fill, Layout = Layout.Row(10), Children = [left, right] }],
                },
                new Node
                {
                    Width = Length.Fill, Layout = Layout.Row(8), Children =
                    [
                        .. tabs.Select((tab, i) => Tool(tab.Name, () => ShowConsoleTab(i))),
                        Tool("Copy", tool.CopyLogToClipboard), Tool("Analytics", tool.CopyAnalyticsLogToClipboard),
                        Tool("FPS", tool.ToggleShowFps),
                        Tool("Stats", tool.ToggleShowLevelStats),
                        Tool("+", tool.IncreaseLevelStatsOpacity), Tool("-", tool.DecreaseLevelStatsOpacity),
                    ],
                },
                new Box
                {
                    Width = Length.Fill, Height = ConsoleHeight, Radius = 18, Fill = new Color(0xF0101828), Padding = 14,
                    Children = [log = new Scroll { Width = Length.Fill, Height = Length.Fill, Children = [lines] }],
                },
            ],
        });
    }

    private static Node Column() => new() { Width = Length.Fill, Layout = Layout.Column(10) };

    private static ZimoButton Tool(string text, Action tap, Vector2? at = null) => new()
    {
        Name = text, Height = 76, Padding = (20, 0), Radius = 18, Fill = new Color(0xFF3A4A70), Anchor = at ?? Place.Center,
        Children = [new Label(text) { FontSize = 30, Weight = 700, Color = Palette.Paper, Plain = true }],
        OnTap = tap,
    };

    /// <summary>Half of the rows on each side, to be read downwards.</summary>
    public void Show(string name, IEnumerable<NamedAction> rows)
    {
        Node[] made = [.. rows.Select(row => row.CreateAndSetup())];
        int half = (made.Length + 1) / 2;
        title.Text = name;
        left.Refill(made[..half]);
        right.Refill(made[half..]);
        page.At = 0;
    }

    public void ShowConsoleTab(int tab)
    {
        lines.Refill([.. tool.GetConsoleListByType(tabs[tab].Kind).Select(Line)]);
        Start(ForceScrollDown());
    }

    private Steps ForceScrollDown()
    {
        yield return Wait.Layout;
        log.Position = 1;
    }

    private static Label Line(ConsoleLog line) => new(line.Message.Replace('\t', ' ').TrimEnd())
    {
        Width = Length.Fill, FontSize = 24, Lines = 0, Plain = true, Align = TextAlignment.Left, Color = line.LogType switch
        {
            LogKind.Error or LogKind.Exception => new(0xFFFF6B5E),
            LogKind.Warning => new(0xFFE5E14A),
            _ => Palette.Paper,
        },
    };
}
