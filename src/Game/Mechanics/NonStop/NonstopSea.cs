namespace Zimoweave;

/// <summary>
/// The sea behind the board, with Zimo afloat. The water sinks while the time runs out, and rises again when a line is
/// solved.
/// </summary>
public sealed class NonstopSea : Node
{
    private const int MaxWaterLevel = 4;
    private const float RiseSeconds = 1, MaxWaterDepth = 300;
    /// <summary>How far below the surface Zimo's feet are.</summary>
    private const float FeetDepth = 102;
    /// <summary>The lower end of the counters above the board, with some space.</summary>
    private const float CountersBottom = 420;

    /// <summary>The limits between the levels of the water, as shares of the time that is left.</summary>
    private static readonly float[] levelLimits = [.2f, .45f, .7f, .92f];

    private readonly TileManager board;
    private readonly Func<Node> getCard;
    private readonly Func<Zimo> getZimo;
    private readonly Water water = new();
    private AudioType ambientSound = AudioType.NonStopZimo_AboveWater;
    private int waterLevel = -1;  // not known before the clock starts
    /// <summary>The height of the water, from 0 (hardly any time left) to 1.</summary>
    private float waterHeight;
    private Tween? riseTween;

    public NonstopSea(TileManager board, Func<Node> getCard, Func<Zimo> getZimo)
    {
        this.board = board;
        this.getCard = getCard;
        this.getZimo = getZimo;
        Size = Length.Fill;
        Touchable = false;
        Children = [water];
    }

    protected override void OnEnter()
    {
        Listen(board.Built, () => Listen(board.nonStop!.timer.Ticked, UpdateWaterLevel));
        Start(AmbientSoundLoop());
    }

    protected override void OnArranged() => Start(PlaceLater());

    private Steps PlaceLater()
    {
        yield return Wait.Layout;  // by then the board has its place, too
        PlaceWaterAndZimo();
    }

    private void UpdateWaterLevel()
    {
        float share = board.nonStop!.timer.endlessTimer / Game.NonStop.Timer;
        int level = levelLimits.Count(limit => share > limit);
        if (level == waterLevel) return;
        if (level < waterLevel) DebugLogger.Log(LoggingTopic.Events, $"Endless state {level + 1}");
        bool wasLow = waterLevel == 0;
        waterLevel = level;
        if (level == 0) PlayLowWaterSounds();
        else if (wasLow) PlayNormalSounds();
        getZimo().TakePose(GetPose(level));
        float from = waterHeight, to = level / (float)MaxWaterLevel;
        riseTween?.End();
        riseTween = Tween(RiseSeconds, t =>
        {
            waterHeight = from + (to - from) * t;
            PlaceWaterAndZimo();
        }, Ease.InOut);
    }

    private static ZimoPose GetPose(int waterLevel) => waterLevel switch
    {
        0 => ZimoPose.Ouch,
        1 => ZimoPose.Sorry,
        2 => ZimoPose.Look,
        3 => ZimoPose.Stand,
        _ => ZimoPose.Cheer,
    };

    private void PlayLowWaterSounds()
    {
        ambientSound = AudioType.NonStopZimo_UnderWater;
        AudioManager.Instance.PlaySound(AudioType.NonStopZimo_GoingUnderWater);
        AudioManager.Instance.PlayMusic(AudioType.MUSIC_NonStopZimoLow, .5f);
    }

    private void PlayNormalSounds()
    {
        ambientSound = AudioType.NonStopZimo_AboveWater;
        AudioManager.Instance.PlayMusic(AudioType.MUSIC_NonStopZimo, .5f);
    }

    private Steps AmbientSoundLoop()
    {
        while (true)
        {
            AudioManager.Instance.PlaySound(ambientSound);
            yield return Wait.Seconds(5);
        }
    }

    /// <summary>
    /// Moves the water and Zimo to their height. The surface lies between the board's upper edge and the counters or,
    /// if Zimo swims beside the board, in the middle of the window.
    /// </summary>
    private void PlaceWaterAndZimo()
    {
        var boardArea = LocalArea(getCard().Bounds);
        float waterDepth = Math.Clamp(boardArea.Top - CountersBottom, 40, MaxWaterDepth);
        float surface = boardArea.Top - 30 - waterDepth * waterHeight;
        float feet = boardArea.Top + 12;
        if (ActualSize.IsWide())
        {
            surface = ActualSize.Y * (.74f - .32f * waterHeight);
            feet = boardArea.Bottom - 20;
        }
        water.Translation = new(0, surface);
        getZimo().Translation = new(0, surface + FeetDepth - feet);
    }

    private sealed class Water : Node
    {
        private const float WaveHeight = 22, WaveLength = 180;

        public Water()
        {
            Size = Length.Fill;
            Anchor = Place.TopLeft;
            Touchable = false;
        }

        protected override object? PaintKey => typeof(Water);
        protected override void Paint(Pen pen)
        {
            using var shape = Outlines.Build(path =>
            {
                path.MoveTo(0, ActualSize.Y);
                path.LineTo(0, WaveHeight);
                for (float x = 0; x < ActualSize.X; x += WaveLength)
                    path.CubicTo(x + WaveLength / 3, -WaveHeight, x + WaveLength * 2 / 3, WaveHeight * 3,
                        x + WaveLength, WaveHeight);
                path.LineTo(ActualSize.X + WaveLength, ActualSize.Y);
            });
            pen.Path(shape, new Color(0xC83FA9E8));
        }
    }
}
