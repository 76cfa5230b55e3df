/*
 * Plays the pet event from hatching to grown-up or ghost, using simulated taps, keys and clock
 * jumps, and checks the saved data as well as what is on screen. Begin has to run first, since it
 * sets the clock, the player and the event that the helpers look up. A typical day is
 * PlayFiveLevels, which raises the signals that finish tasks, then VisitPet and CareForPet, then
 * NextDay. The helpers share state through the controller, the popup manager and Now, and they run
 * frames between steps because popups and shows take time.
 */
using Newtonsoft.Json.Linq;
using Care = Zimoweave.RavudadeQuestType;

/// <summary>A week with the pet, played by touches, with the tasks and prizes of the game's own calendar.</summary>
public sealed class PetWeekTests : EventTestBase
{
    private static RavudadeController Event => Event<RavudadeController>();
    private static RavudadePlayerData Data => Event.PlayerData;
    /// <summary>
    /// Null while the popup is closed, despite the exclamation mark; NextDay relies on that to know
    /// whether it must leave first.
    /// </summary>
    private RavudadePopup PetPopup => App.Root.Find<RavudadePopup>()!;
    private static PopupType PopupInFront => PopupManager.Instance.GetCurrentPopupType();

    private void Begin()
    {
        // Noon UTC keeps the clock far from a change of date, so adding one day lands in the
        // middle of the next one.
        Now = new(2026, 3, 7, 12, 0, 0, DateTimeKind.Utc);
        Player.SetLevelAndChapter(40, false);
        Player.Settings.onboardingCompleted = true;
        // First throws if the calendar has no line of this kind, so a missing event fails here and
        // not later in a test.
        Announce(EventName.Ravudade, Config(1, 96, JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .First(line => (string?)line["kind"] == "Ravudade")["config"]!));
    }

    /// <summary>Reports five won levels of 10 x 10 cells, played without boosters.</summary>
    private static void PlayFiveLevels()
    {
        // Raises the signals directly, without loading a level. The five rounds add up to 225 fill
        // moves and 150 cross moves.
        for (int i = 0; i < 5; i++)
        {
            GameManager.OnConsumableSpent.Raise(Consumable.Energy, -Game.GetLevelCost());
            GameManager.OnAfterEndGame.Raise(new LevelStats { passed = true, movesFillMade = 45, movesCrossMade = 30 });
        }
    }

    private void VisitPet()
    {
        // Skips opening if the pet is already in front, so the method can follow itself. Use it
        // only where the pet's popup ends up in front, because the wait that follows insists on
        // that.
        if (PopupInFront != PopupType.Ravudade) Event.Open();
        WaitUntilTouchable();
    }

    private void Tap(string name)
    {
        // Searches just the front popup, so a button of the same name in a covered popup isn't
        // hit. First throws if no visible node has the name.
        var front = PopupManager.Instance.RetrievePopupBaseByType(PopupInFront)!;
        Host.Tap(front.All<Node>().First(node => node.Name == name && node.IsVisible));
        Host.Run(.5f);
    }

    /// <summary>Taps through so many sentences of Zimo, and checks that he is on the screen.</summary>
    private void TapThroughLesson(int sentences = 1)
    {
        for (int i = 0; i < sentences; i++)
        {
            // The lesson may come after a show, hence up to 20 seconds of waiting; on failure the
            // message is the index of the missing sentence.
            Assert.True(Host.RunUntil(() => PetPopup.Find<PetTutorial>()?.Find<TapAnywhere>() != null, 20), $"{i}");
            Assert.InRange(PetPopup.Find<PetTutorial>()!.Find<Zimo>()!.Bounds.MidX, 0, App.ScreenSize.X);
            Host.Tap(PetPopup);
            Host.Run(.2f);
        }
    }

    private void EnterName(string name)
    {
        Host.Run(1);
        // Tapping the box is needed only if it hasn't got the focus yet. Typing adds to text that
        // is already there.
        if (App.Input.FocusedTextBox == null) Tap("name");
        Host.Type(name);
        Host.Press(Key.Enter);
    }

    /// <summary>Waits for all shows and takes all gifts, until the pet can be touched again.</summary>
    private void WaitUntilTouchable()
    {
        Host.Run(1);
        // The condition also acts: at each check it taps a visible "continue" of a reward popup,
        // which would otherwise keep the pet covered. The failure message is built after the wait,
        // so it names what still blocks at that moment.
        Assert.True(Host.RunUntil(() =>
        {
            if (App.Root.Find<RewardPopup>()?.Find<BigButton>("continue") is { IsVisible: true } next) Host.Tap(next);
            return !App.Input.BlockReasons.Any() && PopupInFront == PopupType.Ravudade;
        }, 40), $"{string.Join(", ", App.Input.BlockReasons)} {PopupInFront}");
        Host.Run(.5f);
    }

    /// <summary>Gives the pet everything that finished tasks have brought for it.</summary>
    private void CareForPet(bool usesKey = false)
    {
        // Where is lazy: whether a task is finished is asked just before its turn, when the care
        // before it has already been given and its show is over.
        foreach (var care in Enum.GetValues<Care>().Where(Data.IsQuestCompleted))
        {
            // Enter names no care, so the popup has to pick one itself, and the loop only decides
            // how often the key is pressed.
            if (usesKey) Host.Press(Key.Enter);
            else Tap($"{care}");
            WaitUntilTouchable();
        }
    }

    private void Leave()
    {
        Tap("close");
        Host.Run(1);
        // Demands that nothing else is open, so this doesn't suit tests in which another popup
        // waits behind the pet.
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    private void NextDay()
    {
        // Leaving comes before the clock moves, and UpdateRun after it, so that the controller
        // meets the new day with the popup closed.
        if (PetPopup != null) Leave();
        Now = Now.AddDays(1);
        Event.UpdateRun();
    }

    [Fact]
    public void Five_won_levels_a_day_are_enough_for_the_pet_to_grow_up()
    {
        Begin();
        VisitPet();
        TapThroughLesson();
        Host.Run(1);
        Host.Tap(PetPopup);  // the screen is dark, and a tap anywhere does what the hand shows
        Assert.NotNull(App.Input.FocusedTextBox);
        // Enter on an empty box comes first; the real name must still get through afterwards.
        EnterName("");
        EnterName("Ravudade");
        Assert.Equal("Ravudade", Data.petName);
        Host.Run(.5f);
        // Looks like markup on purpose: the name is later expected to hold these characters
        // literally.
        Host.Type("<b>");
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(1);
        // the unfinished name isn't taken, and can be completed
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        EnterName("Milo");
        TapThroughLesson(2);
        Assert.Equal("<b>Milo", Data.petName);
        Host.Run(1);
        Leave();

        PlayFiveLevels();
        VisitPet();
        TapThroughLesson();
        Host.Run(1);
        Host.Tap(PetPopup);
        TapThroughLesson(2);
        CareForPet();
        Assert.Equal((2, 0), (Data.totalScore, Data.milestonesPassed));
        Tap("info");
        PopupManager.Instance.CloseLastPopup();
        WaitUntilTouchable();
        Assert.False(App.Root.Find<PetRoom>()!.IsMessy);  // the mess after dinner comes only on the next day
        NextDay();

        PlayFiveLevels();
        // yesterday's mess has to be cleaned up first
        VisitPet();
        Host.Tap(App.Root.Find<PetRoom>()!.MessPlace);
        Host.Run(2);
        Assert.True(Data.poopRemoved);
        // Read after the cleaning and before the care, so the 70 coins below can come only from
        // the care.
        int coins = Coins;
        CareForPet();
        Assert.Equal((1, coins + 70, PetAge.Teen), (Data.milestonesPassed, Coins, ShownPet.Age));

        // Two days are already played, so counting starts at 3. The range check also ends the
        // loop: without the last reward on day 7, day 8 fails instead of running on forever.
        for (int day = 3; !Data.allRewardsClaimed; day++)
        {
            NextDay();
            PlayFiveLevels();
            VisitPet();
            CareForPet(usesKey: true);
            Assert.InRange(day, 3, 7);
        }
        Assert.Contains(AvatarType.AvatarRavudadeDino3, Player.CosmeticsSave.avatarSave);
        Assert.Equal((PetAge.Adult, 3), (ShownPet.Age, Data.petLives));
        NextDay();
        // a grown pet needs nothing, and doesn't leave
        VisitPet();
        Host.Run(5);
        Assert.Equal((PopupType.Ravudade, 3), (PopupInFront, Data.petLives));
    }

    [Fact]
    public void The_hatching_lesson_starts_over_if_the_player_leaves_before_its_end()
    {
        Begin();
        // The same game goes through three rounds, so the second and third prove that the lesson
        // begins again after Escape, at another width each time.
        foreach (int width in (int[])[450, 958, 1560])  // as wide as a phone, half a screen, and a whole one
        {
            App.Resize(width, 975);
            VisitPet();
            TapThroughLesson();
            EnterName("Milo");
            TapThroughLesson();
            Host.Run(1);
            Host.Press(Key.Escape);
            Host.Run(1);
            Assert.False(PopupManager.Instance.IsAnyPopupOpened());
            Assert.False(Player.IsTutorialCompleted(TutorialType.RavudadeHatching));
        }
    }

    [Fact]
    public void Zimo_explains_nothing_while_the_rules_are_open()
    {
        Begin();
        SetCompletedTutorials(TutorialType.RavudadeHatching, TutorialType.RavudadeQuest, TutorialType.RavudadePoop);
        // with one heart left, Zimo has something to say
        Data.isHatched = true;
        Data.petLives = 1;
        PopupManager.Instance.ShowPopupNow(PopupType.Ravudade);
        Host.Run(.1f);
        Host.Tap(PetPopup.Find<InfoButton>("info")!);  // the popup is still opening
        Host.Run(3);
        // After three seconds the lesson is still absent. Closing the rules must then bring it,
        // which shows that it was held back and not lost.
        Assert.Equal((PopupType.RavudadeInfo, null), (PopupInFront, PetPopup.Find<PetTutorial>()));
        PopupManager.Instance.ClosePopupByType(PopupType.RavudadeInfo);
        TapThroughLesson();
    }

    [Fact]
    public void A_pet_that_died_unfed_can_be_bought_back()
    {
        Begin();
        SetCompletedTutorials(TutorialType.RavudadeHatching, TutorialType.RavudadeQuest);
        VisitPet();
        // Nothing is fed in this test, so hearts go from 3 to 2, then to 1, and the third change
        // of day kills the pet.
        NextDay();
        Assert.Equal(2, Data.petLives);
        NextDay();

        VisitPet();  // one heart is left: Zimo says so, and leads to the offer
        TapThroughLesson();
        WaitForPopup(PopupType.RavudadeLastChance);
        Tap("close");
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        NextDay();
        Assert.True(Data.petDead);

        // VisitPet wouldn't do here: it would tap the gift away and then wait for the pet's popup,
        // while the offer comes instead.
        Event.Open();  // the pet's ghost waves, and becomes an avatar of the player
        WaitForPopup(PopupType.Reward);
        Assert.Contains(AvatarType.AvatarRavudadeGhost, Player.CosmeticsSave.avatarSave);
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>()!.Find<BigButton>("continue")!.IsVisible));
        Tap("continue");
        WaitForPopup(PopupType.RavudadeLastChance);
        Wallet.Set(Consumable.Coin, 300);  // exactly the price isn't enough: the player needs more coins than that
        Tap("save");
        WaitForPopup(PopupType.Shop);
        PopupManager.Instance.CloseLastPopup();
        WaitForPopup(PopupType.RavudadeLastChance);
        Wallet.Set(Consumable.Coin, 301);
        Tap("save");
        // 301 coins minus the price of 300 leave 1, and the pet is back with three hearts.
        Assert.Equal((1, 3, false), (Coins, Data.petLives, Data.petDead));
        WaitForPopup(PopupType.Ravudade);
        WaitUntilTouchable();
        Assert.False(ShownPet.IsGhost);
        Assert.True(App.Root.Find<QuestBarElement>()!.IsVisible);
    }

    /// <summary>The game was left open for days, and the player hasn't looked at the map since.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_player_who_returns_after_days_finds_the_pets_ghost(bool wasPopupOpen)
    {
        Begin();
        SetCompletedTutorials(TutorialType.RavudadeHatching, TutorialType.RavudadeQuest);
        VisitPet();
        if (wasPopupOpen) Tap("info");
        else Leave();
        // Four days pass in one jump and without UpdateRun, unlike in NextDay, so the missed days
        // have to be noticed when the pet is shown again.
        Now = Now.AddDays(4);
        if (wasPopupOpen) Tap("close");
        else Event.Open();
        WaitForPopup(PopupType.Reward);
        Assert.True(ShownPet.IsGhost);
    }

    [Fact]
    public void The_pets_home_can_be_closed_while_another_popup_waits()
    {
        Begin();
        SetCompletedTutorials(TutorialType.RavudadeHatching, TutorialType.RavudadeQuest);
        VisitPet();
        PopupManager.Instance.ShowPopupLaterImmediately(PopupType.Settings);
        Host.Tap(PetPopup.Find<Button>("close")!);
        WaitForPopup(PopupType.Settings);
        Assert.Null(App.Root.Find<RavudadePopup>());
    }

    [Fact]
    public void Debug_buttons_show_the_pet_grown_up_and_let_it_die()
    {
        (DebugLogger.GetDebugSettings().Unlocked, DebugLogger.GetDebugSettings().IsDebugActive) = (true, true);
        Begin();
        SetCompletedTutorials(TutorialType.RavudadeHatching, TutorialType.RavudadeQuest);
        VisitPet();
        Tap("Adult");
        // The button changes just the pet on screen; the saved age stays Baby.
        Assert.Equal((PetAge.Adult, PetAge.Baby), (ShownPet.Age, Data.Age));
        Tap("Lose life");
        Host.Run(1);
        Assert.Equal((true, false), (Data.petDead, PopupManager.Instance.IsAnyPopupOpened()));
    }

    private void WaitForPopup(PopupType popup)
    {
        Assert.True(Host.RunUntil(() => PopupInFront == popup, 30), $"{PopupInFront} in place of {popup}");
        Host.Run(1);
    }

    /// <summary>
    /// The pet as drawn, which can differ from the saved data. It needs a PetRoom on screen.
    /// </summary>
    private PetShape ShownPet => App.Root.Find<PetRoom>()!.Pet.Shape;
    /// <summary>
    /// Replaces the whole list, so lessons left out of the call count as not completed.
    /// </summary>
    private static void SetCompletedTutorials(params TutorialType[] tutorials) =>
        Player.Tutorials.CompletedTutorialsIds = [.. tutorials];
}
