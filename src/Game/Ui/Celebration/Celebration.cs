namespace Zimoweave;

/// <summary>
/// The size of a celebration: for a step, for a success, or for something that players tell others about.
/// </summary>
public enum CelebrationSize { Little, Much, Most }

/// <summary>
/// Light and confetti behind something that is celebrated; it starts when it comes into view. Little: a glow and one
/// burst of confetti. Much: also rays, and bursts from both sides. Most: also fireworks that don't end.
/// </summary>
public sealed class Celebration : Node
{
    private readonly CelebrationSize celebrationSize;
    private readonly Particles confetti = new() { Size = Length.Fill, Gravity = 900 };

    /// <param name="size">The size of the thing that is celebrated. The light reaches beyond it.</param>
    public Celebration(CelebrationSize celebrationSize, float size = 900)
    {
        this.celebrationSize = celebrationSize;
        Size = size;
        Touchable = false;
        Children =
        [
            .. When(celebrationSize > CelebrationSize.Little,
                () => new Rays(celebrationSize == CelebrationSize.Most ? 1700 : size * 1.15f)),
            new Halo(size * 1.5f), confetti,
        ];
    }

    /// <summary>
    /// Starts the bursts. When the node only moves to another place because the window has changed, they aren't
    /// repeated, except for fireworks that don't end.
    /// </summary>
    protected override void OnShow()
    {
        if (celebrationSize == CelebrationSize.Most || !App.Current.HasNewSize) Start(Play());
    }

    private Steps Play()
    {
        Tween(.35f, t => Scale = .5f + .5f * t, Ease.OutBack);
        if (celebrationSize == CelebrationSize.Little)
        {
            Burst(V(.5f, .5f), 22, 1.5f);
            yield break;
        }
        yield return Wait.Seconds(.15f);
        foreach (float x in (float[])[.08f, .92f])
            Burst(V(x, .3f), celebrationSize == CelebrationSize.Much ? 26 : 40, 1.7f);
        while (celebrationSize == CelebrationSize.Most)
        {
            yield return Wait.LoopPause(.55f + .5f * App.Current.Random.NextSingle());
            Burst(V(App.Current.Random.NextSingle(), -.25f + .3f * App.Current.Random.NextSingle()), 24, 1);
        }
    }

    /// <param name="relativePosition">(0, 0) is the upper left corner, (1, 1) the lower right one.</param>
    private void Burst(Vector2 relativePosition, int count, float speed) =>
        confetti.Burst(relativePosition * ActualSize, count, speed * ActualSize.X, 26, 1.6f, Palette.Confetti);
}
