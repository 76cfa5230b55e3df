/*
 * Counts frames and elapsed time in Update, and rewrites the texts about twice a second from the
 * switches and opacity held by DebugTool. Refresh takes the statistics from Game.levelStats as
 * indented JSON and splits them over two labels. The node fills the screen but takes no touches.
 */
using TextAlignment = Topten.RichTextKit.TextAlignment;

namespace Zimoweave;

/// <summary>Shows the frames per second and the statistics of the level, also while the menu is closed.</summary>
internal sealed class DebugOverlay : Node
{
    /// <summary>How often the numbers are refreshed, per second.</summary>
    private const float updateRate = 2;

    private readonly DebugTool tool;
    private readonly Label fps = new()
    {
        FontSize = 40, Weight = 800, IsPlainText = true, Colour = Palette.Coral, Anchor = Place.TopRight,
    };
    private readonly Label[] stats = [MakeColumn(), MakeColumn()];
    private readonly Box panel;
    private int frames;
    private float time;

    public DebugOverlay(DebugTool tool)
    {
        this.tool = tool;
        // One below the order of DebugMenu, which uses the same layer.
        OverlayOrder = ScreenLayers.DebugTools - 1;
        Size = Length.Fill;
        Touchable = false;
        panel = new Box
        {
            Anchor = Place.Top, Width = Length.Fill, Padding = 20, Radius = 18, Layout = Layout.Row(20),
            Children = stats,
        };
        Children = [panel, fps];
    }

    private static Label MakeColumn() => new()
    {
        FontSize = 24, MaxLines = 0, IsPlainText = true, Colour = Palette.Paper, Width = Length.Fill,
        Align = TextAlignment.Left, Anchor = Place.Top,
    };

    protected override void Update(float delta)
    {
        // Visibility follows the switches in every frame, while the texts wait for the interval.
        fps.Active = tool.showFps;
        panel.Active = tool.showLevelStats;
        frames++;
        time += delta;
        // With a rate of 2 the interval is 0.5 seconds.
        if (time < 1 / updateRate) return;
        if (tool.showFps) fps.Text = $"{(int)(frames / time)} fps";
        if (tool.showLevelStats) Refresh();
        frames = 0;
        // Keeps the excess: 0.52 seconds leave 0.02 for the next interval.
        time -= 1 / updateRate;
    }

    public void Refresh()
    {
        // The clamp keeps the product within a byte; an opacity of 0.5 gives 127.
        panel.Fill = Palette.Ink.WithAlpha((byte)(Math.Clamp(tool.statsOpacity, 0, 1) * 255));
        string[] lines = Game.levelStats.ToPrettyJson().Split('\n');
        // Rounds up, so five lines split into three and two.
        int half = (lines.Length + 1) / 2;
        stats[0].Text = string.Join('\n', lines[..half]);
        stats[1].Text = string.Join('\n', lines[half..]);
    }
}
