namespace Zimoweave.Gallery;

/// <summary>
/// Plays a state while the window changes its size again and again. Reports how the result differs from the same state
/// played in the last size only: nodes that are out of place, missing or left over, and buttons that don't react.
/// </summary>
internal sealed class ResizedStateCheck(Page.Entry state, int seed = 0, string? pictures = null)
{
    private static readonly (int Width, int Height)[] sizes =
        [(450, 975), (1600, 900), (1100, 900), (960, 1280), (958, 1040)];
    private const float SettleTime = 2.5f;
    /// <summary>The size changes in the last 240 frames of the state's steps, or in the 20 frames after them.</summary>
    private const int LastFrames = 240, FramesAfterwards = 20;

    public IEnumerable<string> FindFaults() => Enumerable.Range(0, sizes.Length).SelectMany(FindFaultsIn);

    private IEnumerable<string> FindFaultsIn(int size)
    {
        var (expected, frames) = PlayState(size, []);
        var random = new Random(seed);
        int[] moments =
            [.. sizes.Select(_ => random.Next(Math.Max(0, frames - LastFrames), frames + FramesAfterwards)).Order()];
        var (actual, _) = PlayState(size, moments);
        string[] faults = [.. actual.Errors.Except(expected.Errors), .. expected.CompareWith(actual)];
        if (faults.Length > 0 && pictures != null)
        {
            PlayState(size, [], "expected");
            PlayState(size, moments, "resized");
        }
        return faults.Select(fault => $"{state.Name}, {sizes[size].Width} wide: {fault}");
    }

    /// <summary>
    /// Plays the state. At each of the moments (numbers of frames) the window gets the next size; the last one is the
    /// size asked for.
    /// </summary>
    private (VisibleScreen, int Frames) PlayState(int size, int[] moments, string? picture = null)
    {
        int changes = 0;
        return StatePlayer.Play(state, sizes[size], SettleTime, (app, frame) =>
        {
            // the points of a drag are calculated beforehand, for the old size
            bool isTouching = app.RealTime < app.Input.LastInputTime + .05f;
            if (frame < moments.ElementAtOrDefault(changes) || changes == moments.Length || isTouching) return;
            var (width, height) = sizes[(size + ++changes) % sizes.Length];
            app.Resize(width, height);
        }, picture == null ? null : $"{pictures}/{state.Name}-{sizes[size].Width}-{picture}.png");
    }
}
