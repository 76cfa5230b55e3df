namespace Zimoweave;

/// <summary>The raffle's own board: who stood where, and the prize if one waits.</summary>
public sealed class ChampionsLotteryLeaderboardPopup : PopupBase
{
    private const float Rows = 4.5f;

    private readonly BigButton playButton = new("") { Name = "way on" };
    private bool showInitJump;

    private static ChampionsLotteryLeaderboardSave Leaderboard => Player.ChampionsLotteryLeaderboard;

    /// <summary>True: the player climbs from the foot of the board to their place.</summary>
    protected override void AfterOnSnow(object? param) => showInitJump = param is true && Util.IsInternetEnabled;

    protected override Node Build()
    {
        LeadOn();
        return new PopupCard(Text.LiveOps("champions_raffle"))
        {
            Width = 940, Padding = new(46, 124, 46, 60), Layout = Layout.Column(30), Livery = Livery.Night,
            Children = [.. Util.IsInternetEnabled ? Board() : [new NoConnection()], playButton],
        };
    }

    private IEnumerable<Node> Board()
    {
        var all = Leaderboard.Standings;
        return
        [
            new Podium(all, ChampionsLotteryLeaderboardSave.PrizeAt).In(new RaffleTent()),
            new LeaderboardUi(all, "trophy", ChampionsLotteryLeaderboardSave.PrizeAt, Rows, first: 4),
        ];
    }

    protected override void OnEnter() => Start(ShowPlaces());

    private Steps ShowPlaces()
    {
        yield return Wait.Layout;
        if (Find<LeaderboardUi>() is not { } list) yield break;
        var podium = Find<Podium>()!;
        podium.Start(podium.Rise());
        int previous = showInitJump ? Leaderboard.Standings.Count : 0;
        yield return list.Start(list.Reveal(previous));
        yield return list.Start(list.JumpFrom(previous));
    }

    /// <summary>First the prize, then the next level.</summary>
    private void LeadOn()
    {
        bool wins = Leaderboard.prizeToClaim != null;
        playButton.buttonText.Text = Text.Misc(wins ? "claim" : "play");
        playButton.SetOnClickEvent(wins ? Claim : PlayOn);
    }

    private void Claim()
    {
        var won = Leaderboard.Claim();
        var box = All<RankBox>().FirstOrDefault(box => box.IsMine);
        if (box != null) PrizeBox.Open(this, box, box.Dress, won, LeadOn);
        else
            PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam(won), onHideCallback: LeadOn,
                showOverCurrentPopup: true);
    }
}
