namespace Zimoweave.Gallery;

/// <summary>
/// Opens a state while the window changes its size again and again, and tells what is different from the same state
/// when it was opened in that last size: nodes that lie elsewhere, are missing or left over, and buttons that are deaf.
/// </summary>
internal sealed class Resizing(string assets, string folder, Page.Entry entry)
{
    private static readonly (int Width, int Height)[] sizes = [(450, 975), (1600, 900), (960, 1280)];
    private const float Settled = 2.5f, Near = 10;
    /// <summary>What moves between these moments, in seconds, is left out.</summary>
    private static readonly float[] looks = [.13f, .4f, .9f];

    public static void Report(string assets, string folder, IEnumerable<Page.Entry> entries, int seed) => Parallel.ForEach(
        entries, new ParallelOptions { MaxDegreeOfParallelism = 4 }, entry =>
    {
        for (int last = 0; last < sizes.Length; last++)
        {
            string[] faults = [.. new Resizing(assets, folder, entry).Faults(last, seed).Take(12)];
            if (faults.Length > 0) lock (sizes) Console.WriteLine($"{entry.Name}, {sizes[last]}:\n  {string.Join("\n  ", faults)}");
        }
    });

    private IEnumerable<string> Faults(int last, int seed)
    {
        var (expected, frames) = See(last, []);
        var random = new Random(seed);
        int from = Math.Max(0, frames - 240);
        int[] moments = [.. Enumerable.Range(0, sizes.Length).Select(_ => random.Next(from, frames + 20)).Order()];
        var (found, _) = See(last, moments);
        string[] faults = [.. found.Errors.Except(expected.Errors), .. expected.Against(found)];
        if (faults.Length > 0)
        {
            See(last, [], "expected");
            See(last, moments, "resized");
        }
        return faults;
    }

    /// <summary>Plays the state; at each of the moments the window gets the next size, and comes back to this one.</summary>
    private (Sight, int Frames) See(int size, int[] moments, string? picture = null)
    {
        Log.Heard.Clear();
        using var host = new HeadlessHost(Page.NewGame(assets), sizes[size].Width, sizes[size].Height, threads: 1);
        int frame = 0, changes = 0;
        host.App.Listen(host.App.FrameEnd, _ =>
        {
            frame++;
            bool isTouching = host.App.RealTime < host.App.Input.LastHeard + .05f;      // its next point is known already
            if (changes < moments.Length && frame >= moments[changes] && !isTouching)
            {
                var (width, height) = sizes[(size + ++changes) % sizes.Length];
                host.App.Resize(width, height);
            }
        });
        try { entry.Steps(host); }
        catch (Exception e) { Log.Error(e, entry.Name); }
        int frames = frame;
        host.Run(Settled);
        var sight = new Sight(host.App);
        foreach (float wait in looks)
        {
            host.Run(wait);
            sight.KeepWhatStands(new Sight(host.App));
        }
        if (picture != null) host.Png($"{folder}/resized/{entry.Name}-{sizes[size].Width}-{picture}.png");
        host.App.Quit();
        return (sight, frames);
    }

    /// <summary>What the player sees, and where.</summary>
    private sealed class Sight
    {
        private sealed record Thing(string Parent, Vector2 At, Vector2 Size, Vector2 Inner, string Text,
            bool IsDeaf, bool IsSeen)
        {
            public bool Stands = true;
            /// <summary>A few pixels may decide whether a text shrinks a little.</summary>
            private float Shrinks => Text == "" ? 0 : .15f * Size.X;

            public bool Equals(Thing other, float near) =>
                Vector2.Distance(At, other.At) < near && Vector2.Distance(Size, other.Size) < near + Shrinks
                && Vector2.Distance(Inner, other.Inner) < near && Text == other.Text && IsDeaf == other.IsDeaf;

            public override string ToString() =>
                $"at {At.X:0} {At.Y:0}, {Size.X:0} × {Size.Y:0}{(Inner == default ? "" : $", shows {Inner.X:0} {Inner.Y:0}")}"
                + $"{(IsDeaf ? ", deaf" : "")} {Text}";
        }

        /// <summary>
        /// What moves by itself rests wherever it is when something lies above it, and a film ends on the stage on
        /// which it began.
        /// </summary>
        private static readonly string[] other = ["Joint", "Part", "Swimmer", "Drip", "Fish", "SpinWheelSkin", "stage", "Half"];
        private readonly Dictionary<string, Thing> things = [];
        public readonly string[] Errors = [.. Log.Heard.Where(line => !line.StartsWith("info")).Distinct()];

        public Sight(App app) => Look(app.Root, "", app, app.Root.Bounds, 1);

        private void Look(Node parent, string path, App app, SKRect window, float opacity)
        {
            var count = new Dictionary<string, int>();
            foreach (var node in parent.Children)
            {
                string name = node.ToString();
                int number = count[name] = count.GetValueOrDefault(name) + 1;
                var bounds = node.Bounds;
                if (!node.Shown || node.Opacity * opacity < .03f) continue;
                if (other.Contains(name) || node is Dragged { IsHeld: true }) continue;
                if (node.Clips && !bounds.IntersectsWith(window)) continue;
                string own = $"{path}/{name}{(number > 1 ? number : "")}";
                var inner = node switch
                {
                    Scroll scroll => new Vector2(scroll.At, 0),
                    Camera camera => camera.Look + new Vector2(0, camera.Zoom * 1000),
                    _ => default,
                };
                Vector2 at = parent.ToLocal(new(bounds.Left, bounds.Top)), to = parent.ToLocal(new(bounds.Right, bounds.Bottom));
                bool isDeaf = node is Button && bounds.IntersectsWith(window) && !app.Input.Reaches(node, node.Center);
                things[own] = new(path, at, to - at, inner, node is Label label ? Words(label.Text) : "", isDeaf,
                    bounds.IsEmpty || bounds.IntersectsWith(window));
                Look(node, own, app, window, node.Opacity * opacity);
            }
        }

        private static string Words(string text) => string.Concat(text.Select(c => char.IsDigit(c) ? '0' : c));

        public void KeepWhatStands(Sight later)
        {
            foreach (var (path, thing) in things)
                thing.Stands &= later.things.TryGetValue(path, out var then) && then.Equals(thing, .5f);
            foreach (var (path, thing) in later.things) things.TryAdd(path, thing with { Stands = false });
        }

        public IEnumerable<string> Against(Sight found)
        {
            var told = new HashSet<string>();
            foreach (string path in things.Keys.Union(found.things.Keys))
            {
                var (here, there) = (things.GetValueOrDefault(path), found.things.GetValueOrDefault(path));
                string parent = (here ?? there)!.Parent;
                if (told.Contains(parent))
                {
                    told.Add(path);
                    continue;
                }
                if (here is not { IsSeen: true } && there is not { IsSeen: true }) continue;
                if (here is { Stands: false } || there is { Stands: false }) continue;
                if (here != null && there != null && here.Equals(there, Near)) continue;
                told.Add(path);
                yield return here == null ? $"left over: {path} {there}"
                    : there == null ? $"missing: {path} {here}" : $"{path}: {there}; should be {here}";
            }
        }
    }
}
