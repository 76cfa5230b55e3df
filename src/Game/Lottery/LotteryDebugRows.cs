/*
 * Adds buttons that open the raffle's start popup with different texts, load a level by its
 * number, and write the raffle's state to the log.
 */
namespace Zimoweave;

/// <summary>The buttons for the raffle in the debug menu.</summary>
public sealed class LotteryDebugRows : DebugRows
{
    private static ChampionsLotteryController Raffle => ChampionsLotteryController.Instance;

    public override void Fill(DebugPages pages)
    {
        Show(52, "Champions Lottery start popup");
        Show(53, "Champions Lottery restart popup", "champions_lottery_restart", "new_levels_are_coming");
        Show(54, "Champions Lottery new levels popup", "new_levels_are_here", "champions_make_sure");
        pages.Dev.Number(56, "Load custom lottery level", level =>
        {
            _ = Require(TextAsset.Load(Game.GetRegularLevelPath(level) + level));
            Raffle.SetupForNewLevelGeneration();
            // Must be set before the call below, which draws a random level when the number is 0.
            Player.ChampionsLotteryPlayerData.CurrentLevel = level;
            Game.LoadLotteryLevelModel();
        });
        pages.Dev.Button(73, "Log Lottery", () => ChampionsLotteryController.LogLottery("Debug"), stays: true);

        void Show(int index, string label, params string[] textKeys) => pages.LiveOps.Button(index, label, () =>
        {
            // Looks the texts up at the click, one paragraph for each key. Without keys the result
            // is empty, and null makes the popup keep its usual text.
            string message = string.Join("\n\n", textKeys.Select(key => Text.LiveOps(key)));
            Open(PopupType.ChampionsLotteryStart, message == "" ? null : message);
        }, stays: true);
    }
}
