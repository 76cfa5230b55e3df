/*
 * Registers gallery scenes of the pet event: the constructor pairs picture names with scripts that
 * stage the game in a HeadlessHost and run it for some seconds. Scenes of the pet's screen and its
 * popups go through OpenPet, directly or by way of FeedPet and PlayTutorialStep, while OpenMap
 * stages the map. Both write defaults to the shared player data, call the scene's prepare action
 * to override them, and only then show the popup or raise the map event. Changes made in prepare
 * are thus in place before the first popup opens.
 */
using Care = Zimoweave.RavudadeQuestType;

namespace Zimoweave.Gallery;

/// <summary>A week with a pet, beginning with its egg.</summary>
public sealed class PetDays : Page
{
    private static readonly DateTime saturday = new(2026, 3, 7, 12, 0, 0, DateTimeKind.Utc);
    /// <summary>
    /// Looked up afresh at every use, as Data is, so a script gets the controller that
    /// EventsManager holds at that moment. A static field would keep the first one.
    /// </summary>
    private static RavudadeController Event => EventsManager.Get<RavudadeController>();
    private static RavudadePlayerData Data => Event.PlayerData;

    public PetDays()
    {
        Play("petday egg on the map", host => OpenMap(host, 1, () => Data.isHatched = false));
        Play("petday levels moved something", host => OpenMap(host, 1.2f, () =>
        {
            Event.IncreaseQuestScore(Care.Feed, 11);
            Event.IncreaseQuestScore(Care.Play, 24);
        }));
        PlayTutorialStep("is new", 0, TutorialType.RavudadeHatching, MakeEgg);
        PlayTutorialStep("needs a name", 1, TutorialType.RavudadeHatching, MakeEgg);
        PlayTutorialStep("can be fed", 0, TutorialType.RavudadeQuest, MakeAllReady);
        PlayTutorialStep("is to be fed", 1, TutorialType.RavudadeQuest, MakeAllReady);
        PlayTutorialStep("leaves a mess", 0, TutorialType.RavudadePoop, () => Data.poopRemoved = false);
        PlayTutorialStep("has one heart", 0, TutorialType.RavudadeHeart, () => Data.petLives = 1);
        Play("petday begins", host => OpenPet(host, popup: PopupType.RavudadeIntro));
        Play("petday explained", host => OpenPet(host, popup: PopupType.RavudadeInfo));
        Play("petday egg", host => OpenPet(host, () => Data.isHatched = false, .8f));
        Play("petday first", host => OpenPet(host));
        Play("petday tasks half done", host => OpenPet(host, () =>
        {
            Event.IncreaseQuestScore(Care.Feed, 9);
            Event.IncreaseQuestScore(Care.Play, 24);
        }));
        Play("petday all ready", host => OpenPet(host, MakeAllReady));
        Play("petday feeds", host => FeedPet(host, 1.2f));
        Play("petday heart flies", host => FeedPet(host, 4.75f));
        Play("petday gift", host => FeedPet(host, 8.6f, score: 3));
        Play("petday grows", host =>
        {
            FeedPet(host, 11, score: 3);
            // Eleven seconds after the tap on Feed the reward popup must be up with its continue
            // button, or the lookup gives null and the scene fails here.
            host.Tap(host.App.Root.Find<RewardPopup>()!.Find<BigButton>("continue")!);
            host.Run(3.2f);
        });
        Play("petday cared for", host => FeedPet(host, 9));
        Play("petday messy evening", host => OpenPet(host, () =>
        {
            Data.poopRemoved = false;
            // Nine hours after noon is 21:00, just what the clock shows with hour 21, so the pet
            // has only now been fed and played with and the mess alone is left.
            Data.lastFed = Data.lastPlayedWith = saturday.AddHours(9);
        }, hour: 21));
        // Hours count from midnight of the first day, so this is 164 hours after the start: 6 days
        // and 20 hours, four hours short of a full week.
        Play("petday last day", host => OpenPet(host, () => Event.currentPet.Feed(), hour: 12 + 164));
        Play("petday grown", host => OpenPet(host, () =>
        {
            Data.totalScore = 18;
            Data.petName = "Wwwwwwwwwwwwwwww";
            Data.milestonesPassed = 3;
            Data.allRewardsClaimed = true;
        }));
        Play("petday ghost", host => OpenPet(host, LetPetDie, 1.4f));
        Play("petday last heart", host => OpenPet(host, () => Data.petLives = 1, popup: PopupType.RavudadeLastChance));
        Play("petday second chance", host => OpenPet(host, LetPetDie, 5));
        Play("petday last heart, too late", host =>
        {
            OpenPet(host, () => Data.petLives = 1, popup: PopupType.RavudadeLastChance);
            // The clock jumps while the popup is already open, so the scene shows how an open
            // popup takes the change. Moving the clock in prepare would let the popup open late
            // instead.
            host.App.Clock = () => saturday.AddDays(9);
            host.Run(2);
        });
        Play("petday new name", host => OpenPet(host, popup: PopupType.RavudadeRename, param: "Wilhelmina Rose"));
        Play("petday speed up", host =>
        {
            AdsController.Instance.Init();
            OpenPet(host, () => Event.IncreaseQuestScore(Care.Feed, 6));
            host.Tap(host.App.Root.Find<RavudadePopup>()!.Find<RoundButton>("speed up")!);
            host.Run(1.5f);
        });
    }

    /// <summary>Adds a picture of what Zimo says in a tutorial.</summary>
    /// <param name="sentence">Which sentence to show, counted from 0.</param>
    private void PlayTutorialStep(string name, int sentence, TutorialType tutorial, Action prepare) =>
        Play($"petday {name}", host =>
    {
        OpenPet(host, () =>
        {
            // OpenPet has just marked all tutorials as completed, so taking one out leaves it as
            // the only one still to be seen.
            Player.Tutorials.CompletedTutorialsIds.Remove(tutorial);
            prepare();
        }, 0);
        // Sentence 0 needs no tap: the loop only waits for the speech bubble. For sentence 1 it
        // waits for the first bubble, taps the popup, and waits again.
        for (int i = 0; i <= sentence; i++)
        {
            if (i > 0) host.Tap(host.App.Root.Find<RavudadePopup>()!);
            host.Run(1);
            host.RunUntil(() => host.App.Root.Find<SpeechBubble>() != null);
            host.Run(1);
        }
    });

    /// <summary>Shows the map at noon, some seconds after the player has come back from a level.</summary>
    private static void OpenMap(HeadlessHost host, float seconds, Action? prepare = null)
    {
        Player.Settings.installTimestamp = saturday.AddDays(-9).Ticks;
        Events.OpenMap(host, saturday, 40);
        // Defaults come before prepare so that a scene can undo them, as the egg on the map does
        // with isHatched.
        Data.isHatched = true;
        Data.eventUnlocked = true;
        Data.justActivated = false;
        prepare?.Invoke();
        GameManager.PlayerMapStateEntered.Raise();
        host.Run(seconds);
    }

    /// <summary>
    /// The overload without parameters lets the name be passed as an Action, which a method with an
    /// optional parameter would not allow.
    /// </summary>
    private static void MakeAllReady() => MakeAllReady(2);
    private static void MakeAllReady(int score)
    {
        // Both totals get the same value, so the score shows no gain from before; what follows
        // comes from the quests alone.
        Data.totalScore = score;
        Data.previousTotalScore = score;
        foreach (var quest in Enum.GetValues<Care>()) Event.IncreaseQuestScore(quest, 100);
    }

    private static void MakeEgg() => (Data.isHatched, Data.petName) = (false, "Ravudade");
    private static void LetPetDie()
    {
        Data.petLives = 0;
        Data.petDead = true;
        Data.ghostAvatarClaimed = true;
    }

    /// <summary>Opens the pet's screen, or another popup, for a player who knows all tutorials.</summary>
    private static void OpenPet(HeadlessHost host, Action? prepare = null, float seconds = 2.5f, int hour = 12,
        PopupType popup = PopupType.Ravudade, object? param = null)
    {
        Player.Settings.installTimestamp = saturday.AddDays(-9).Ticks;
        Events.BeginAt(host, saturday);
        // With the default hour 12 the clock stands at the start of the event; 21 puts it nine
        // hours later.
        host.App.Clock = () => saturday.AddHours(hour - 12);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        Data.isHatched = true;
        Data.petName = "Milo";
        prepare?.Invoke();
        PopupManager.Instance.ShowPopupNow(popup, param);
        host.Run(seconds);
    }

    /// <summary>
    /// Taps Feed once all quests are ready. The seconds count from that tap, so 1.2, 4.75 and 8.6
    /// catch later and later moments of what it sets off.
    /// </summary>
    private static void FeedPet(HeadlessHost host, float seconds, int score = 2)
    {
        OpenPet(host, () => MakeAllReady(score));
        host.Tap(host.App.Root.Find<QuestBarElement>("Feed")!);
        host.Run(seconds);
    }
}
