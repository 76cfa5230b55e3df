namespace Zimoweave;

/// <summary>The popup with the pet in its room, and the tasks that earn care for it.</summary>
public sealed partial class RavudadePopup : PopupBase
{
    private const float Edge = 44, Gap = 20, StatusHeight = 76;
    private const int EveningHour = 20, MorningHour = 6;

    private readonly PetNamePlate namePlate;
    private readonly Label status = new() { FontSize = 44 };
    private readonly QuestBarElement[] tasks;
    private readonly Node header = new() { Layout = Layout.Column(Gap) };
    private readonly Node roomHolder = new() { Size = Length.Fill };
    private readonly Node taskArea = new(), footer = new() { Layout = Layout.Column(Gap) };
    private PetMilestone[] milestones = [];
    private PrizeTrack prizeTrack = null!;
    private PetRoom room = null!;
    private Countdown? dayCountdown;
    private Routine? petAnimation, tutorialOrOffer;

    private static RavudadeController Event => EventsManager.Get<RavudadeController>();
    private static RavudadePlayerData Data => Event.PlayerData;
    private static RavudadePet Pet => Event.currentPet;

    /// <summary>True while the pet does something that the player should see to its end.</summary>
    private bool IsBusy => petAnimation.IsRunning;
    protected override bool ClosesForSync => !IsBusy;
    /// <summary>True while a tutorial or an offer is running.</summary>
    private bool IsTutorialOrOfferRunning => tutorialOrOffer.IsRunning;

    public RavudadePopup()
    {
        namePlate = new PetNamePlate(Rename);
        tasks = [.. Enum.GetValues<Care>().Select(care =>
            new QuestBarElement(care, CareFor, care => OpenOver(PopupType.RavudadeSpeedUpConfirmation, care)))];
        taskArea.ReplaceChildren(tasks);
    }

    protected override void AfterOnSnow(object? param)
    {
        lastChanceAutoShow = param is RavudadeController.OpenWithOffer;
        Event.OnPopupOpened();
    }

    protected override Node Build()
    {
        milestones = [.. Event.Milestones.Select((prize, i) =>
            new PetMilestone(Event.PetType, (PetAge)Math.Min(i + 1, (int)PetAge.Adult), prize.Value))];
        prizeTrack = new PrizeTrack(
            [.. Event.Milestones.Zip(milestones, (prize, milestone) => new PrizeStop($"{prize.Key}", milestone))],
            step: MathF.Min(300, 900f / milestones.Length), laneWidth: PetMilestone.Side);
        var growthCard = new Box
        {
            Fill = Palette.Glass, Radius = 48, Shadow = 12, Padding = new(44, 20, 0, 18), Children = [prizeTrack],
        };
        var statusCard = new Box
        {
            Height = StatusHeight, Fill = Palette.Glass, Radius = 38, Shadow = 10, Padding = (34, 0),
            Children = [status],
        };
        header.ReplaceChildren(namePlate, growthCard);
        footer.ReplaceChildren(statusCard, taskArea);
        room = roomHolder.Add(LoadPet());
        if (!Data.isHatched)
        {
            room.LayEgg();
            foreach (var part in (Node[])[header, footer])
            {
                part.Opacity = 0;
                part.Touchable = false;
            }
        }
        Listen(Event.stateChanged, () => { if (!IsBusy) Refresh(); });
        return FillScreen(
        [
            roomHolder, header, footer,
            RoundButton.ScreenInfo(() => OpenOver(PopupType.RavudadeInfo), Edge),
            RoundButton.ScreenClose(CloseIfInFront, Edge),
            .. When(DebugLogger.IsDebugActive, SetUpDebugButtons),
        ]);
    }

    /// <summary>
    /// Closes the popup. Does nothing if the same tap has just ended the writing of a name, because the question about
    /// that name comes first.
    /// </summary>
    private void CloseIfInFront()
    {
        if (IsInFront) Close();
    }

    /// <summary>Creates the room as it is now: by day or by night, and with the pet or its ghost.</summary>
    private static PetRoom LoadPet()
    {
        bool isNight = Util.DateNow.Hour is >= EveningHour or < MorningHour;
        return new PetRoom(new Pet(Event.PetType, Data.Age, PetRoom.PetSize, Data.petDead), isNight || Data.petDead)
        {
            Tidied = Pet.RemovePoop,
        };
    }

    private static void PlayMusic() =>
        AudioManager.Instance.PlayMusic(Data.petDead ? AudioType.MUSIC_Ravudade_Dead : AudioType.MUSIC_Ravudade);

    protected override void OnLeave() => AudioManager.Instance.PlayMusic(AudioType.MUSIC_Map);

    /// <summary>Called when the player has written a name. Asks whether the pet is to get it.</summary>
    private void Rename(string name)
    {
        name = name.Trim();
        enteredName = name;
        if (asksForName) return;
        if (name == "") name = RavudadePlayerData.NoName;
        if (name == Data.petName) namePlate.NameField.Text = name;
        else OpenOver(PopupType.RavudadeRename, name);
    }

    // ---- one thing at a time
    protected override void OnArrived() => StartDueStep();

    protected override void OnFocus()
    {
        if (Event.IsInProgress) Event.CheckDay();
        PlayMusic();
        if (!IsBusy)
        {
            bool hasDiedMeanwhile = Data.petDead && !room.Pet.Shape.IsGhost;
            if (hasDiedMeanwhile)
            {
                room = LoadPet();
                roomHolder.ReplaceChildren(room);
            }
            Refresh();
            if (!wasFed) room.IsMessy = !Data.poopRemoved;
        }
        StartDueStep();
    }

    /// <summary>
    /// Starts what is due now: the egg hatches, a ghost comes back to life, or a tutorial or an offer begins. Often
    /// nothing is due.
    /// </summary>
    private void StartDueStep()
    {
        if (IsBusy || IsTutorialOrOfferRunning || popuper.IsTransitioning || IsClosing || !IsInFront) return;
        if (!Data.isHatched) StartAnimation(Hatch());
        else if (!Data.petDead && room.Pet.Shape.IsGhost) StartAnimation(Revive());
        else if ((GetDueTutorial() ?? GetDueOffer()) is { } due) tutorialOrOffer = Start(RunTutorialOrOffer(due));
    }

    /// <summary>Starts an animation, unless one is already running. A tap speeds it up.</summary>
    private void StartAnimation(Steps steps)
    {
        if (!IsBusy) petAnimation = Start(PlayBlocking(steps));
    }

    private Steps PlayBlocking(Steps steps)
    {
        using (BlockInput("the pet is busy", this))
        using (new FastForward(this)) yield return Start(steps);
        petAnimation = null;
        StartDueStep();
    }

    private Steps RunTutorialOrOffer(Steps steps)
    {
        yield return Start(steps);
        tutorialOrOffer = null;
        StartDueStep();
    }
}
