using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The animations in which the pet eats, plays and takes a shower, with all the things that it needs for them.
/// </summary>
public sealed partial class PetRoom
{
    private Routine? show;

    /// <summary>
    /// Starts an animation and returns it. It ends when all things are back in their places. Only one can run at a
    /// time: if there is one already, that one is returned.
    /// </summary>
    public Routine Play(PetAct act)
    {
        if (show is { Ended: false }) return show;
        if (!isMuddy) Pet.Wear(null);
        show = Start(act switch
        {
            PetAct.Eat => Eat(),
            PetAct.Play => PlayBall(),
            PetAct.Shower => TakeShower(),
            _ => PlayAct(act),
        });
        return show;
    }

    private Steps PlayAct(PetAct act)
    {
        yield return Pet.Play(act);
    }

    private Steps Eat()
    {
        food.Active = true;
        Pet.GazeTarget = null;
        yield return MoveThing(bowl, V(0, 150) - bowlAt, .42f);
        var show = Pet.Play(PetAct.Eat);
        Pet.Say(PetVoice.Eat);
        foreach (float left in (float[])[.62f, 0])
        {
            yield return Wait.Seconds(.14f);
            Start(Feed());
            yield return Wait.Seconds(.28f);
            float full = food.Scale;
            food.Tween(.2f, t => food.Scale = full + (left - full) * t);
            crumbs.Burst(V(0, -20), 12, 420, 17, .7f, Palette.Coral, Palette.Sun, Palette.Leaf, Palette.Grape);
            yield return Wait.Seconds(.6f);
        }
        yield return show;
        food.Active = false;
        food.Scale = 1;
        yield return MoveThing(bowl, default, .4f);
    }

    /// <summary>Lets a bite fly from the bowl into the pet's mouth.</summary>
    private Steps Feed()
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

    private static Tween MoveThing(PuppetPart thing, Vector2 to, float seconds)
    {
        var from = thing.Translation;
        return thing.Tween(seconds, t =>
            thing.Translation = Vector2.Lerp(from, to, t) - V(0, 46 * MathF.Sin(t * MathF.PI)), Ease.InOut);
    }

    /// <summary>Lets the ball fly to the pet's head, up, down to the head again, and back to its place.</summary>
    private Steps PlayBall()
    {
        var show = Pet.Play(PetAct.Play);
        Pet.Say(PetVoice.Play);
        Vector2 rest = ball.Offset, head = V(0, Pet.Top - 146);                    // the pet jumps towards the ball
        yield return Fly(rest, head, 190, .55f);
        yield return Fly(head, head, 250, .74f);
        yield return Fly(head, rest - V(80, 0), 150, .62f);
        yield return Fly(rest - V(80, 0), rest, 60, .34f);
        yield return show;
    }

    private Tween Fly(Vector2 from, Vector2 to, float high, float seconds) => ball.Tween(seconds, t =>
    {
        var at = Vector2.Lerp(from, to, t) - V(0, high * 4 * t * (1 - t));
        (ball.Translation, ball.Rotation) = (at - ball.Offset, ball.Rotation + .09f);
        float up = Math.Clamp((ball.Offset.Y - at.Y) / 700, 0, 1);
        ballShadow.Translation = V(at.X - ballAt.X, -60 * up);
        ballShadow.Scale = 1 - .4f * up;
        ballShadow.Opacity = 1 - .7f * up;
    }, Ease.Linear);

    /// <summary>Lets the pet hop into the tub, where a small cloud rains on it.</summary>
    private Steps TakeShower()
    {
        PuppetPart[] tub = [tubInside, tubFront];
        float size = MathF.Max(.84f, Pet.Shape.WaistWidth / 62) / TubSize;
        var home = Pet.Translation;
        Pet.TakePose(PetPose.Leap, .2f);
        Pet.Tween(.5f, t => Pet.Translation = V(0, -210 * MathF.Sin(t * MathF.PI) + 26 * t), Ease.Linear);
        tubFront.Order = 3;
        yield return Move(tub, V(0, 78) - tubAt, 1, size, .42f);
        crumbs.Burst(V(0, -90), 30, 760, 22, .8f, new(0xFF9FE2FF), SKColors.White);
        foam.Active = true;
        cloud.Active = true;
        foam.Tween(.5f, t => foam.Scale = t, Ease.OutBack);
        float low = Pet.Top - 235;
        cloud.Tween(.4f, t => cloud.Translation = V(0, (1500 + low) * t), Ease.OutBack);
        water.From = low + 50;
        water.Tween(.5f, t => water.Strength = t, delay: .3f);
        Pet.Wear(c => PetThings.Foam(c, colours, 62));
        isMuddy = false;
        Pet.Say(PetVoice.Shower);
        yield return Pet.Play(PetAct.Shower);
        Pet.Wear(null);
        water.Strength = 0;
        cloud.Tween(.4f, t => cloud.Translation = V(0, (1500 + low) * (1 - t)), Ease.In);
        foam.Tween(.3f, t => foam.Scale = 1 - t);
        Pet.TakePose(PetPose.Leap, .2f);
        Pet.Tween(.42f, t => Pet.Translation = home - V(0, 210 * MathF.Sin(t * MathF.PI) - 26 * (1 - t)), Ease.Linear);
        yield return Move(tub, default, size, 1, .45f);
        tubFront.Order = 0;
        foam.Active = false;
        cloud.Active = false;
        Pet.Play(PetAct.Glad);
    }

    private Tween Move(PuppetPart[] tub, Vector2 to, float before, float after, float seconds)
    {
        var from = tub[0].Translation;
        return Tween(seconds, t =>
        {
            foreach (var part in tub)
            {
                part.Translation = Vector2.Lerp(from, to, t);
                part.Scale = before + (after - before) * t;
            }
        }, Ease.InOut);
    }
}
