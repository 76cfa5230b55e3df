/*
 * Adds debug rows that overwrite the player's dice and run points, then save them and request a
 * new ranking.
 */
namespace Zimoweave;

public sealed class VedarudoDebugRows : DebugRows
{
    private static VedarudoPlayerData Data => EventsManager.VedarudoController.PlayerData;

    public override void Fill(DebugPages pages)
    {
        pages.LiveOps.Number(19, "Vedarudo Dices", dice => Set(() => Data.DiceRolls = dice));
        // Sets only the unbanked points; the ranking counts SubmittedScore, so the rank doesn't
        // follow this value.
        pages.LiveOps.Number(28, "Vedarudo Set Score", points => Set(() => Data.CurrentScore = points));
    }

    private static void Set(Action change)
    {
        change();
        Data.Save();
        WebServiceController.Instance.Request(EventsManager.VedarudoController.Leaderboard.UpdateLeaderboard());
    }
}
