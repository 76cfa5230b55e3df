namespace Zimoweave.Gallery;

/// <summary>What the player sees of a running game, and where.</summary>
internal sealed class Sight
{
    /// <param name="Inner">Where a list or a camera looks.</param>
    /// <param name="Parent">Its place and its size are in the units of that one.</param>
    private sealed record Thing(string Parent, Vector2 At, Vector2 Size, Vector2 Inner, string Text, bool IsDeaf,
        bool IsInWindow)
    {
        public bool Stands { get; init; } = true;
        /// <summary>A few pixels may decide whether a text shrinks a little.</summary>
        private float Shrinks => Text == "" ? 0 : .15f * Size.X;

        public bool IsLike(Thing other, float near) =>
            Vector2.Distance(At, other.At) < near && Vector2.Distance(Size, other.Size) < near + Shrinks
            && Vector2.Distance(Inner, other.Inner) < near && Text == other.Text && IsDeaf == other.IsDeaf;

        public override string ToString() => $"at {At.X:0} {At.Y:0}, {Size.X:0} × {Size.Y:0}"
            + (Inner == default ? "" : $", shows {Inner.X:0} {Inner.Y:0}") + (IsDeaf ? ", deaf" : "") + $" {Text}";
    }

    /// <summary>So many units aside is no fault.</summary>
    private const float Near = 10;
    /// <summary>
    /// What moves by itself rests wherever it is when something lies above it, and a film ends on the stage on which it
    /// began.
    /// </summary>
    private static readonly string[] leftOut =
        ["Joint", "Part", "Swimmer", "Drip", "Fish", "SpinWheelSkin", "stage", "Half"];

    private readonly App app;
    private readonly Dictionary<string, Thing> things = [];

    /// <summary>What has gone wrong until then.</summary>
    public readonly string[] Errors = [.. Log.Heard.Where(line => !line.StartsWith("info")).Distinct()];

    public Sight(App app)
    {
        this.app = app;
        LookInto(app.Root, "", 1);
    }

    private void LookInto(Node parent, string path, float opacity)
    {
        var count = new Dictionary<string, int>();
        foreach (var node in parent.Children)
        {
            string name = node.ToString();
            int number = count[name] = count.GetValueOrDefault(name) + 1;
            bool isInWindow = node.Bounds.IsEmpty || node.Bounds.IntersectsWith(app.Root.Bounds);
            if (!node.Shown || node.Opacity * opacity < .03f || node.Clips && !isInWindow) continue;
            if (leftOut.Contains(name) || node is Dragged { IsHeld: true }) continue;
            string own = $"{path}/{name}{(number > 1 ? number : "")}";
            things[own] = Describe(node, path, isInWindow);
            LookInto(node, own, node.Opacity * opacity);
        }
    }

    private Thing Describe(Node node, string parent, bool isInWindow)
    {
        var area = node.Parent!.LocalArea(node.Bounds);
        bool isDeaf = node is Button && isInWindow && !app.Input.Reaches(node, node.Center);
        return new(parent, new(area.Left, area.Top), new(area.Width, area.Height), node switch
        {
            Scroll scroll => new Vector2(scroll.At, 0),
            Camera camera => camera.Look + new Vector2(0, camera.Zoom * 1000),
            _ => default,
        }, node is Label label ? WithoutNumbers(label.Text) : "", isDeaf, isInWindow);
    }

    /// <summary>Times run on.</summary>
    private static string WithoutNumbers(string text) => string.Concat(text.Select(c => char.IsDigit(c) ? '0' : c));

    /// <summary>A later look tells what has moved, come or gone since: that isn't compared.</summary>
    public void KeepWhatStands(Sight later)
    {
        foreach (var (path, thing) in things)
            if (later.things.GetValueOrDefault(path)?.IsLike(thing, .5f) != true)
                things[path] = thing with { Stands = false };
        foreach (var (path, thing) in later.things) things.TryAdd(path, thing with { Stands = false });
    }

    /// <summary>What is otherwise there. Of what lies in something that is told only that is told.</summary>
    public IEnumerable<string> Against(Sight found)
    {
        var told = new HashSet<string>();
        foreach (string path in things.Keys.Union(found.things.Keys))
        {
            var (here, there) = (things.GetValueOrDefault(path), found.things.GetValueOrDefault(path));
            if (told.Contains((here ?? there)!.Parent)) told.Add(path);
            else if (here is { IsInWindow: true } || there is { IsInWindow: true })
            {
                if (here is { Stands: false } || there is { Stands: false }) continue;
                if (here != null && there != null && here.IsLike(there, Near)) continue;
                told.Add(path);
                yield return here == null ? $"left over: {path} {there}"
                    : there == null ? $"missing: {path} {here}" : $"{path}: {there}; should be {here}";
            }
        }
    }
}
