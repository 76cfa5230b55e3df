namespace Zimoweave;

/// <summary>Zimo on the map, in rings of light that mark the next level.</summary>
public sealed class AvatarHelper : Node
{
    private readonly Zimo zimo;

    public bool avatarHidden { get; private set; }

    public AvatarHelper()
    {
        Size = 190;
        Pivot = Zimo.Feet;
        Touchable = false;
        zimo = new Zimo(190);
        Children = [new Beacon { Anchor = Zimo.Feet }, zimo];
    }

    protected override void OnShow() => zimo.Play(ZimoAct.Idle);

    /// <summary>Lets Zimo fly down from the sky, if it was hidden.</summary>
    public void ShowAvatar()
    {
        if (!avatarHidden)
        {
            zimo.Play(ZimoAct.Idle);
            return;
        }
        avatarHidden = false;
        Active = true;
        zimo.Play(ZimoAct.EnterLevel);
        Tween(.5f, t =>
        {
            Opacity = t;
            zimo.Translation = new(0, -500 * (1 - t));
        });
    }

    /// <summary>Lets Zimo jump for joy until its next action.</summary>
    public void Cheer() => zimo.Play(ZimoAct.LevelWin);

    /// <summary>Lets Zimo fly up and out of the way.</summary>
    public Routine HideAvatar() => Start(FlyAway());

    private Steps FlyAway()
    {
        avatarHidden = true;
        zimo.TakePose(ZimoPose.Fly);
        yield return Tween(.35f, t =>
        {
            Opacity = 1 - t;
            zimo.Translation = new(0, -500 * t);
        }, Ease.In);
    }

    /// <summary>Rings of light that spread round the next level.</summary>
    private sealed class Beacon : AmbientNode
    {
        public Beacon() => Size = 0;

        protected override float StepsPerSecond => 15;
        protected override void Draw(Pen pen)
        {
            foreach (float phase in (ReadOnlySpan<float>)[0, .5f])
            {
                float t = (Time * .5f + phase) % 1;
                using var ring = Outlines.Oval(0, 0, 30 + 60 * t, 20 + 38 * t);
                new ClayPen(pen, Light.Noon).Line(ring, 10 - 8 * t, new Color(0xFFFFF3B0).Fade(.9f * (1 - t)));
            }
        }
    }
}
