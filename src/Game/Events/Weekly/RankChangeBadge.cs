namespace Zimoweave;

/// <summary>
/// The badge on the leaderboard's button: shows the player's rank if it has improved since the player last looked.
/// </summary>
public sealed class RankChangeBadge() : Badge("", Palette.Sun)
{
    private static WeeklyLeaderboardManager Week => Player.WeeklyLeaderboard;

    protected override void OnEnter()
    {
        Listen(GameManager.RefreshAttentionIndicators, Refresh);
        Listen(BottomButton.OnPopupOpened, (popup, _) => { if (popup == PopupType.ShowLeaderboards) Refresh(); });
        Refresh();
    }

    protected override void OnShow() => GrowIn(.35f, overshoot: 2.4f);

    private void Refresh()
    {
        int rank = Week.GetPlayerRank();
        bool isCompared = Week.IsPlayerInLeaderboard && Week.EntriesList.Count > 0;
        Active = isCompared && rank < Week.WeeklyPlayerStats.PreviousRank && Util.IsInternetEnabled;
        Text = $"#{rank}";
    }
}
