namespace Zimoweave;

/// <summary>Shows a bee that hovers over its cell and flies about.</summary>
public sealed class BeeView : Node
{
    private const float HopTime = .45f, ZoomTime = .6f;
    private readonly BoardView view;
    private readonly BeeBoardObject rules;
    private readonly Flyer bee;
    private Vector2Int shownAt;
    private Tween? hop;
    private float time;

    public BeeView(BoardView view, BeeBoardObject rules)
    {
        this.view = view;
        this.rules = rules;
        shownAt = rules.beePosition;
        Anchor = Origin = Place.TopLeft;
        Touchable = false;
        Offset = view.MiddleOf(shownAt);
        Children = [bee = new Flyer { Anchor = Place.TopLeft, Pivot = Place.Center }];
    }

    protected override void OnEnter()
    {
        Listen(TileBee.onBeeMovement, MoveBee);
        Listen(GameManager.OnBeforeEndGameFeatures, _ => { if (!rules.IsGone) Start(FlyOff()); });
    }

    private void MoveBee(Vector2Int from, Vector2Int to)
    {
        if (from != shownAt) return;
        if (to == from) Start(Caught());
        else if (to == default) Start(SayGoodbye());
        else Hop(to);
    }

    private void Hop(Vector2Int to)
    {
        hop?.End();
        Vector2 start = Offset + Translation, way = view.MiddleOf(to) - start;
        shownAt = to;
        Offset = start;
        Translation = default;
        Active = true;
        Opacity = 1;
        Scale = 1;
        Order = 1;
        bee.Rotation = Math.Clamp(way.X * .004f, -.4f, .4f);
        bee.LooksRight = way.X > 1;
        hop = Tween(HopTime, t =>
        {
            Translation = way * t - new Vector2(0, 36 * MathF.Sin(t * MathF.PI));
            if (t >= 1)
            {
                bee.Rotation = 0;
                bee.LooksRight = false;
            }
        }, Ease.InOut);
    }

    /// <summary>Lets the bee fly to the middle of the board and grow, so that the player notices it.</summary>
    private Tween ComeNear()
    {
        hop?.End();
        Order = 3;
        Vector2 from = Translation, middle = new Vector2(view.GridArea.MidX, view.GridArea.MidY) - Offset;
        return Tween(ZoomTime, t => (Translation, Scale) = (Vector2.Lerp(from, middle, t), 1 + t), Ease.InOut);
    }

    /// <summary>Shows that the bee was caught: it comes near, then flies to its counter.</summary>
    private Steps Caught()
    {
        yield return ComeNear();
        // the size that it has on its flight to the counter
        yield return Tween(.15f, t => Scale = 2 - 1.3f * t, Ease.In);
        BonusElementUi.BonusElementEvent.Raise(bee, null, LevelFeatures.Bee);
        yield return this.FadeOut(.08f);
        Active = false;
    }

    /// <summary>
    /// Lets the bee leave for good, and Zimo say why. If the escape took the last life, this waits until the level goes
    /// on.
    /// </summary>
    private Steps SayGoodbye()
    {
        yield return null;
        yield return Wait.Until(() => !Game.isGamePaused);
        if (!rules.beeDeath) yield break;                       // the bee was brought back
        yield return ComeNear();
        Up<SceneGame>()?.LetZimoSay(Text.Misc("bee_nowhere_to_land"), 3);
        yield return Start(FlyOff());
    }

    private Steps FlyOff()
    {
        hop?.End();
        bee.LooksRight = true;
        var from = Translation;
        yield return Tween(.9f, t =>
            (Translation, Opacity) = (from + new Vector2(260 * t, -700 * t * t), 1 - t * t), Ease.In);
        Active = false;
    }

    /// <summary>The icon of the bee, which looks in the direction of its flight.</summary>
    private sealed class Flyer() : Icon("honeybee", 88)
    {
        public bool LooksRight { get; set { if (field == value) return; field = value; Redraw(); } }

        protected override void Draw(Pen pen)
        {
            if (LooksRight) pen.Canvas.Scale(-1, 1, ActualSize.X / 2, 0);
            base.Draw(pen);
        }
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        time += delta;
        bee.Opacity = view.OpacityOf(shownAt);
        bee.Translation = new Vector2(0, 5 * MathF.Sin(time * 4));
    }
}
