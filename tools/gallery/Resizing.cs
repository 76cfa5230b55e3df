namespace Zimoweave.Gallery;

/// <summary>
/// Opens a state while the window changes its size again and again, and tells what is different from the same state
/// when it was opened in that last size: what lies elsewhere, is missing or left over, and buttons that are deaf.
/// </summary>
internal sealed class Resizing(Page.Entry state, int seed = 0, string? pictures = null)
{
    private static readonly (int Width, int Height)[] sizes =
        [(450, 975), (1600, 900), (1100, 900), (960, 1280), (958, 1040)];
    private const float Settled = 2.5f;
    /// <summary>The changes lie in the last seconds of the way there, or right after.</summary>
    private const int Last = 240, After = 20;

    public IEnumerable<string> Faults() => Enumerable.Range(0, sizes.Length).SelectMany(FaultsIn);

    private IEnumerable<string> FaultsIn(int size)
    {
        var (expected, frames) = See(size, []);
        var random = new Random(seed);
        int[] moments = [.. sizes.Select(_ => random.Next(Math.Max(0, frames - Last), frames + After)).Order()];
        var (found, _) = See(size, moments);
        string[] faults = [.. found.Errors.Except(expected.Errors), .. expected.Against(found)];
        if (faults.Length > 0 && pictures != null)
        {
            See(size, [], "expected");
            See(size, moments, "resized");
        }
        return faults.Select(fault => $"{state.Name}, {sizes[size].Width} wide: {fault}");
    }

    /// <summary>At each of the moments the window gets the next size, and comes back to this one.</summary>
    private (Sight, int Frames) See(int size, int[] moments, string? picture = null)
    {
        int changes = 0;
        return Trial.Play(state, sizes[size], Settled, (app, frame) =>
        {
            bool isTouching = app.RealTime < app.Input.LastHeard + .05f;                // its next point is known already
            if (frame < moments.ElementAtOrDefault(changes) || changes == moments.Length || isTouching) return;
            var (width, height) = sizes[(size + ++changes) % sizes.Length];
            app.Resize(width, height);
        }, picture == null ? null : $"{pictures}/{state.Name}-{sizes[size].Width}-{picture}.png");
    }
}
