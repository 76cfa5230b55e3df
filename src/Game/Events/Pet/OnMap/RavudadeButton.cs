namespace Zimoweave;

/// <summary>
/// The picture on the pet's button: a rocking egg, the pet at its current age, or its ghost. A blinking bubble shows
/// what the pet wants.
/// </summary>
public sealed class RavudadeButton : Node
{
    private const float PetSize = 104, BlinkSeconds = .5f;
    private readonly Box needBubble = new()
    {
        Size = 58, Radius = 29, Fill = Palette.Paper, Shadow = 6, Active = false,
        Anchor = Place.TopRight, Pivot = Place.Center, Offset = new(-4, 8),
    };
    private (PetAge Age, bool IsHatched, bool IsDead)? shownState;
    private Node? pet;

    private static RavudadeController Event => EventsManager.Get<RavudadeController>();
    private static RavudadePlayerData Data => Event.PlayerData;

    public RavudadeButton()
    {
        Size = PetSize;
        Offset = new(0, -8);
        Touchable = false;
        Add(needBubble);
    }

    protected override void OnEnter() => Listen(GameManager.PlayerMapStateEntered, () => Start(ShowTasks()));
    protected override void OnShow() => Start(RefreshStatus());

    private Steps RefreshStatus()
    {
        bool isOn = false;
        while (true)
        {
            ShowPet();
            ShowNeed(isOn);
            yield return Wait.LoopPause(BlinkSeconds);
            isOn = !isOn;
        }
    }

    private void ShowPet()
    {
        var state = (Data.Age, Data.isHatched, Data.petDead);
        if (shownState == state) return;
        shownState = state;
        pet?.Remove();
        if (Event.isEventActive && Data.isHatched)
            pet = Add(new PetPortrait(Event.PetType, Data.Age, PetSize, Data.petDead), at: 0);
        else pet = Add(new PetEgg(Event.PetType, PetSize), at: 0);
    }

    private void ShowNeed(bool isOn)
    {
        var need = FindNeed();
        needBubble.Active = Event.isEventActive && (Data.petDead || need != null && isOn);
        if (!needBubble.Active) return;
        needBubble.ReplaceChildren(need is { } care ? new CareIcon(care, 46)
            : new Icon(isOn ? "red-heart" : "broken-heart", 42));
    }

    /// <summary>
    /// Returns the first thing that a growing pet wants, or null if it is content. After the end of the event, the pet
    /// can only get care that the player has already earned.
    /// </summary>
    private static Care? FindNeed()
    {
        if (!Data.IsGrowing) return null;
        foreach (var care in Enum.GetValues<Care>())
            if (Event.currentPet.Wants(care) && (Event.IsInProgress || Data.IsQuestCompleted(care))) return care;
        return null;
    }

    /// <summary>Shows which tasks have advanced since the player was last on the map.</summary>
    internal Steps ShowTasks()
    {
        if (!IsVisible || Event.AdvancedTasks.ToArray() is not { Length: > 0 } advancedTasks) yield break;
        var strip = Add(new PetTaskStrip(advancedTasks));
        Event.ResetPreviousQuestScores();
        yield return Start(strip.FillUp());
        strip.Remove();
    }
}
