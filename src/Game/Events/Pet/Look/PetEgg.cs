namespace Zimoweave;

/// <summary>
/// An egg with a pet inside. It rocks now and then, and whenever it is touched. <see cref="Hatch"/> lets it crack and
/// shows an eye in the hole; <see cref="Open"/> opens it.
/// </summary>
public sealed class PetEgg : Camera
{
    public static readonly Vector2 Feet = V(.5f, 430f / 480);

    private readonly PuppetPart egg, wholeShell, lowerShell, lid, eye, opening, shard;
    private readonly PuppetPart[] cracks;
    private readonly Swing rockSwing = new(15, .1f), eyeSwing = new(9, .8f);
    private float time, secondsToKnock = 1.4f, eyeTarget;

    public PetEgg(RavudadePetType kind, float size)
    {
        Width = size;
        Height = size * 480 / 440;
        FitArea = new(-220, -430, 220, 50);
        var recipe = PetRecipe.Of(kind);
        var baby = new PetShape(kind, PetAge.Baby);
        Add(new PuppetPart(0, 0, c => c.Shadow(-4, 96, .34f)));
        egg = Add(new PuppetPart(0, 0));
        lowerShell = egg.Add(new PuppetPart(0, 0, c => PetShell.DrawLowerHalf(c, recipe)) { Active = false });
        lid = egg.Add(new PuppetPart(0, 0, c => PetShell.DrawLid(c, recipe)) { Active = false });
        wholeShell = egg.Add(new PuppetPart(0, 0, c => PetShell.DrawFullShell(c, recipe)));
        cracks = [.. Enumerable.Range(0, 3)
            .Select(i => wholeShell.Add(new PuppetPart(0, 0, c => PetShell.DrawCrack(c, i))))];
        var hole = PetShell.Hole;
        opening = wholeShell.Add(new PuppetPart(hole.X, hole.Y, c => PetShell.DrawOpening(c, recipe)));
        eye = opening.Add(new PuppetPart(0, 2, c => PetBody.DrawEye(c, baby)));
        shard = egg.Add(new PuppetPart(hole.X, hole.Y, c => PetShell.DrawShard(c, recipe)) { Active = false });
        ShowCracks(0);
    }

    /// <summary>Lets the egg rock, as if the pet knocked from inside.</summary>
    private void Knock(float speed = 2.6f) => rockSwing.Push(rockSwing.Value > 0 ? speed : -speed);

    private static void PlayKnockSound() => AudioManager.Instance.PlaySound(AudioType.Pet_EggKnock);

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        time += delta;
        secondsToKnock -= delta;
        if (secondsToKnock < 0)
        {
            secondsToKnock = 2.5f + 2 * App.Current.Random.NextSingle();
            Knock(1.5f);
        }
        float lean = rockSwing.Follow(0, delta);
        egg.Rotation = lean;
        egg.Translation = V(lean * 46, 0);  // the egg rolls on its round bottom
        egg.Squash(.012f * MathF.Sin(time * 2.2f) - MathF.Abs(lean) * .08f);
        eye.Translation = V(eyeSwing.Follow(eyeTarget, delta), 1.5f * MathF.Sin(time));
        bool isBlinking = time % 1.9f < .12f;
        eye.Stretch(1, isBlinking ? .1f : 1);
    }

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == TouchPhase.Press)
        {
            Knock();
            PlayKnockSound();
        }
        return touch.Phase == TouchPhase.Press;
    }

    protected override bool IsClickable => true;

    /// <summary>
    /// Shows how far the egg has cracked: 0 for whole, 3 for full of cracks, 4 for a hole with an eye in it.
    /// </summary>
    private void ShowCracks(int step)
    {
        for (int i = 0; i < cracks.Length; i++) cracks[i].Active = i < step;
        opening.Active = step > 3;
    }

    /// <summary>Lets the egg crack three times, then an eye looks out, and then the egg trembles.</summary>
    public Steps Hatch()
    {
        secondsToKnock = 60;  // the egg doesn't knock by itself while it hatches
        for (int i = 0; i < 3; i++)
        {
            Knock(3 + i);
            PlayKnockSound();
            ShowCracks(i + 1);
            yield return Wait.Seconds(.5f - .06f * i);
        }
        ShowCracks(4);
        shard.Active = true;
        Start(DropPiece(shard, V(70, 196), 1.9f));
        foreach (float target in (float[])[-11, 11, 0])
        {
            eyeTarget = target;
            yield return Wait.Seconds(.5f);
        }
        yield return egg.Tween(.5f, t => egg.Translation = V(7 * MathF.Sin(t * 40) * t, 0));
    }

    /// <summary>
    /// Lets the lid fly off. The lower half stays, because the pet still sits in it. The pet has to appear in the same
    /// frame, or the egg would look whole again for a moment.
    /// </summary>
    public void Open()
    {
        wholeShell.Active = false;
        lowerShell.Active = true;
        lid.Active = true;
        Start(DropPiece(lid, V(-240, -190), -2.4f));
    }

    /// <summary>Removes the lower half of the shell, after the pet has left it.</summary>
    public Steps RemoveShell()
    {
        yield return Start(DropPiece(lowerShell, V(0, 30), 0));
        Remove();
    }

    private static Steps DropPiece(PuppetPart piece, Vector2 path, float angle)
    {
        yield return piece.Tween(.55f, t =>
        {
            piece.Translation = V(path.X * t, path.Y * t * t - 70 * MathF.Sin(t * MathF.PI));
            piece.Rotation = angle * t;
            piece.Opacity = MathF.Min(1, 3 - 3 * t);
        });
        piece.Active = false;
    }
}
