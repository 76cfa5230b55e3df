using static Zimoweave.TutorialType;

namespace Zimoweave;

// Four short tutorials, each of which is shown when it is due.
public sealed partial class RavudadePopup
{
    /// <summary>The name that the player has written last; null until there is one.</summary>
    private string? enteredName;
    /// <summary>True while the tutorial waits for a name.</summary>
    private bool asksForName;

    /// <summary>Returns Zimo's place while he talks about the pet. In a wide window he stands close to it.</summary>
    private Vector2 GetZimoPlaceByPet() => HasTaskColumn ? GetZimoPlaceByTasks() : new(IsWide ? 230 : 0, 0);
    private Vector2 GetZimoPlaceByTasks() => IsWide || HasTaskColumn ? new(taskArea.Bounds.Left - 430, 0)
        : new(0, 20 - footer.ActualSize.Y);

    private (Node, float)[] LightPet() => [(room.PetPlace, PetTutorial.CornersInScene(90))];
    private (Node, float)[] LightMess() => [(room.MessPlace, PetTutorial.CornersInScene(60))];

    private static string GetText(string key) => Text.Tutorials($"ravudade_tut_{key}", Event.NameVariable);
    private static bool IsCompleted(TutorialType type) => Player.IsTutorialCompleted(type);

    /// <summary>
    /// Returns the tutorial that is due now, or null. After the end of the event there is nothing left to learn.
    /// </summary>
    private Steps? GetDueTutorial()
    {
        if (!Data.IsGrowing || !Event.IsInProgress) return null;
        if (!IsCompleted(RavudadeHatching)) return StartHatchingTutorial();
        if (!IsCompleted(RavudadeQuest) && tasks[0].State == PrizeState.Ready) return StartQuestTutorial();
        if (!IsCompleted(RavudadePoop) && room.IsMessy && Pet.isDirty) return StartPoopTutorial();
        if (!IsCompleted(RavudadeHeart) && Data.petLives == 1) return StartOneHeartTutorial();
        return null;
    }

    private Steps RunTutorial(TutorialType type, Func<PetTutorial, Steps> steps)
    {
        canBeClosed = false;
        var tutorial = Add(new PetTutorial());
        yield return Start(steps(tutorial));
        Player.Tutorials.Complete(type);
        yield return Start(tutorial.StepAside());
        tutorial.Remove();
        canBeClosed = true;
    }

    private Steps StartHatchingTutorial() => RunTutorial(RavudadeHatching, IntroducePet);
    private Steps StartQuestTutorial() => RunTutorial(RavudadeQuest, ExplainCare);
    private Steps StartPoopTutorial() => RunTutorial(RavudadePoop, ExplainTidying);

    private Steps StartOneHeartTutorial()
    {
        yield return Start(RunTutorial(RavudadeHeart, ExplainLastHeart));
        OfferSecondChance();
    }

    private Steps ExplainUntilTap(PetTutorial tutorial, string textKey, Func<Vector2> getZimoPlace,
        Func<(Node, float)[]> getSpotlights)
    {
        yield return Start(tutorial.Explain(GetText(textKey), getZimoPlace, getSpotlights));
        yield return Start(tutorial.WaitForTap());
    }

    private Steps IntroducePet(PetTutorial tutorial)
    {
        yield return Start(ExplainUntilTap(tutorial, "new_pet", GetZimoPlaceByPet, LightPet));
        yield return Start(tutorial.Explain(GetText("name_pet"), GetZimoPlaceByPet,
            () => [(namePlate, namePlate.Radius)]));
        tutorial.PointAt(namePlate.NameField, () => { if (enteredName == null) namePlate.NameField.Focus(); });
        asksForName = true;
        while (true)
        {
            enteredName = null;
            yield return Wait.Until(() => enteredName != null);
            // An empty name doesn't count, and neither does the default one.
            if (enteredName is not ("" or RavudadePlayerData.NoName)) break;
            namePlate.NameField.Text = "";
            namePlate.NameField.Focus();
        }
        asksForName = false;
        Event.NamePet(enteredName!);
        Refresh();
        yield return Start(ExplainUntilTap(tutorial, "nurture_pet", GetZimoPlaceByTasks,
            () => [(tasks[0].Parent!, 60), .. tasks.Select(task => (task.Badge, 46f))]));
        isJustHatched = false;
        Refresh();
        canBeClosed = true;  // players who leave now will see the whole tutorial again
        yield return Start(ExplainUntilTap(tutorial, "pet_hungry", GetZimoPlaceByTasks, () => [(status.Parent!, 38)]));
    }

    private Steps ExplainCare(PetTutorial tutorial)
    {
        yield return Start(ExplainUntilTap(tutorial, "button_on", GetZimoPlaceByTasks, () => [(tasks[0], 60)]));
        yield return Start(tutorial.Explain(GetText("lets_feed"), GetZimoPlaceByTasks, () => [(tasks[0], 60)]));
        tutorial.PointAt(tasks[0], () => CareFor(tasks[0]));
        yield return Wait.Until(() => IsBusy);
        yield return Start(tutorial.StepAside());
        yield return Wait.Until(() => !IsBusy);
        yield return Start(ExplainUntilTap(tutorial, "daily_tasks", GetZimoPlaceByPet,
            () => [(prizeTrack.Parent!, 48)]));
        room.Pet.Play(PetAct.Glad);
        canBeClosed = true;
        if (Event.DayEndTime < Event.RunEndTime)  // on the last day, the player can't come back tomorrow
            yield return Start(ExplainUntilTap(tutorial, "end", GetZimoPlaceByPet, LightPet));
    }

    private Steps ExplainLastHeart(PetTutorial tutorial)
    {
        yield return Start(tutorial.Explain(GetText("heart"), GetZimoPlaceByPet, LightPet));
        tutorial.PointAt(room.PetPlace);
        yield return Start(tutorial.WaitForTap());
    }

    private Steps ExplainTidying(PetTutorial tutorial)
    {
        yield return Start(tutorial.Explain(GetText("poop"), GetZimoPlaceByPet, LightMess));
        tutorial.PointAt(room.MessPlace, () => room.Tidy());
        yield return Wait.Until(() => !room.IsMessy);
    }
}
