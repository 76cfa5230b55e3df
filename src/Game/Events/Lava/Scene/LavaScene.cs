namespace Zimoweave;

/// <summary>The lake with its pillows, and the crowd that hops over them.</summary>
public sealed class LavaScene : Node
{
    /// <summary>How long one player's jump takes, and how long it takes until all others have jumped off.</summary>
    private const float JumpSeconds = .6f, CrowdSeconds = 1.1f;
    /// <summary>How long a pillow takes to sink or to rise.</summary>
    private const float SinkSeconds = .7f, RiseSeconds = .25f;
    private const int VisiblePillows = 5, MaxPlayers = 100;

    private readonly List<LavaEventPillowObject> pillows = [];
    private readonly LavaCrowd crowd;
    private readonly Particles drops = new() { Size = Length.Fill, Gravity = 1100, Order = 2 };
    private readonly YouLabel youLabel = new();
    private readonly int lastPillow, playerCount;
    private float time;

    /// <summary>The number of the pillow in front.</summary>
    public float FrontPillow { get; private set; }
    /// <summary>The number of players who have arrived.</summary>
    public int ArrivedPlayers { set => crowd.ArrivedPlayers = value; }

    /// <param name="frontPillow">The pillow on which the crowd stands; 0 is the jetty.</param>
    /// <param name="lastPillow">The last pillow of the run.</param>
    public LavaScene(int frontPillow, int lastPillow, int playerCount)
    {
        Size = Length.Fill;
        Touchable = false;
        FrontPillow = frontPillow;
        this.lastPillow = lastPillow;
        this.playerCount = playerCount;
        Add(new LavaLake { Order = -1000 });
        for (int number = frontPillow; number <= Math.Min(lastPillow + 1, frontPillow + VisiblePillows - 1); number++)
            pillows.Add(Add(new LavaEventPillowObject(number, lastPillow)));
        if (frontPillow == 0) foreach (var pillow in pillows.Skip(1)) pillow.Transition = 1;
        crowd = Add(new LavaCrowd(PlaceOf)
            { Size = Length.Fill, Order = 1, Touchable = false });
        crowd.Players = LavaEventAvatar.MakeCrowd(Math.Min(playerCount, MaxPlayers), frontPillow);
        Add(drops);
        Add(youLabel);
    }

    /// <summary>Returns where a pillow is now. All pillows bob a little.</summary>
    private LakePlace PlaceOf(float pillow)
    {
        var (position, scale) = new LavaPath(ActualSize, FrontPillow).PlaceOf(pillow);
        return new(position + V(0, 8 * scale * MathF.Sin(time * 1.6f + pillow * 2)), scale);
    }

    protected override bool IsAmbient => crowd.IsWaiting;
    protected override void Update(float delta)
    {
        time += delta;
        PlacePillows();
    }

    /// <summary>Places the pillows, and the label above the player's head.</summary>
    private void PlacePillows()
    {
        foreach (var pillow in pillows) pillow.PlaceAt(PlaceOf(pillow.PillowIndex));
        var me = crowd.Players[0];
        var (feet, scale) = me.GetPlace(PlaceOf);
        youLabel.Translation = feet - V(youLabel.ActualSize.X / 2, youLabel.ActualSize.Y + me.Size * 1.1f * scale);
        youLabel.Opacity = me.IsInAir ? 0 : 1;
    }

    /// <summary>
    /// Returns the animation of a jump. Everybody jumps to the next pillow: first the player alone, then those who go
    /// on, and last those who fall. Each group waits until the one before it has landed. Then the view moves on by one
    /// pillow.
    /// </summary>
    /// <param name="fallen">The number of players who fall.</param>
    /// <param name="onLanded">Called when everybody who goes on has landed.</param>
    /// <param name="onAllJumped">Called when all have jumped and the old pillow begins to sink.</param>
    public Clip Jump(int fallen, Action? onLanded = null, Action? onAllJumped = null)
    {
        var others = crowd.Players.Where(player => !player.Me).ToArray();
        App.Current.Random.Shuffle(others);
        // Only a part of a larger crowd is seen.
        if (playerCount > MaxPlayers) fallen = fallen * MaxPlayers / playerCount;
        int loserCount = Math.Min(fallen, others.Length);
        LavaEventAvatar[] losers = others[..loserCount], winners = others[loserCount..];
        foreach (var loser in losers) loser.WillFall = true;

        var clip = new Clip("jump over the lava");
        float start = RaisePillows(clip) + .3f, interval = CrowdSeconds / MathF.Max(1, others.Length);
        AddJump(clip, crowd.Players.Find(player => player.Me)!, start);
        start = AddJumps(clip, winners, start + JumpSeconds, interval);
        clip.Call(start + JumpSeconds, () => onLanded?.Invoke());
        start = AddJumps(clip, losers, start + JumpSeconds, interval);

        float sinkStart = start + JumpSeconds + (loserCount > 0 ? .22f : 0), moveStart = sinkStart + .5f;
        var oldPillow = pillows[0];
        float oldFront = FrontPillow;
        clip.Call(sinkStart, () => onAllJumped?.Invoke());
        clip.Track(sinkStart, sinkStart + SinkSeconds, t => oldPillow.Transition = t, Ease.In);
        clip.Track(moveStart, moveStart + SinkSeconds, t => FrontPillow = oldFront + t, Ease.InOut);
        return clip.Call(moveStart + SinkSeconds, AdvancePillows);
    }

    /// <summary>
    /// Before the first jump, lets the pillows rise one after another. Returns the time that this takes.
    /// </summary>
    private float RaisePillows(Clip clip)
    {
        if (pillows[0].PillowIndex > 0) return 0;
        float time = 0;
        foreach (var pillow in pillows.Skip(1))
        {
            clip.Track(time, time + RiseSeconds, t => pillow.Transition = 1 - t, Ease.Out);
            time += RiseSeconds;
        }
        return time;
    }

    /// <summary>Lets players jump one after the other. Returns the time at which the last one jumps.</summary>
    private float AddJumps(Clip clip, LavaEventAvatar[] players, float start, float interval)
    {
        foreach (var player in players)
        {
            start += interval;
            AddJump(clip, player, start);
        }
        return start;
    }

    private void AddJump(Clip clip, LavaEventAvatar player, float start)
    {
        float landing = start + JumpSeconds;
        clip.Track(start, landing, t => player.JumpProgress = t, Ease.Linear);
        if (player.Me)
            clip.Call(landing, () => AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land));
        if (!player.WillFall) return;
        clip.Call(landing, () => Splash(player));
        clip.Track(landing, landing + 1.6f, t => player.JumpProgress = 1 + t);
    }

    /// <summary>Shows the splash of a player who falls, unless the jump was skipped.</summary>
    private void Splash(LavaEventAvatar player)
    {
        if (player.IsGone) return;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellWaterTile);
        drops.Burst(player.GetPlace(PlaceOf).Position, 5, 380, 18, .6f, new(0xFFFFD45E), new(0xFFFF8A3D));
    }

    /// <summary>Removes the old pillow and the players who fell, and lets a new pillow rise in the distance.</summary>
    private void AdvancePillows()
    {
        pillows[0].Remove();
        pillows.RemoveAt(0);
        crowd.Players = [.. crowd.Players.Where(player => !player.WillFall)];
        foreach (var player in crowd.Players)
        {
            player.Pillow++;
            player.JumpProgress = 0;
        }
        if (pillows[^1].PillowIndex <= lastPillow)
        {
            var next = Add(new LavaEventPillowObject(pillows[^1].PillowIndex + 1, lastPillow));
            pillows.Add(next);
            next.Tween(.5f, t => next.Transition = 1 - t, Ease.OutBack);
        }
        PlacePillows();  // if the game has fallen asleep during the jump, Update doesn't run
    }

    /// <summary>The label "You" above the player's head.</summary>
    private sealed class YouLabel : Box
    {
        public YouLabel()
        {
            Anchor = Place.TopLeft;
            Height = 52;
            Radius = 26;
            Fill = Palette.Paper;
            Shadow = 8;
            Order = 3;
            Padding = (20, 0);
            Layout = Layout.Row();
            Add(new Label(Text.Misc("_you")) { FontSize = 38, Weight = 800 });
        }

        protected override bool IsAmbient => true;
    }
}
