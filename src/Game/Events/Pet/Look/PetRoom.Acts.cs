namespace Zimoweave;

/// <summary>
/// The animations in which the pet eats, plays and takes a shower, with all the things that it needs for them.
/// </summary>
public sealed partial class PetRoom
{
    private Routine? animation;

    /// <summary>
    /// Starts an animation and returns it. It ends when all things are back in their places. Only one can run at a
    /// time: if there is one already, that one is returned.
    /// </summary>
    public Routine Play(PetAct act)
    {
        if (animation.IsRunning) return animation;
        if (!isMuddy) Pet.SetHat(null);
        animation = Start(act switch
        {
            PetAct.Eat => Eat(),
            PetAct.Play => PlayBall(),
            PetAct.Shower => TakeShower(),
            _ => PlayAct(act),
        });
        return animation;
    }

    private Steps PlayAct(PetAct act)
    {
        yield return Pet.Play(act);
    }

    private Steps Eat()
    {
        food.Active = true;
        Pet.GazeTarget = null;
        yield return MoveBowl(V(0, 150) - bowlPosition, .42f);
        var petRoutine = Pet.Play(PetAct.Eat);
        Pet.Say(PetVoice.Eat);
        foreach (float foodLeft in (float[])[.62f, 0])
        {
            yield return Wait.Seconds(.14f);
            Start(FlyBite());
            yield return Wait.Seconds(.28f);
            float startScale = food.Scale;
            food.Tween(.2f, t => food.Scale = startScale + (foodLeft - startScale) * t);
            crumbs.Burst(V(0, -20), 12, 420, 17, .7f, Palette.Coral, Palette.Sun, Palette.Leaf, Palette.Grape);
            yield return Wait.Seconds(.6f);
        }
        yield return petRoutine;
        food.Active = false;
        food.Scale = 1;
        yield return MoveBowl(default, .4f);
    }

    /// <summary>Lets a bite fly from the bowl into the pet's mouth.</summary>
    private Steps FlyBite()
    {
        Vector2 from = bowl.Offset + bowl.Translation - V(0, 90), to = V(0, Pet.MouthY);
        bite.Active = true;
        yield return bite.Tween(.26f, t =>
        {
            bite.Translation = Vector2.Lerp(from, to, t) - V(0, 130 * t * (1 - t) * 4);
            bite.Rotation = 4 * t;
            bite.Scale = 1 - .45f * t * t;
        }, Ease.Linear);
        bite.Active = false;
    }

    private Tween MoveBowl(Vector2 to, float seconds)
    {
        var from = bowl.Translation;
        return bowl.Tween(seconds, t =>
            bowl.Translation = Vector2.Lerp(from, to, t) - V(0, 46 * MathF.Sin(t * MathF.PI)), Ease.InOut);
    }

    /// <summary>Lets the ball fly to the pet's head, up, down to the head again, and back to its place.</summary>
    private Steps PlayBall()
    {
        var petRoutine = Pet.Play(PetAct.Play);
        Pet.Say(PetVoice.Play);
        Vector2 ground = ball.Offset, head = V(0, Pet.TopY - 146);  // the pet jumps towards the ball
        yield return FlyBall(ground, head, 190, .55f);
        yield return FlyBall(head, head, 250, .74f);
        yield return FlyBall(head, ground - V(80, 0), 150, .62f);
        yield return FlyBall(ground - V(80, 0), ground, 60, .34f);
        yield return petRoutine;
    }

    private Tween FlyBall(Vector2 from, Vector2 to, float height, float seconds) => ball.Tween(seconds, t =>
    {
        var position = Vector2.Lerp(from, to, t) - V(0, height * 4 * t * (1 - t));
        ball.Translation = position - ball.Offset;
        ball.Rotation += .09f;
        float heightFraction = Math.Clamp((ball.Offset.Y - position.Y) / 700, 0, 1);
        ballShadow.Translation = V(position.X - ballPosition.X, -60 * heightFraction);
        ballShadow.Scale = 1 - .4f * heightFraction;
        ballShadow.Opacity = 1 - .7f * heightFraction;
    }, Ease.Linear);

    /// <summary>Lets the pet hop into the tub, where a small cloud rains on it.</summary>
    private Steps TakeShower()
    {
        float tubScale = MathF.Max(.84f, Pet.Shape.WaistWidth / 62) / TubScale;  // a broad pet needs a larger tub
        var start = Pet.Translation;
        Pet.TakePose(PetPose.Leap, .2f);
        Pet.Tween(.5f, t => Pet.Translation = V(0, -210 * MathF.Sin(t * MathF.PI) + 26 * t), Ease.Linear);
        tubFront.Order = LayerOrder.InFrontOfPet;
        yield return MoveTub(V(0, 78) - tubPosition, 1, tubScale, .42f);
        float cloudY = Pet.TopY - 235;
        StartRain(cloudY);
        Pet.SetHat(c => PetThings.DrawFoam(c, colours, 62));
        isMuddy = false;
        Pet.Say(PetVoice.Shower);
        yield return Pet.Play(PetAct.Shower);
        Pet.SetHat(null);
        StopRain(cloudY);
        Pet.TakePose(PetPose.Leap, .2f);
        Pet.Tween(.42f, t => Pet.Translation = start - V(0, 210 * MathF.Sin(t * MathF.PI) - 26 * (1 - t)), Ease.Linear);
        yield return MoveTub(default, tubScale, 1, .45f);
        tubFront.Order = LayerOrder.Room;
        foam.Active = false;
        cloud.Active = false;
        Pet.Play(PetAct.Glad);
    }

    private Tween MoveTub(Vector2 to, float startScale, float endScale, float seconds)
    {
        PuppetPart[] tub = [tubInside, tubFront];
        var from = tubInside.Translation;
        return Tween(seconds, t =>
        {
            foreach (var part in tub)
            {
                part.Translation = Vector2.Lerp(from, to, t);
                part.Scale = startScale + (endScale - startScale) * t;
            }
        }, Ease.InOut);
    }

    /// <summary>Lets the cloud come down above the tub and rain, and the tub foam.</summary>
    private void StartRain(float cloudY)
    {
        crumbs.Burst(V(0, -90), 30, 760, 22, .8f, new(0xFF9FE2FF), SKColors.White);
        foam.Active = true;
        cloud.Active = true;
        foam.GrowIn(.5f);
        cloud.Tween(.4f, t => cloud.Translation = V(0, (cloudY - HiddenCloudY) * t), Ease.OutBack);
        water.CloudY = cloudY + 50;
        water.Tween(.5f, t => water.Strength = t, delay: .3f);
    }

    private void StopRain(float cloudY)
    {
        water.Strength = 0;
        cloud.Tween(.4f, t => cloud.Translation = V(0, (cloudY - HiddenCloudY) * (1 - t)), Ease.In);
        foam.Tween(.3f, t => foam.Scale = 1 - t);
    }
}
