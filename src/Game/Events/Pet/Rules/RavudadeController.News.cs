using Care = Zimoweave.RavudadeQuestType;

namespace Zimoweave;

// What the map has to tell of the pet, and what to say while the game is away.
public sealed partial class RavudadeController
{
    /// <summary>Opens the pet's screen with the offer to save it.</summary>
    internal const string Offer = "last_chance";

    private static RavudadeQuestShowSave Told => SaveSystem.GetData<RavudadeQuestShowSave>();

    /// <summary>An egg that nobody looks after is found by itself.</summary>
    protected override void ShowPopups()
    {
        if (PlayerData.justActivated) base.ShowPopups();
        else if (IsInProgress && !PlayerData.isHatched) Show(Popup, () => isEventActive && !PlayerData.isHatched);
    }

    // ---- its button
    public override bool IsLong => true;
    public override Node MakeSign() => new RavudadeButton();

    /// <summary>Who has nearly come far enough sees the egg already.</summary>
    private bool IsTeased => !isEventActive && EventData is { CustomConditions: { TimeAvailable: true } dates } config
        && dates.TeaserAvailableBeforeLevel && config.Version > PlayerData.version;
    public override bool IsOnMap => isEventActive || IsTeased;
    public override string? Awaits => IsTeased
        ? Text.Misc("level_number", ("number", EventData!.CustomConditions!.RequiredLevel - 1)) : null;

    public override void Open()
    {
        if (isEventActive) base.Open();
        else PopupManager.Instance.ShowPopupNow(PopupType.RavudadeIntro);
    }

    // ---- what levels have moved
    /// <summary>How much of today's tasks is done.</summary>
    public override float? Progress => IsCared ? cares.Average(care => Math.Min(1, PlayerData.Done(care))) : null;
    public override bool IsSeenInLevel => IsCared && PlayerData.eventUnlocked && Moved.Any();

    /// <summary>Tasks that have come on since the player looked.</summary>
    internal IEnumerable<Care> Moved => cares.Where(care => !Told.IsShown(care)
        && PlayerData.QuestScore(care) > PlayerData.PreviousQuestScore(care));

    internal void TasksCounted()
    {
        foreach (var care in cares) PlayerData.PreviousQuestScore(care) = PlayerData.QuestScore(care);
        PlayerData.Save();
    }

    /// <summary>It is the player's turn on the map: they see it beside the pet, and may be asked to come.</summary>
    private Steps ShowNews()
    {
        if (App.Current.Root.Find<RavudadeButton>() is { Shown: true } button)
            yield return button.Start(button.ShowTasks());
        if (Game.mapState != SelectLevelState.Player || PopupManager.Instance.IsAnyPopupOpened()) yield break;
        ShowPopupOnQuestCompleted();
        Game.TryRunNext();
    }

    /// <summary>The player has seen on the map what came in: is there a reason to go to the pet?</summary>
    public void ShowPopupOnQuestCompleted()
    {
        var (data, told) = (PlayerData, Told);
        foreach (var care in (Care[])[Care.Clean, Care.Feed, Care.Play])                // in this order
            if (data.IsQuestCompleted(care) && Tell(ref told.IsShown(care))) return;
        if (data.petDead && Tell(ref told.isPetDeathShown, Offer)) return;
        if (data.petLives == 1 && Tell(ref told.isPetAboutToDieShown, Offer)) return;
        if (cares.Any(care => data.QuestScore(care) > 0)) Tell(ref told.isDailyPopupShown);
    }

    private bool Tell(ref bool wasTold, string? param = null)
    {
        if (wasTold) return false;
        wasTold = true;
        Told.Save();
        Queue.Show(Popup, () => isEventActive, canWait: false, param: param);
        return true;
    }

    /// <summary>The player has seen how far the tasks are: nobody has to tell them.</summary>
    internal void TasksSeen()
    {
        foreach (var care in cares) Told.IsShown(care) |= PlayerData.IsQuestCompleted(care);
        Told.Save();
        TasksCounted();
    }

    // ---- reminders
    public override IEnumerable<Reminder> Reminders =>
    [
        new(28, Beginning, "title_56", "message_56"),
        new(29, IsCared && currentPet.isHungry ? Util.DateUtcNow.Date.AddHours(19) : null, "title_57", "message_57"),
        .. Enumerable.Range(1, 3).Select(hearts => new Reminder(33 - hearts,
            IsCared && PlayerData.petLives == hearts ? PetCalendar.Midnight(PlayerData.lastFed, 2) : null,
            $"title_{61 - hearts}", $"message_{61 - hearts}")),
    ];

    private bool IsCared => IsInProgress && PlayerData.IsGrowing;
}
