namespace Zimoweave.Gallery;

/// <summary>
/// Draws a state as a strip of small pictures, so that one can see what happens in which order. Above each picture
/// stand its time, what blocks the input, what the player does, and the sounds that begin. Frames that look like the
/// one before are left out.
/// </summary>
internal sealed class FilmStrip(Page.Entry state, (int Width, int Height) size, FilmOptions options)
{
    private const int FramesPerSecond = 60;
    private const int Columns = 7, ColumnsOfWidePictures = 4, MaxRowsHeight = 900;
    /// <summary>The share of pixels that must differ before a frame counts as new.</summary>
    private const float MinChange = .004f;
    /// <summary>How much red, green and blue together must differ in a pixel that has changed.</summary>
    private const int MinColourChange = 60;

    private readonly bool isWide = size.Width > size.Height;
    private readonly SKRect part = options.Part ?? SKRect.Create(size.Width, size.Height);
    private readonly List<(string Caption, SKImage Picture)> pictures = [];
    private SKColor[] previousPixels = [];
    private int heardSounds;
    private string playerActions = "";

    /// <summary>Films the state. Returns the files of the strip: a number is added to the name of each.</summary>
    public List<string> Draw(string path)
    {
        int stepFrames = Play(lastFrame: 0, static (_, _) => { });
        int firstFrame = stepFrames + ToFrames(options.From), lastFrame = stepFrames + ToFrames(options.To);
        int framesPerPicture = FramesPerSecond / options.PicturesPerSecond;
        Play(lastFrame, (host, frame) =>
        {
            Act(host.App, frame - stepFrames);
            if (frame < firstFrame) heardSounds = host.App.Sound.Played.Count;
            else if (frame <= lastFrame && (frame - firstFrame) % framesPerPicture == 0)
                AddPicture(host, (float)(frame - stepFrames) / FramesPerSecond);
        });
        return SaveSheets(path);
    }

    private static int ToFrames(float seconds) => (int)MathF.Round(seconds * FramesPerSecond);

    /// <summary>Plays the state, and on until a frame. Returns how many frames the state's own steps took.</summary>
    private int Play(int lastFrame, Action<HeadlessHost, int> onFrame)
    {
        Log.RecentLines.Clear();
        var app = Page.NewGame(Files.FindAssets());
        using var host = new HeadlessHost(app, size.Width, size.Height, threads: 1);
        int frame = 0;
        app.Listen(app.FrameEnd, _ => onFrame(host, ++frame));
        Log.Guard(() => state.Steps(host), state.Name);
        int stepFrames = frame;
        host.Step(Math.Max(0, lastFrame - frame));
        app.Quit();
        return stepFrames;
    }

    /// <summary>Does what the player does at this moment.</summary>
    /// <param name="frame">The frame, counted from the end of the state's steps.</param>
    private void Act(App app, int frame)
    {
        foreach (var (second, point) in options.Taps)
        {
            var place = (point ?? new Vector2(size.Width, size.Height) / 2) / app.PixelScale;
            if (frame == ToFrames(second))
            {
                app.Input.Send(TouchPhase.Press, place);
                playerActions += "tap ";
            }
            if (frame == ToFrames(second) + 1) app.Input.Send(TouchPhase.Release, place);
        }
        if (!options.Covers.Any(second => ToFrames(second) == frame)) return;
        app.Start(CoveredStateCheck.CoverState());
        playerActions += "covered ";
    }

    private void AddPicture(HeadlessHost host, float second)
    {
        host.PaintUntilDone();
        var info = new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        using var window = SKImage.FromPixelCopy(info, host.Pixels.ToArray());
        int width = isWide ? 360 : 200, height = (int)(width * part.Height / part.Width);
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        var smooth = new SKSamplingOptions(SKCubicResampler.Mitchell);
        surface.Canvas.DrawImage(window, part, SKRect.Create(width, height), smooth);
        var picture = surface.Snapshot();

        var sounds = host.App.Sound.Played;
        // The names of sounds begin with their group, such as UI_.
        var newSounds = sounds.Skip(heardSounds).Select(name => "♪" + name[(name.IndexOf('_') + 1)..]);
        string events = playerActions + string.Join(' ', newSounds);
        heardSounds = sounds.Count;
        playerActions = "";
        if (!HasChanged(picture) && events == "")
        {
            picture.Dispose();
            return;
        }
        string blocks = string.Join(", ", host.App.Input.BlockReasons);
        pictures.Add(($"{second:0.00} {blocks}\n{events}", picture));
    }

    /// <summary>Compares a picture with the one that was added last.</summary>
    private bool HasChanged(SKImage picture)
    {
        using var bitmap = SKBitmap.FromImage(picture);
        var pixels = bitmap.Pixels;
        int changedPixels = pixels.Zip(previousPixels).Count(pair => Math.Abs(pair.First.Red - pair.Second.Red)
            + Math.Abs(pair.First.Green - pair.Second.Green)
            + Math.Abs(pair.First.Blue - pair.Second.Blue) > MinColourChange);
        if (previousPixels.Length > 0 && changedPixels < MinChange * pixels.Length) return false;
        previousPixels = pixels;
        return true;
    }

    private List<string> SaveSheets(string path)
    {
        List<string> files = [];
        if (pictures.Count == 0) return files;
        int height = pictures[0].Picture.Height, columns = isWide ? ColumnsOfWidePictures : Columns;
        int rows = Math.Max(1, MaxRowsHeight / height);
        foreach (var sheet in pictures.Chunk(columns * rows))
        {
            string file = Path.ChangeExtension(path, $"{files.Count + 1}.png");
            Sheet.Draw(file, height, columns, sheet.Select(picture => (picture.Caption, new[] { picture.Picture })));
            files.Add(file);
        }
        return files;
    }
}
