namespace Zimoweave;

public sealed class DailyPrizeDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        pages.DailyGift.Number(2, "Gift Day", day => Player.DailyPrize.DebugSetDayTo(day), ignores: IsEmpty);
        pages.DailyGift.Button(3, "RESET", () => Player.DailyPrize.ResetToFirstDay());
    }
}

// For testers.
public sealed partial class DailyPrizeSave
{
    private const int MaxDays = 10_000;

    /// <summary>Sets the streak as if the player had claimed yesterday's prize, and today were the given day.</summary>
    public void DebugSetDayTo(int day) => Restart(Math.Clamp(day, 1, MaxDays) - 1, Util.Day.AddDays(-1));

    public void ResetToFirstDay() => Restart(0, default);

    private void Restart(int newStreak, DateTime lastClaim)
    {
        streak = newStreak;
        LastClaimedDate = lastClaim;
        currentPrizeAvailable = false;
        availableSpecialDay = 0;
        Init();
    }
}
