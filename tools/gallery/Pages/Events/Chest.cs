namespace Zimoweave.Gallery;

/// <summary>The treasure chests, alone and in a team, from the first day to the last.</summary>
public sealed class Chest : Page
{
    private static readonly DateTime wednesday = new(2026, 3, 11, 12, 0, 0, DateTimeKind.Utc);

    private static TreasureChestController Chests => EventsManager.Get<TreasureChestController>();

    public Chest()
    {
        Play("chest begins", host => Show(host, PopupType.TreasureChestStart, 2));
        Play("chest alone, day 1", host => Alone(host, 0, 2, 3));
        Play("chest alone, full", host => Alone(host, 0, 4, 1.25f));
        Play("chest alone, rewards", host => Alone(host, 0, 4, 5));
        Play("chest alone, opened", host =>
        {
            Alone(host, 0, 4, 5);
            Take(host);
        });
        Play("chest alone, day 2", host => Alone(host, 1, 5, 3));
        Play("chest alone, the last", host =>
        {
            Alone(host, 2, 12, 5);
            Take(host);
        });
        Play("chest time is up", host => Alone(host, 4, 0, 3));
        Play("chest team, not yet in", host => Team(host, 0, 2, isIn: false));
        Play("chest team, wakes up", host => Team(host, 1, 1.6f, isIn: false));
        Play("chest team, points fly", host => Team(host, 2, 1.3f));
        Play("chest team", host => Team(host, 2, 6));
        Play("chest team, time is up", host => Team(host, 2, 3, days: 4));
        Play("chest team, never woke up", host => Team(host, 0, 3, isIn: false, days: 4));
        Play("chest offline", host =>
        {
            Begin(host, isSolo: true);
            Device.Instance.IsOnline = () => false;
            Show(host, PopupType.TreasureChest, 3);
        });
    }

    private static void Show(HeadlessHost host, PopupType popup, float seconds)
    {
        if (!Chests.isEventActive)
        {
            Events.At(host, wednesday);
            host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        }
        Open(host, popup, seconds);
    }

    private static void Begin(HeadlessHost host, bool isSolo)
    {
        Show(host, PopupType.TreasureChestStart, 1);
        PopupManager.Instance.CloseAllPopups();
        host.Run(1);
        Chests.ChooseMode(isSolo);
    }

    private static void Win(int wins)
    {
        for (int i = 0; i < wins; i++) GameManager.OnBeforeEndGameFeatures.Raise(new LevelStats { passed = true });
    }

    private static void Alone(HeadlessHost host, int days, int wins, float seconds)
    {
        Begin(host, isSolo: true);
        if (days == 1) Win(4);
        var later = wednesday.AddDays(days).AddHours(1);
        host.App.Clock = () => later;
        Chests.Check();
        Win(wins);
        Show(host, PopupType.TreasureChest, seconds);
    }

    private static void Team(HeadlessHost host, int wins, float seconds, bool isIn = true, int days = 0)
    {
        Begin(host, isSolo: false);
        Win(wins);
        Chests.PlayerData.qualifyingPassed = isIn;
        host.Run(1);
        var later = wednesday.AddDays(days).AddHours(7);
        host.App.Clock = () => later;
        Chests.Check();
        Show(host, PopupType.TreasureChest, seconds);
    }

    private static void Take(HeadlessHost host)
    {
        host.Tap(host.App.Root.Find<RewardPopup>()!.Find<BigButton>()!);
        host.Run(4);
    }
}
