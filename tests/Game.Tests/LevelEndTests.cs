/*
 * Plays level 5, ends it through EndGame, and checks the signals, the reward and what is stored.
 * The tests note the coins before the end and let the host run afterwards, because the end needs
 * time to take effect. Game and Coins look up the current instance at each call, so once a second
 * app exists they are meant to speak of that one.
 */
using Engine;
using Xunit;
using Zimoweave;

public class LevelEndTests
{
    private readonly string folder = Path.Combine(Path.GetTempPath(), "zimoweave-end-" + Guid.NewGuid().ToString("N"));
    private readonly HeadlessHost host = new(new App(Files.FindAssets(), seed: 1));
    private readonly List<string> heard = [];

    private sealed class Ears : Owner;
    private readonly Ears ears = new();

    private static GameManager Game => GameManager.Instance;
    private static int Coins => Game.playerInfo.Currencies.Get(Consumable.Coin);

    [Fact]
    public void Everyone_hears_of_the_end_in_order_and_a_listener_that_fails_stops_nobody()
    {
        RobotHand.Play(host, 5);
        int before = Coins;
        // Notes the name, with " late" added if the level has already advanced, and then throws.
        // The expected list has no " late", so the signals must come while currentLevel is still
        // 4.
        void Hear(Signal<LevelStats> signal, string name) =>
            ears.Listen(signal, _ =>
                { heard.Add(name + (Game.currentLevel == 5 ? " late" : "")); throw new("listener"); });
        // Registers in the reverse of the expected order, so the order heard can't come from the
        // order of registration.
        Hear(GameManager.OnAfterEndGame, "after");
        Hear(GameManager.OnEndGame, "end");
        Hear(GameManager.OnBeforeEndGameCore, "core");
        Hear(GameManager.OnBeforeEndGameFeatures, "features");
        Hear(GameManager.OnLevelOver, "over");
        Game.EndGame(true);
        Game.EndGame(true);                     // the last cell was solved twice in one moment
        host.Run(2);
        Assert.Equal(["over", "features", "core", "end", "after"], heard);
        Assert.Equal(5, Game.currentLevel);
        Assert.Equal(before + 3, Coins);
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Ui));
    }

    [Fact]
    public void A_lost_level_pays_nothing_and_a_later_end_counts_again()
    {
        RobotHand.Play(host, 5);
        int before = Coins;
        Game.EndGame(false);
        host.Run(2);
        Assert.Equal((4, before), (Game.currentLevel, Coins));
        // The protection against a double end must not outlast a lost level: this win still moves
        // the level from 4 to 5 and pays 3 coins.
        Game.EndGame(true);
        host.Run(2);
        Assert.Equal((5, before + 3), (Game.currentLevel, Coins));
    }

    [Theory]
    [InlineData(0.05f, true)]
    [InlineData(0.4f, true)]
    [InlineData(0.4f, false)]
    public void The_end_is_recorded_whole_or_not_at_all(float after, bool quits)
    {
        using var first = new HeadlessHost(new App(Files.FindAssets(), seed: 1, dataFolder: folder));
        RobotHand.Play(first, 5);
        int before = Coins;
        // Stores the state before the end, which the next app must find if the end itself isn't
        // stored.
        SaveSystem.ForceFlaggedSaves();
        Game.EndGame(true);
        first.Run(after);
        // Quitting must store the whole end, even at 0.05. Without it, neither the level nor the
        // coins may be stored at 0.4.
        if (quits) first.App.Quit();

        using var next = new HeadlessHost(new App(Files.FindAssets(), seed: 1, dataFolder: folder));
        Assert.Equal(quits ? (5, before + 3) : (4, before), (Game.currentLevel, Coins));
        try { Directory.Delete(folder, recursive: true); }
        catch (IOException) { }                         // the first game still writes
    }
}
