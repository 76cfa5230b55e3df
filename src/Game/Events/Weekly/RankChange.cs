/*
 * Compares the player's rank with the previous one at each Refresh and shows the badge only if it
 * has improved.
 */
namespace Zimoweave;

/// <summary>On the way to the week's board: the player has climbed since they looked last.</summary>
public sealed class RankChange() : Badge("", Palette.Sun)
{
    private static WeeklyLeaderboardManager Week => Player.WeeklyLeaderboard;

    protected override void OnEnter()
    {
        Listen(GameManager.RefreshAttentionIndicators, Refresh);
        // The second argument is ignored, so closing the popup refreshes the badge too.
        Listen(BottomButton.OnPopupOpened, (popup, _) => { if (popup == PopupType.ShowLeaderboards) Refresh(); });
        Refresh();
    }

    protected override void OnShow() => Tween(.35f, t => Scale = t, Ease.Back(2.4f));

    private void Refresh()
    {
        int rank = Week.GetPlayerRank();
        bool isCompared = Week.IsPlayerInLeaderboard && Week.EntriesList.Count > 0;
        // A smaller number is better: going from 5 to 3 shows the badge, from 3 to 5 doesn't.
        Active = isCompared && rank < Week.WeeklyPlayerStats.PreviousRank && Util.IsInternetEnabled;
        Text = $"#{rank}";
    }
}
