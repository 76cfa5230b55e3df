namespace Zimoweave;

/// <summary>Shows the raffle's former leaderboard, and the prize if one is waiting.</summary>
public sealed class ChampionsLotteryLeaderboardPopup : PopupBase
{
    /// <summary>The number of rows that are visible at once. The half one shows that the list goes on.</summary>
    private const float Rows = 4.5f;

    private BigButton playButton = null!;
    private bool showInitJump;

    private static ChampionsLotteryLeaderboardSave Leaderboard => Player.ChampionsLotteryLeaderboard;

    /// <summary>
    /// If the parameter is true, the player climbs from the bottom of the leaderboard to their place.
    /// </summary>
    protected override void AfterOnSnow(object? param) => showInitJump = param is true && Util.IsInternetEnabled;

    protected override Node Build()
    {
        playButton = new BigButton("") { Name = "way on" };
        SetUpButton();
        return new PopupCard(Text.LiveOps("champions_raffle"))
        {
            Width = 940, Padding = new(46, 124, 46, 60), Layout = Layout.Column(30), CardColours = CardColours.Night,
            Children =
            [
                Util.IsInternetEnabled ? MakeRanking() : new NoConnection(Rebuild, Tone.Green),
                playButton,
            ],
        };
    }

    private static Node MakeRanking()
    {
        var standings = Leaderboard.Standings;
        var podium = new Podium(standings, ChampionsLotteryLeaderboardSave.PrizeAt);
        return new Node
        {
            Width = Length.Fill, Layout = Layout.Column(0),
            Children =
            [
                podium.PutInto(Podium.MakeWindow(new RaffleTent())),
                new Ranking(standings, "trophy", ChampionsLotteryLeaderboardSave.PrizeAt, Rows, podium),
            ],
        };
    }

    public override void Open()
    {
        base.Open();
        ShowRanking();
    }

    /// <summary>Called when the network is back.</summary>
    protected override void Rebuild()
    {
        base.Rebuild();
        ShowRanking();
    }

    private void ShowRanking()
    {
        if (Find<Ranking>() is { } ranking) PlayAnimation(() => ShowPlaces(ranking));
    }

    private Steps ShowPlaces(Ranking ranking)
    {
        yield return ranking.Start(ranking.Show(previousRank: showInitJump ? Leaderboard.Standings.Count : 0));
        showInitJump = false;
    }

    /// <summary>Sets up the button: it claims the prize first, and then starts the next level.</summary>
    private void SetUpButton()
    {
        bool hasPrize = Leaderboard.prizeToClaim != null;
        playButton.buttonText.Text = Text.Misc(hasPrize ? "claim" : "play");
        playButton.SetOnClickEvent(hasPrize ? Claim : PlayNextLevel);
    }

    private void Claim()
    {
        var rewards = Leaderboard.Claim();
        var box = All<RankBox>().FirstOrDefault(box => box.IsMine);
        if (box != null) PrizeBox.Open(this, box, box.Style, rewards, SetUpButton);
        else OpenOver(PopupType.Reward, new RewardParam(rewards), SetUpButton);
    }
}
