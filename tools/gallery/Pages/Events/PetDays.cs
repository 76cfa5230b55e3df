using Care = Zimoweave.RavudadeQuestType;

namespace Zimoweave.Gallery;

/// <summary>A week with a pet, beginning with its egg.</summary>
public sealed class PetDays : Page
{
    private static readonly DateTime saturday = new(2026, 3, 7, 12, 0, 0, DateTimeKind.Utc);
    private static RavudadeController Event => EventsManager.Get<RavudadeController>();
    private static RavudadePlayerData Data => Event.PlayerData;

    public PetDays()
    {
        Play("petday egg on the map", host => Map(host, 1, () => Data.isHatched = false));
        Play("petday levels moved something", host => Map(host, 1.2f, () =>
        {
            Event.IncreaseQuestScore(Care.Feed, 11);
            Event.IncreaseQuestScore(Care.Play, 24);
        }));
        PlayTutorialStep("is new", 0, TutorialType.RavudadeHatching, Begin);
        PlayTutorialStep("needs a name", 1, TutorialType.RavudadeHatching, Begin);
        PlayTutorialStep("can be fed", 0, TutorialType.RavudadeQuest, AllReady);
        PlayTutorialStep("is to be fed", 1, TutorialType.RavudadeQuest, AllReady);
        PlayTutorialStep("leaves a mess", 0, TutorialType.RavudadePoop, () => Data.poopRemoved = false);
        PlayTutorialStep("has one heart", 0, TutorialType.RavudadeHeart, () => Data.petLives = 1);
        Play("petday begins", host => Home(host, popup: PopupType.RavudadeIntro));
        Play("petday explained", host => Home(host, popup: PopupType.RavudadeInfo));
        Play("petday egg", host => Home(host, () => Data.isHatched = false, .8f));
        Play("petday first", host => Home(host));
        Play("petday tasks half done", host => Home(host, () =>
        {
            Event.IncreaseQuestScore(Care.Feed, 9);
            Event.IncreaseQuestScore(Care.Play, 24);
        }));
        Play("petday all ready", host => Home(host, AllReady));
        Play("petday feeds", host => Tend(host, 1.2f));
        Play("petday heart flies", host => Tend(host, 4.75f));
        Play("petday gift", host => Tend(host, 8.6f, score: 3));
        Play("petday grows", host =>
        {
            Tend(host, 11, score: 3);
            host.Tap(host.App.Root.Find<RewardPopup>()!.Find<BigButton>("continue")!);
            host.Run(3.2f);
        });
        Play("petday cared for", host => Tend(host, 9));
        Play("petday messy evening", host => Home(host, () =>
        {
            Data.poopRemoved = false;
            Data.lastFed = Data.lastPlayedWith = saturday.AddHours(9);
        }, hour: 21));
        Play("petday grown", host => Home(host, () =>
        {
            Data.totalScore = 18;
            Data.petName = "Wwwwwwwwwwwwwwww";
            Data.milestonesPassed = 3;
            Data.allRewardsClaimed = true;
        }));
        Play("petday ghost", host => Home(host, Die, 1.4f));
        Play("petday last heart", host => Home(host, () => Data.petLives = 1, popup: PopupType.RavudadeLastChance));
        Play("petday second chance", host => Home(host, Die, 5));
        Play("petday last heart, too late", host =>
        {
            Home(host, () => Data.petLives = 1, popup: PopupType.RavudadeLastChance);
            host.App.Clock = () => saturday.AddDays(9);
            host.Run(2);
        });
        Play("petday new name", host => Home(host, popup: PopupType.RavudadeRename, param: "Wilhelmina Rose"));
        Play("petday speed up", host =>
        {
            AdsController.Instance.Init();
            Home(host, () => Event.IncreaseQuestScore(Care.Feed, 6));
            host.Tap(host.App.Root.Find<RavudadePopup>()!.Find<RoundButton>("speed up")!);
            host.Run(1.5f);
        });
    }

    /// <summary>Adds a picture of what Zimo says in a tutorial.</summary>
    /// <param name="sentence">Which sentence to show, counted from 0.</param>
    private void PlayTutorialStep(string name, int sentence, TutorialType lesson, Action before) =>
        Play($"petday {name}", host =>
    {
        Home(host, () =>
        {
            Player.Tutorials.CompletedTutorialsIds.Remove(lesson);
            before();
        }, 0);
        for (int i = 0; i <= sentence; i++)
        {
            if (i > 0) host.Tap(host.App.Root.Find<RavudadePopup>()!);
            host.Run(1);
            host.RunUntil(() => host.App.Root.Find<SpeechBubble>() != null);
            host.Run(1);
        }
    });

    /// <summary>Shows the map at noon, some seconds after the player has come back from a level.</summary>
    private static void Map(HeadlessHost host, float seconds, Action? before = null)
    {
        Player.Settings.installTimestamp = saturday.AddDays(-9).Ticks;
        Events.Map(host, saturday, 40);
        Data.isHatched = true;
        Data.eventUnlocked = true;
        Data.justActivated = false;
        before?.Invoke();
        GameManager.PlayerMapStateEntered.Raise();
        host.Run(seconds);
    }

    private static void AllReady() => AllReady(2);
    private static void AllReady(int score)
    {
        Data.totalScore = score;
        Data.previousTotalScore = score;
        foreach (var care in Enum.GetValues<Care>()) Event.IncreaseQuestScore(care, 100);
    }

    private static void Begin() => (Data.isHatched, Data.petName) = (false, "Ravudade");
    private static void Die()
    {
        Data.petLives = 0;
        Data.petDead = true;
        Data.ghostAvatarClaimed = true;
    }

    /// <summary>Opens the pet's screen, or another popup, for a player who knows all tutorials.</summary>
    private static void Home(HeadlessHost host, Action? before = null, float seconds = 2.5f, int hour = 12,
        PopupType popup = PopupType.Ravudade, object? param = null)
    {
        Player.Settings.installTimestamp = saturday.AddDays(-9).Ticks;
        Events.At(host, saturday);
        host.App.Clock = () => saturday.AddHours(hour - 12);
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        Data.isHatched = true;
        Data.petName = "Milo";
        before?.Invoke();
        PopupManager.Instance.ShowPopupNow(popup, param);
        host.Run(seconds);
    }

    private static void Tend(HeadlessHost host, float seconds, int score = 2)
    {
        Home(host, () => AllReady(score));
        host.Tap(host.App.Root.Find<QuestBarElement>("Feed")!);
        host.Run(seconds);
    }
}
