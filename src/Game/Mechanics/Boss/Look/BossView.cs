namespace Zimoweave;

/// <summary>
/// Shows the boss behind the upper edge of the board, as large as the space allows: its face, its paws on the edge, and
/// its lives in an arc above.
/// </summary>
public sealed class BossView : Node
{
    /// <summary>The size of the boss, its height with the lives, and the largest scale.</summary>
    private const float Side = 250, HeightWithLives = 336, MaxScale = 1.9f;
    /// <summary>
    /// The lives stand on an arc. These are its radius, how far its middle lies below that of the boss, and the angle
    /// between two lives.
    /// </summary>
    private const float LivesRadius = 172, LivesDrop = 12, LifeAngle = .36f;
    /// <summary>
    /// The upper end of the space for the boss: below the counters or, in a wide window, near the window's edge,
    /// because the counters are elsewhere.
    /// </summary>
    private static float TopLimit => App.Current.IsWide() ? 40 : 170;
    private static readonly Dictionary<BossType, (string Body, string Life, Color Paws)> looks = new()
    {
        [BossType.HedgeBoss] = ("hedge", "leafy-green", new(0xFF5DB85A)),
        [BossType.IceBoss] = ("ice", "snowflake", new(0xFF7CC8F8)),
        [BossType.SpiderBoss] = ("violet-spider", "spider-web", new(0xFF8E5AE0)),
    };

    private readonly TileManager board;
    private readonly BoardView view;
    private readonly Icon body;
    private readonly BossFace face;
    private readonly Node lives;
    private readonly BossPaws paws = new() { Anchor = Place.Bottom, Offset = new(0, 3) };
    private BossBase? boss;
    private Node? debugButtons;
    /// <summary>The scale at which the boss fits into its space.</summary>
    private float currentScale = 1;
    /// <summary>The size of the body, which shrinks with the lives.</summary>
    private float healthSize = 1;
    private float time;

    public BossView(TileManager board, BoardView view)
    {
        this.board = board;
        this.view = view;
        Size = Side;
        Touchable = false;
        Active = false;
        Origin = Place.Bottom;
        Children =
        [
            body = new Body { Origin = Place.Bottom, Children = [face = new BossFace { Size = Side }] },
            paws, lives = new Node { Size = Side },
            new TutorialObject(TutorialSceneObjectId.Spider), new TutorialObjectIdentifier("Boss"),
        ];
    }

    protected override void OnEnter()
    {
        Listen(board.BossChanged, ShowBoss);
        Listen(App.Current.Resizing, () => Start(UpdateScaleLater()));
    }

    /// <summary>The area of the boss and its lives on the screen; empty while there is no boss.</summary>
    public Rect ScreenArea
    {
        get
        {
            Vector2 topLeft = ToScreen(new(0, Side - HeightWithLives)), bottomRight = ToScreen(ActualSize);
            return Active ? new(topLeft.X, topLeft.Y, bottomRight.X, bottomRight.Y) : default;
        }
    }

    private float FittingScale => Math.Clamp((Parent!.ToScreen(default).Y - TopLimit) / HeightWithLives, 1, MaxScale);

    private Steps UpdateScaleLater()
    {
        yield return Wait.Layout;
        float newScale = FittingScale;
        Scale = Scale / currentScale * newScale;
        currentScale = newScale;
    }

    private void ShowBoss()
    {
        boss = board.theBoss;
        Active = boss != null;
        debugButtons?.Remove();
        if (boss is IceBoss ice && DebugLogger.IsDebugActive)
            debugButtons = Up<SceneGame>()?.Add(ice.SetDebugButtons());
        if (boss == null) return;
        var look = looks[boss.BossType];
        body.IconName = look.Body;
        face.BossKind = boss.BossType;
        paws.Colour = look.Paws;
        // The previous boss has fallen, so this view is turned and faded out.
        Scale = 0;
        Opacity = 1;
        Rotation = 0;
        face.Show(BossMood.Watching);
        Listen(boss.Appeared, () => PlayAppearance(look.Life));
        Listen(boss.Attacking, () => PlayAttack(look.Life));
        Listen(boss.Missed, () => PlayMood(BossMood.Puzzled, t => body.Rotation = .1f * t, Ease.Punch(4)));
        Listen(boss.Hurt, () => PlayInjury(look.Life));
        Listen(boss.Killed, () =>
        {
            ShowLives(look.Life);
            Start(PlayDefeat());
        });
        string thrownIcon = boss is IceBoss ? look.Life : look.Body;
        Listen(boss.Thrown, cell => Start(Throw(thrownIcon, () => view.CellToScreen(cell))));
    }

    private void PlayAppearance(string lifeIcon)
    {
        currentScale = FittingScale;  // known only now that the board has its place
        ShowLives(lifeIcon);
        Tween(BossBase.AppearTime, t => Scale = currentScale * t, Ease.OutBack);
    }

    private void PlayAttack(string lifeIcon)
    {
        PlayMood(BossMood.Angry, t =>
        {
            body.Translation = new Vector2(0, -46 * t);
            body.Rotation = -.12f * t;
        }, Ease.Punch(1));
        if (boss is SpiderBoss) Start(SpitWeb(lifeIcon));
    }

    private void PlayInjury(string lifeIcon)
    {
        ShowLives(lifeIcon);
        for (int i = 0; i < 7; i++) Add(new FlyingDebris(lifeIcon, MathF.Tau * i / 7, reach: 150));
        PlayMood(BossMood.Hurt, t => body.Translation = new Vector2(16 * t, 0), Ease.Punch(6));
    }

    private void ShowLives(string icon)
    {
        lives.ReplaceChildren();
        float lastAngle = (boss!.livesCount - 1) / 2f * LifeAngle, tilt = GetLivesTilt(lastAngle);
        for (int i = 0; i < boss.livesCount; i++)
        {
            var (sin, cos) = MathF.SinCos(i * LifeAngle - lastAngle - tilt);
            lives.Add(new Box
            {
                Size = 58, Radius = 29, Fill = Palette.Glass, Shadow = 8,
                Offset = new(LivesRadius * sin, LivesDrop - LivesRadius * cos),
                Children = [new Icon(icon, 42)],
            });
        }
    }

    /// <summary>
    /// Returns how far the lives lean to the left, so that the counters at the upper right cover none of them.
    /// </summary>
    private float GetLivesTilt(float lastAngle)
    {
        if (Up<SceneGame>()?.Find<EventCounters>()?.Bounds is not { Width: > 0, Height: > 0 } counters) return 0;
        const float lifeReach = 36;  // half the size of a life, and some space
        var foot = ToScreen(new(Side / 2, Side));
        float scale = currentScale * healthSize, tilt = 0;
        while (tilt < 2 * LifeAngle && IsCovered(lastAngle - tilt)) tilt += LifeAngle / 6;
        return tilt;

        bool IsCovered(float angle)
        {
            var (sin, cos) = MathF.SinCos(angle);
            float right = foot.X + (LivesRadius * sin + lifeReach) * scale;
            float top = foot.Y - (Side / 2 - LivesDrop + LivesRadius * cos + lifeReach) * scale;
            return right > counters.Left && top < counters.Bottom;
        }
    }

    private void PlayMood(BossMood mood, Action<float> move, Curve curve)
    {
        face.Show(mood);
        body.Tween(BossBase.SwingTime, move, curve);
    }

    private Steps PlayDefeat()
    {
        face.Show(BossMood.Beaten);
        yield return Shake(.35f, angle: .2f, swings: 5);
        yield return Tween(BossBase.DeathTime - .4f, t =>
        {
            Scale = currentScale * (1 - t);
            Opacity = 1 - t * t;
            Rotation = t;
        }, Ease.In);
    }

    /// <summary>Lets a web fly from the boss's lives to the switch.</summary>
    private Steps SpitWeb(string icon)
    {
        yield return Wait.Seconds(BossBase.SwingTime);
        ShowLives(icon);
        if (App.Current.Root.Find<CrossButtonHelper>() is not { } modeSwitch) yield break;
        yield return Start(Throw(icon, () => modeSwitch.Center));
    }

    /// <param name="getTarget">Returns the target. It is asked all the way, because the window may change during the
    /// flight.</param>
    private Steps Throw(string icon, Func<Vector2> getTarget)
    {
        // The icon is a part of the scene, so that it is drawn below menus and ends with the level.
        var shot = Up<SceneGame>()!.Add(new Icon(icon, 90)
        {
            Anchor = Place.TopLeft, Pivot = Place.Center, Offset = body.Center, Touchable = false,
        });
        yield return shot.Tween(BossBase.FlightTime, t =>
        {
            shot.Translation = (getTarget() - shot.Offset) * t - new Vector2(0, 160 * MathF.Sin(t * MathF.PI));
            shot.Rotation = 6 * t;
        }, Ease.Linear);
        shot.Remove();
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        time += delta;
        if (boss == null) return;
        face.IsFuming = boss.IsFuming;
        Translation = boss.IsFuming ? new Vector2(3 * MathF.Sin(time * 45), 0) : default;
        float health = boss.Lives > 0 ? (float)Math.Max(0, boss.livesCount) / boss.Lives : 1;
        float targetSize = .76f + .24f * health;
        healthSize += (targetSize - healthSize) * Math.Min(1, delta * 6);
        body.Scale = healthSize * (1 + .02f * MathF.Sin(time * 2.2f));
    }

    /// <summary>The body of the boss, which breathes all the time.</summary>
    private sealed class Body() : Icon("hedge", Side)
    {
        protected override bool IsAmbient => true;
    }
}
