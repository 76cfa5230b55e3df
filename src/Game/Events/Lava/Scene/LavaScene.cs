using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The lake with its pillows, and the crowd that hops over them.</summary>
public sealed class LavaScene : Node
{
    private const float JumpSeconds = .6f, CrowdSeconds = 1.1f, SinkSeconds = .7f, RiseSeconds = .25f;
    private const int VisiblePillows = 5, MaxPlayers = 100;

    private readonly List<LavaEventPillowObject> pillows = [];
    private readonly LavaCrowd crowd;
    private readonly Particles drops = new() { Width = Length.Fill, Height = Length.Fill, Gravity = 1100, Order = 2 };
    private readonly YouLabel youLabel = new();
    private readonly int last, players;
    private float time;

    /// <summary>The number of the pillow in front.</summary>
    public float FrontPillow { get; private set; }
    /// <summary>The number of players who have arrived.</summary>
    public int ArrivedPlayers { set => crowd.ArrivedPlayers = value; }

    /// <param name="front">The pillow on which the crowd stands; 0 is the jetty.</param>
    /// <param name="last">The last pillow of the run.</param>
    public LavaScene(int front, int last, int players)
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
        FrontPillow = front;
        this.last = last;
        this.players = players;
        Add(new LavaLake { Order = -1000 });
        for (int number = front; number <= Math.Min(last + 1, front + VisiblePillows - 1); number++)
            pillows.Add(Add(new LavaEventPillowObject(number, last)));
        if (front == 0) foreach (var pillow in pillows.Skip(1)) pillow.Transition = 1;
        crowd = Add(new LavaCrowd(PositionOf)
            { Width = Length.Fill, Height = Length.Fill, Order = 1, Touchable = false });
        crowd.All = LavaEventAvatar.MakeCrowd(Math.Min(players, MaxPlayers), front);
        Add(drops);
        Add(youLabel);
    }

    private (Vector2 At, float Scale) PositionOf(float number)
    {
        var (at, scale) = new LavaPath(ActualSize, FrontPillow).PositionOf(number);
        return (at + V(0, 8 * scale * MathF.Sin(time * 1.6f + number * 2)), scale);
    }

    protected override void Update(float delta)
    {
        time += delta;
        foreach (var pillow in pillows) pillow.PlaceAt(PositionOf(pillow.PillowIndex));
        var (at, scale) = crowd.All[0].GetPosition(PositionOf);
        youLabel.Translation =
            at - V(youLabel.ActualSize.X / 2, youLabel.ActualSize.Y + crowd.All[0].Size * 1.1f * scale);
        youLabel.Opacity = crowd.All[0].Jump is > 0 and < 1 ? 0 : 1;
    }

    /// <summary>
    /// Returns the animation of a jump. Everybody jumps to the next pillow, the player first and those who fall last.
    /// Then the view moves on by one pillow.
    /// </summary>
    /// <param name="landed">Called when everybody who goes on has landed.</param>
    /// <param name="left">Called when all have jumped and the old pillow begins to sink.</param>
    /// <param name="fallen">The number of players who fall.</param>
    public Clip Jump(int fallen, Action? landed = null, Action? left = null)
    {
        var others = crowd.All.Where(player => !player.Me).ToArray();
        App.Current.Random.Shuffle(others);
        if (players > MaxPlayers) fallen = fallen * MaxPlayers / players;      // a larger crowd is only seen in part
        var losers = others[..Math.Min(fallen, others.Length)];
        foreach (var loser in losers) loser.WillFall = true;
        var clip = new Clip("jump over the lava");
        float start = RaisePillows(clip) + .1f, step = CrowdSeconds / MathF.Max(1, others.Length);
        Send(clip, crowd.All.Find(player => player.Me)!, start);
        start += JumpSeconds * .7f;
        foreach (var winner in others[losers.Length..])
        {
            start += step;
            Send(clip, winner, start);
        }
        clip.Call(start + JumpSeconds, () => landed?.Invoke());
        start += JumpSeconds * .6f;
        foreach (var loser in losers)
        {
            start += step;
            Send(clip, loser, start);
        }
        float end = start + JumpSeconds + (losers.Length > 0 ? .5f : 0);
        clip.Call(end, () => left?.Invoke());
        var (old, from) = (pillows[0], FrontPillow);
        clip.Track(end, end + SinkSeconds, t => old.Transition = t, Ease.In);
        clip.Track(end + .2f, end + .2f + SinkSeconds, t => FrontPillow = from + t, Ease.InOut);
        return clip.Call(end + .2f + SinkSeconds, AdvancePillows);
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

    private void Send(Clip clip, LavaEventAvatar player, float start)
    {
        float landing = start + JumpSeconds;
        clip.Track(start, landing, t => player.Jump = t, Ease.Linear);
        if (player.Me)
            clip.Call(landing, () => AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land));
        if (!player.WillFall) return;
        clip.Call(landing, () => Splash(player));
        clip.Track(landing, landing + 1.6f, t => player.Jump = 1 + t);
    }

    /// <summary>Shows the splash of a player who falls, unless the jump was skipped.</summary>
    private void Splash(LavaEventAvatar player)
    {
        if (player.IsGone) return;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellWaterTile);
        drops.Burst(player.GetPosition(PositionOf).At, 5, 380, 18, .6f, new(0xFFFFD45E), new(0xFFFF8A3D));
    }

    /// <summary>Removes the old pillow and the players who fell, and lets a new pillow rise in the distance.</summary>
    private void AdvancePillows()
    {
        pillows[0].Remove();
        pillows.RemoveAt(0);
        crowd.All = [.. crowd.All.Where(player => !player.WillFall)];
        foreach (var player in crowd.All)
        {
            player.Pillow++;
            player.Jump = 0;
        }
        if (pillows[^1].PillowIndex > last) return;
        var next = Add(new LavaEventPillowObject(pillows[^1].PillowIndex + 1, last));
        pillows.Add(next);
        next.Tween(.5f, t => next.Transition = 1 - t, Ease.OutBack);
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
