namespace Zimoweave.Gallery;

/// <summary>What the player sees of a running game: all visible nodes, with their places, sizes and texts.</summary>
internal sealed class VisibleScreen
{
    /// <param name="Inner">The scroll position of a list, or where a camera looks.</param>
    /// <param name="Parent">The path of the node in whose units the place and the size are.</param>
    private sealed record VisibleNode(string Parent, Vector2 At, Vector2 Size, Vector2 Inner, string Text, bool IsDeaf,
        bool IsInWindow)
    {
        public bool IsStill { get; init; } = true;
        /// <summary>How much the width of a text may differ: a few pixels can make it shrink to fit.</summary>
        private float TextTolerance => Text == "" ? 0 : .15f * Size.X;

        public bool IsLike(VisibleNode other, float maxDistance) =>
            Vector2.Distance(At, other.At) < maxDistance
                && Vector2.Distance(Size, other.Size) < maxDistance + TextTolerance
            && Vector2.Distance(Inner, other.Inner) < maxDistance && Text == other.Text && IsDeaf == other.IsDeaf;

        public override string ToString() => $"at {At.X:0} {At.Y:0}, {Size.X:0} × {Size.Y:0}"
            + (Inner == default ? "" : $", shows {Inner.X:0} {Inner.Y:0}") + (IsDeaf ? ", deaf" : "") + $" {Text}";
    }

    /// <summary>How many units a node may be out of place without being reported.</summary>
    private const float MaxDistance = 10;
    /// <summary>
    /// Names of nodes that are not compared. Things that move by themselves stop anywhere when something covers them,
    /// and a film keeps the stage on which it began.
    /// </summary>
    private static readonly string[] ignoredNodes =
        ["Joint", "PicturePart", "SwimmingAnimal", "Drip", "Fish", "SpinWheelSkin", "stage", "Half"];

    private readonly App app;
    private readonly Dictionary<string, VisibleNode> visibleNodes = [];

    /// <summary>The warnings and errors that were logged until then.</summary>
    public readonly string[] Errors = [.. Log.RecentLines.Where(line => !line.StartsWith("info")).Distinct()];

    public VisibleScreen(App app)
    {
        this.app = app;
        AddChildren(app.Root, "", 1);
    }

    private void AddChildren(Node parent, string path, float opacity)
    {
        var count = new Dictionary<string, int>();
        foreach (var node in parent.Children)
        {
            string name = node.ToString();
            int number = count[name] = count.GetValueOrDefault(name) + 1;
            bool isInWindow = node.Bounds.IsEmpty || node.Bounds.IntersectsWith(app.Root.Bounds);
            if (!node.IsVisible || node.Opacity * opacity < .03f || node.Clips && !isInWindow) continue;
            if (ignoredNodes.Contains(name) || node is Draggable { IsHeld: true }) continue;
            string nodePath = $"{path}/{name}{(number > 1 ? number : "")}";
            visibleNodes[nodePath] = Describe(node, path, isInWindow);
            AddChildren(node, nodePath, node.Opacity * opacity);
        }
    }

    private VisibleNode Describe(Node node, string parent, bool isInWindow)
    {
        var area = node.Parent!.LocalArea(node.Bounds);
        bool isUnreachable = node is Button && isInWindow && !app.Input.Reaches(node, node.Center);
        return new(parent, new(area.Left, area.Top), new(area.Width, area.Height), node switch
        {
            Scroll scroll => new Vector2(scroll.ScrollOffset, 0),
            Camera camera => camera.Target + new Vector2(0, camera.Zoom * 1000),
            _ => default,
        }, node is Label label ? WithoutNumbers(label.Text) : "", isUnreachable, isInWindow);
    }

    /// <summary>Replaces all digits by 0, because countdowns go on between two looks.</summary>
    private static string WithoutNumbers(string text) => string.Concat(text.Select(c => char.IsDigit(c) ? '0' : c));

    /// <summary>
    /// Compares this look with a later one, and marks everything that has moved, come or gone between them. Marked
    /// things are not compared with other games.
    /// </summary>
    public void KeepOnlyStill(VisibleScreen later)
    {
        foreach (var (path, node) in visibleNodes)
            if (later.visibleNodes.GetValueOrDefault(path)?.IsLike(node, .5f) != true)
                visibleNodes[path] = node with { IsStill = false };
        foreach (var (path, node) in later.visibleNodes) visibleNodes.TryAdd(path, node with { IsStill = false });
    }

    /// <summary>Returns the differences from another game, without the insides of nodes that differ.</summary>
    public IEnumerable<string> CompareWith(VisibleScreen actual)
    {
        var reported = new HashSet<string>();
        foreach (string path in visibleNodes.Keys.Union(actual.visibleNodes.Keys))
        {
            var (expectedNode, actualNode) =
                (visibleNodes.GetValueOrDefault(path), actual.visibleNodes.GetValueOrDefault(path));
            if (reported.Contains((expectedNode ?? actualNode)!.Parent)) reported.Add(path);
            else if (expectedNode is { IsInWindow: true } || actualNode is { IsInWindow: true })
            {
                if (expectedNode is { IsStill: false } || actualNode is { IsStill: false }) continue;
                string? difference = DescribeDifference(path, expectedNode, actualNode);
                if (difference == null) continue;
                reported.Add(path);
                yield return difference;
            }
        }
    }

    private static string? DescribeDifference(string path, VisibleNode? expected, VisibleNode? actual)
    {
        if (expected == null) return $"left over: {path} {actual}";
        if (actual == null) return $"missing: {path} {expected}";
        return expected.IsLike(actual, MaxDistance) ? null : $"{path}: {actual}; should be {expected}";
    }
}
