namespace Zimoweave;

/// <summary>Shows a bee that hovers over its cell and flies about.</summary>
public sealed class BeeView : AmbientNode
{
    private const float HopTime = .45f, ZoomTime = .6f;
    private readonly BoardView view;
    private readonly BeeBoardObject beeObject;
    private readonly BeeIcon bee;
    private Vector2Int shownCell;
    private Tween? hopTween;

    public BeeView(BoardView view, BeeBoardObject beeObject)
    {
        this.view = view;
        this.beeObject = beeObject;
        shownCell = beeObject.beePosition;
        Anchor = Origin = Place.TopLeft;
        Touchable = false;
        Offset = view.MiddleOf(shownCell);
        Children = [bee = new BeeIcon { Anchor = Place.TopLeft, Pivot = Place.Center }];
    }

    protected override void OnEnter()
    {
        Listen(TileBee.onBeeMovement, MoveBee);
        Listen(GameManager.OnBeforeEndGameFeatures, _ => { if (!beeObject.IsGone) Start(FlyOff()); });
    }

    /// <summary>Shows how this bee hops, is caught or escapes, see <see cref="TileBee.onBeeMovement"/>.</summary>
    private void MoveBee(Vector2Int from, Vector2Int to)
    {
        if (from != shownCell) return;  // another bee has moved
        if (to == from) Start(ShowCaught());
        else if (to == default) Start(ShowEscape());
        else Hop(to);
    }

    private void Hop(Vector2Int to)
    {
        hopTween?.End();
        Vector2 start = Offset + Translation, path = view.MiddleOf(to) - start;
        shownCell = to;
        Offset = start;
        Translation = default;
        Active = true;
        Opacity = 1;
        Scale = 1;
        Order = 1;
        bee.Rotation = Math.Clamp(path.X * .004f, -.4f, .4f);
        bee.LooksRight = path.X > 1;
        hopTween = Tween(HopTime, t =>
        {
            Translation = path * t - new Vector2(0, 36 * MathF.Sin(t * MathF.PI));
            if (t >= 1)
            {
                bee.Rotation = 0;
                bee.LooksRight = false;
            }
        }, Ease.InOut);
    }

    /// <summary>Lets the bee fly to the middle of the board and grow, so that the player notices it.</summary>
    private Tween ZoomIn()
    {
        hopTween?.End();
        Order = 3;
        Vector2 from = Translation, middle = new Vector2(view.GridArea.MidX, view.GridArea.MidY) - Offset;
        return Tween(ZoomTime, t =>
        {
            Translation = Vector2.Lerp(from, middle, t);
            Scale = 1 + t;
        }, Ease.InOut);
    }

    /// <summary>Shows that the bee was caught: it comes near, then flies to its counter.</summary>
    private Steps ShowCaught()
    {
        yield return ZoomIn();
        // Shrinks the bee to the size that it has on its flight to the counter.
        yield return Tween(.15f, t => Scale = 2 - 1.3f * t, Ease.In);
        BonusElementUi.BonusElementEvent.Raise(bee, null, LevelFeatures.Bee);
        yield return FadeActive(false, .08f);
    }

    /// <summary>
    /// Lets the bee leave for good, and Zimo say why. If the escape took the last life, this waits until the level goes
    /// on.
    /// </summary>
    private Steps ShowEscape()
    {
        yield return null;
        yield return Wait.Until(() => !Game.isGamePaused);
        if (!beeObject.beeDeath) yield break;  // the bee was brought back
        yield return ZoomIn();
        Up<SceneGame>()?.LetZimoSay(Text.Misc("bee_nowhere_to_land"), 3);
        yield return Start(FlyOff());
    }

    private Steps FlyOff()
    {
        hopTween?.End();
        bee.LooksRight = true;
        var from = Translation;
        yield return Tween(.9f, t =>
        {
            Translation = from + new Vector2(260 * t, -700 * t * t);
            Opacity = 1 - t * t;
        }, Ease.In);
        Active = false;
    }

    protected override void Animate()
    {
        bee.Opacity = view.OpacityOf(shownCell);
        bee.Translation = new Vector2(0, 5 * MathF.Sin(Time * 4));
    }

    /// <summary>The icon of the bee, which looks in the direction of its flight.</summary>
    private sealed class BeeIcon() : Icon("honeybee", 88)
    {
        public bool LooksRight { get; set { if (Change(ref field, value)) Redraw(); } }

        protected override void Draw(Pen pen)
        {
            if (LooksRight) pen.Canvas.Scale(-1, 1, ActualSize.X / 2, 0);
            base.Draw(pen);
        }
    }
}
