/*
 * Builds the screen of the debug menu and turns taps and keys into calls to DebugTool, which holds
 * the state: the search text, the log and the way back. The constructor lays out a header, the
 * scrolling rows and the console. DebugTool then passes rows to Show, which replaces the page, and
 * ShowConsoleTab fills the console from the tool's log. Key presses change only the tool's search
 * text through Search, so nothing typed is kept here.
 */
using TextAlignment = Topten.RichTextKit.TextAlignment;

namespace Zimoweave;

/// <summary>The open debug menu: a page of rows in two columns, and the log below.</summary>
internal sealed class DebugMenu : ScreenCover
{
    private const float SidePadding = 20, ConsoleHeight = 460;
    /// <summary>
    /// The position in this array is the number that ShowConsoleTab takes, so 2 shows errors.
    /// Reordering the entries changes what callers with a fixed number get.
    /// </summary>
    private static readonly (string Name, LogKind Kind)[] tabs =
    [
        ("Log", LogKind.Log), ("Warning", LogKind.Warning), ("Error", LogKind.Error), ("Exception", LogKind.Exception),
    ];

    private readonly DebugTool tool;
    private readonly Label title = new()
    {
        Width = Length.Fill, FontSize = 42, Weight = 800, Colour = Palette.Paper, IsPlainText = true,
        Align = TextAlignment.Left,
    };
    private readonly Node left = MakeColumn(8), right = MakeColumn(8), lines = MakeColumn(2);
    private readonly Scroll page, log;

    public DebugMenu(DebugTool tool) : base(darkens: false)
    {
        Add(new Box { Size = Length.Fill, Fill = new Color(0xF0203A66) });
        this.tool = tool;
        OverlayOrder = ScreenLayers.DebugTools;
        page = new Scroll
        {
            Size = Length.Fill,
            Children = [new Node { Width = Length.Fill, Layout = Layout.Row(8), Children = [left, right] }],
        };
        log = new Scroll { Size = Length.Fill, Children = [lines] };
        Add(new Node
        {
            Size = Length.Fill, Padding = SidePadding, Layout = Layout.Column(12), Children =
            [
                new Node
                {
                    Width = Length.Fill, Layout = Layout.Row(8), Children =
                    [
                        title,
                        MakeToolButton("FPS", tool.ToggleShowFps),
                        MakeToolButton("Stats", tool.ToggleShowLevelStats),
                        MakeToolButton("+", tool.IncreaseLevelStatsOpacity),
                        MakeToolButton("-", tool.DecreaseLevelStatsOpacity),
                        MakeToolButton("Close", tool.CloseTestingTools),
                    ],
                },
                page,
                new Node
                {
                    Width = Length.Fill, Layout = Layout.Row(8), Children =
                    [
                        .. tabs.Select((tab, i) => MakeToolButton(tab.Name, () => ShowConsoleTab(i))),
                        MakeToolButton("Copy", tool.CopyLogToClipboard),
                        MakeToolButton("Analytics", tool.CopyAnalyticsLogToClipboard),
                        new Label("Type to find a row") { Width = Length.Fill, FontSize = 26, Colour = Palette.Mist },
                    ],
                },
                new Box
                {
                    Width = Length.Fill, Height = ConsoleHeight, Padding = 14, Radius = 18, Fill = new(0xF0101828),
                    Children = [log],
                },
            ],
        });
    }

    private static Node MakeColumn(float gap) =>
        new() { Width = Length.Fill, Layout = Layout.Column(gap), Anchor = Place.Top };

    private static ZimoButton MakeToolButton(string text, Action onTap) => new()
    {
        Name = text, Height = 72, Padding = (18, 0), Radius = 18, Fill = new Color(0xFF3A4A70),
        Children = [new Label(text) { FontSize = 28, Weight = 700, Colour = Palette.Paper, IsPlainText = true }],
        OnTap = onTap,
    };

    /// <summary>Shows a page. Its rows are arranged from left to right.</summary>
    public void Show(string name, IEnumerable<NamedAction> rows)
    {
        // The rows are turned into nodes once and kept in an array, because both columns go
        // through them. A lazy sequence would create each node twice and run its setup again.
        Node[] rowNodes = [.. rows.Select(row => row.CreateAndSetup())];
        title.Text = name;
        // Even positions go left and odd ones right: of five rows, 0, 2 and 4 are on the left, 1
        // and 3 on the right.
        left.ReplaceChildren(rowNodes.Where((_, i) => i % 2 == 0));
        right.ReplaceChildren(rowNodes.Where((_, i) => i % 2 == 1));
        page.ScrollOffset = 0;
    }

    // ---- keys
    protected override void OnEnter()
    {
        BlockInput("the testers' menu", except: IsPartOfCover);  // blocks the back key, too
        Listen(App.Current.Input.KeyPressed, EditSearchText);
        Listen(App.Current.Input.BackKey, () => tool.GoBack());
    }

    /// <summary>
    /// Lets input through to a cover itself and to whatever lies inside one. This holds for any
    /// ScreenCover, not just for this menu.
    /// </summary>
    private static bool IsPartOfCover(Node node) => node is ScreenCover || node.Up<ScreenCover>() != null;

    /// <summary>
    /// Handles backspace, space and the letters A to Z; other keys change nothing. A letter is
    /// appended by its enum name and is therefore upper case, which does no harm because
    /// DebugPages.FindRows ignores case. Backspace turns "AD" into "A", and the lower limit of 0
    /// keeps an empty text from giving a negative length.
    /// </summary>
    private void EditSearchText(Key key)
    {
        if (key == Key.Backspace) tool.Search(tool.SearchText[..Math.Max(0, tool.SearchText.Length - 1)]);
        else if (key == Key.Space) tool.Search(tool.SearchText + " ");
        else if (key is >= Key.A and <= Key.Z) tool.Search(tool.SearchText + key);
    }

    /// <summary>Shows the log as it is now. Later lines only appear when a tab is opened again.</summary>
    public void ShowConsoleTab(int tab)
    {
        // The tab must be a valid index of tabs, from 0 to 3.
        lines.ReplaceChildren(tool.GetConsoleListByType(tabs[tab].Kind).Select(MakeLine));
        Start(ForceScrollDown());
    }

    /// <summary>
    /// Waits for the layout before scrolling, since the lines were only just replaced and the end
    /// of the log depends on their new heights.
    /// </summary>
    private Steps ForceScrollDown()
    {
        yield return Wait.Layout;
        log.NormalizedPosition = 1;
    }

    private static Label MakeLine(ConsoleLog line) => new(line.Message.Replace('\t', ' ').TrimEnd())
    {
        Width = Length.Fill, FontSize = 24, MaxLines = 0, IsPlainText = true, Align = TextAlignment.Left,
        Colour = line.LogType switch
        {
            LogKind.Error or LogKind.Exception => new(0xFFE81000),
            LogKind.Warning => new(0xFFB5B200),
            _ => Palette.Paper,
        },
    };
}
