namespace Zimoweave;

/// <summary>The animations in which the pet hatches and grows.</summary>
public sealed partial class PetRoom
{
    /// <summary>How high the pet sits in its shell, so that it can look over the edge.</summary>
    private const float HeightInShell = 74;

    private PetEgg? egg;

    /// <summary>Puts an egg in the pet's place.</summary>
    public void LayEgg()
    {
        egg = Add(new PetEgg(Pet.Shape.Kind, PetSize)
        {
            Anchor = Place.TopLeft, Pivot = PetEgg.Feet, Order = LayerOrder.InFrontOfPet,
        });
        Pet.Active = false;
    }

    /// <summary>Opens the egg, and the pet appears.</summary>
    public Steps Hatch()
    {
        if (egg == null || egg.Ended) LayEgg();
        var shell = egg!;
        yield return Start(shell.Hatch());
        shell.Open();
        Pet.Active = true;
        Pet.Translation = V(0, -HeightInShell);
        Pet.SetHat(c => PetShell.DrawCap(c, Pet.Shape.Recipe));
        BurstConfetti(Pet.Shape.Recipe);
        Pet.Say(PetVoice.Hatch);
        yield return Wait.Seconds(1);  // the pet sits in its shell, and looks at the world
        var petRoutine = Pet.Play(PetAct.Hatch);
        yield return Wait.Seconds(.3f);
        shell.Start(shell.RemoveShell());
        Pet.Tween(.3f, t => Pet.Translation = V(0, -HeightInShell * (1 - t)));
        yield return petRoutine;
    }

    /// <summary>Lets the pet wave and jump for joy, without the last piece of shell on its head.</summary>
    public Steps Greet()
    {
        Pet.Say(PetVoice.Greet);
        yield return Pet.Play(PetAct.Wave);
        var petRoutine = Pet.Play(PetAct.Glad);
        yield return Wait.Seconds(.3f);
        Pet.SetHat(null);
        BurstConfetti(Pet.Shape.Recipe);
        yield return petRoutine;
    }

    /// <summary>Lets the pet tremble, until it is suddenly bigger. It can still be recognised.</summary>
    public Steps Grow(PetAge age)
    {
        var oldShape = Pet.Shape;
        float oldTopY = Pet.TopY;
        if (!isMuddy) Pet.SetHat(null);
        Pet.TakePose(PetPose.Dry with { Stretch = -.16f }, .3f);
        yield return Pet.Tween(.9f, t => Pet.Scale = 1 + .05f * t * MathF.Sin(t * 40), Ease.Linear);
        BurstConfetti(oldShape.Recipe);
        ReplacePet(new Pet(oldShape.Kind, age, PetSize));
        Pet.Say(PetVoice.Hatch);
        float previousScale = oldTopY / Pet.TopY;
        Pet.Origin = Pet.Feet;
        Pet.Tween(.4f, t => Pet.Scale = previousScale + (1 - previousScale) * t, Ease.Back(2.4f));
        yield return Pet.Play(PetAct.Hatch);
    }

    private void BurstConfetti(PetRecipe recipe) =>
        crumbs.Burst(V(0, -230), 54, 1000, 28, 1.1f, recipe.Skin, recipe.Trim, recipe.Belly, SKColors.White);
}
