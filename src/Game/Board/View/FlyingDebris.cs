namespace Zimoweave;

/// <summary>A small icon, such as a leaf or a flake, that flies off an obstacle that was hit.</summary>
internal sealed class FlyingDebris(string icon, float angle, float reach = 70) : Icon(icon, 44)
{
    protected override void OnShow() => Start(FlyOff());

    private Steps FlyOff()
    {
        Touchable = false;
        var offset = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * reach;
        yield return Tween(.6f, t =>
        {
            Translation = offset * t + new Vector2(0, 60 * t * t);
            Rotation = angle + 2 * t;
            Opacity = 1 - t * t;
        }, Ease.Linear);
        Remove();
    }
}
