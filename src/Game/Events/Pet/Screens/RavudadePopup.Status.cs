namespace Zimoweave;

// Shows the current state of the pet: its hearts and needs, the tasks and the time.
public sealed partial class RavudadePopup
{
    /// <summary>Updates everything from the saved data.</summary>
    private void Refresh()
    {
        namePlate.Lives = Data.petLives;
        if (!namePlate.NameField.IsFocused) namePlate.NameField.Text = Data.petName;
        ShowGrowth();
        SetupStatusIndicators();
        SetupQuestButtons();
        SetupTimer();
    }

    private void ShowGrowth()
    {
        prizeTrack.Parent!.Active = Data.IsGrowing;
        prizeTrack.Reached = Data.milestonesPassed + Event.NormalizeScore(Data.totalScore, Data.milestonesPassed);
        foreach (var (i, milestone) in milestones.Index())
        {
            milestone.Show(isReached: i < Data.milestonesPassed, isSecret: i > Data.milestonesPassed);
            SetProgressText(i, isNext: i == Data.milestonesPassed);
        }
    }

    /// <summary>
    /// Shows how much care a prize takes. For the next prize it also shows how much there was already.
    /// </summary>
    private void SetProgressText(int milestone, bool isNext) =>
        prizeTrack.SetCaption(milestone, (isNext ? $"{Data.totalScore}/" : "") + Event.Milestones[milestone].Key);

    private void SetupStatusIndicators()
    {
        bool showsNeeds = Event.IsInProgress && Data is { IsGrowing: true, isHatched: true } && !isJustHatched;
        bool isHungry = showsNeeds && Pet.isHungry, isBored = showsNeeds && Pet.isBored;
        room.ShowNeeds(isHungry, isBored, showsNeeds && Pet.isDirty);
        if (Data.poopRemoved) room.IsMessy = false;
        room.Pet.Mood = isHungry || isBored ? PetAct.Sad : PetAct.Glad;
    }

    /// <summary>
    /// Updates the cards of the tasks. After the end of the event, only care that was already earned can be given.
    /// </summary>
    private void SetupQuestButtons()
    {
        foreach (var task in tasks)
        {
            task.Refresh(Pet.Wants(task.Care));
            task.Active = Data.IsGrowing && (Event.IsInProgress || task.State == PrizeState.Ready);
        }
        var next = Array.Find(tasks, task => task.State == PrizeState.Ready);
        foreach (var task in tasks) task.InvitesTap = task == next;
        Event.UpdateQuestSaveOnPopupEnter();
    }

    private void SetupTimer()
    {
        dayCountdown?.End();
        status.Parent!.Active = !Data.petDead && !isJustHatched;
        if (Event.DayEndTime is { } end)
            dayCountdown = CountDownTo(end, () => Start(CloseAtMidnight()), ShowTimeLeft, clock: () => Util.DateUtcNow);
        else status.Text = Text.LiveOps(Data.allRewardsClaimed ? "ravudade_pet_grown" : "ravudade_over",
            Event.NameVariable);
    }

    /// <summary>
    /// Shows how long the pet can still be fed, or when the next tasks come. On the last day the event ends before
    /// midnight, and no more tasks come.
    /// </summary>
    private void ShowTimeLeft(TimeSpan timeUntilMidnight)
    {
        bool isLastDay = Event.RemainingTime < timeUntilMidnight;
        string time = Util.TimeSpanToString(isLastDay ? Event.RemainingTime : timeUntilMidnight);
        if (Pet.isHungry) status.Text = Text.LiveOps("ravudade_timer_to_feed", Event.NameVariable, ("TIME", time));
        else if (isLastDay) status.Text = Text.Misc("active_until", ("TIMER", time));
        else status.Text = Text.LiveOps("ravudade_timer_to_reset", ("TIME", time));
    }

    /// <summary>Closes the popup because the day is over, after everything that is still running has ended.</summary>
    private Steps CloseAtMidnight()
    {
        yield return Wait.Until(() => !IsBusy && !IsTutorialOrOfferRunning && IsInFront);
        Close();
    }
}
