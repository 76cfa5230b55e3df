namespace Zimoweave;

// The view of a round: five burgers, and the result at the end.
public sealed partial class RushHourPopup
{
    private const int MaxBurgerScore = 25;
    private readonly List<AvatarWithBurger> instantiatedAvatars = [];
    /// <summary>The player's prize, until it is shown. It was already paid.</summary>
    private List<Reward> unseenPrize = [];

    public override IEnumerable<Reward> UnshownRewards => unseenPrize;

    private static Node MakePrizes() => new()
    {
        Name = "prizes", Anchor = Place.Top, Offset = new(0, 10), Layout = Layout.Row(16),
        Children =
        [
            new Node
            {
                IgnoresLayout = true,
                Layout = Layout.Row(16 + MainRewardIcon.FullWidth - MainRewardIcon.Shine.FullWidth),
                Children = [.. Rush.Prize.Select(_ => new MainRewardIcon.Shine())],
            },
            .. Rush.Prize.Select((reward, i) => new MainRewardIcon(reward, i)),
        ],
    };

    private void ShowRound()
    {
        ShowContent(new Kitchen(AvatarWithBurger.CounterHeight),
            [MakePrizes(), AvatarWithBurger.MakeFreeSeats(1 + Data.Bots.Count)],
            MakeTimer(), new BigButton(Text.Misc("play"), PlayLevel) { Name = "play" });
        stage.Add(MakeStandings());
        UpdateRanks();
        var winner = instantiatedAvatars[Rush.GetRankings().IndexOf(1)];  // before the payment clears the round
        if (Rush.PayFinishedRound() is { } prize) ShowResult(prize, winner);
    }

    /// <summary>
    /// Creates the players at the counter, first the player and then the bots. Bots that haven't joined yet are hidden.
    /// </summary>
    private Node MakeStandings()
    {
        Rush.BotManager.AdvanceBots();
        int bestScore = Data.Bots.Select(bot => bot.Score).Append(Data.Score).Max();
        AddPlayer(Rush.OwnStanding, Data.ScoreBeforePopup);
        foreach (var bot in Data.Bots)
        {
            var avatar = AddPlayer(new(bot.Name, bot.AvatarId, bot.Score), bot.ScoreBeforePopup);
            avatar.Active = Rush.BotManager.IsBotJoined(bot);
        }
        return new Node
        {
            Size = Length.Fill, Layout = Layout.Row(spread: 0),
            Children = [.. instantiatedAvatars],
        };

        AvatarWithBurger AddPlayer(Standing standing, int previousScore)
        {
            var avatar = new AvatarWithBurger(standing, SceneHeight);
            avatar.SetScore(ScaleBurgerScore(standing.Score, bestScore), ScaleBurgerScore(previousScore, bestScore));
            instantiatedAvatars.Add(avatar);
            return avatar;
        }
    }

    /// <summary>
    /// Remembers the scores that the player has seen. When the time is up, only the new layers fall on the burgers.
    /// </summary>
    private void SaveSeenScores()
    {
        if (instantiatedAvatars is not [var ownAvatar, .. var others]) return;
        Data.ScoreBeforePopup = ownAvatar.Standing.Score;
        foreach (var (bot, avatar) in Data.Bots.Zip(others))
            if (avatar.Active) bot.ScoreBeforePopup = avatar.Standing.Score;
    }

    /// <summary>
    /// Returns the number of layers for a score. If the highest burger gets too high, all burgers shrink in proportion.
    /// </summary>
    public static int ScaleBurgerScore(int score, int bestScore) =>
        bestScore <= MaxBurgerScore ? score : (int)MathF.Round(score / (float)bestScore * MaxBurgerScore);

    private void UpdateRanks()
    {
        foreach (var (avatar, rank) in instantiatedAvatars.Zip(Rush.GetRankings())) avatar.SetRank(rank);
    }

    private void LetBotsJoin()
    {
        bool hasNewPlayer = false;
        foreach (var (avatar, bot) in instantiatedAvatars.Skip(1).Zip(Data.Bots))
        {
            if (avatar.Active || !Rush.BotManager.IsBotJoined(bot)) continue;
            hasNewPlayer = true;
            avatar.Active = true;
            avatar.PopUp();
            if (bot.Score == 0) avatar.Begin();
        }
        if (hasNewPlayer) UpdateRanks();
    }

    // ---- the end of a round
    private void ShowResult(List<Reward> prize, AvatarWithBurger winner)
    {
        string message = winner.Standing.IsMe ? Text.LiveOps("rush_hour_i_win")
            : Text.LiveOps("rush_hour_wins", ("NAME", winner.Standing.Name));
        var winnerText = new PopupText(message) { FontSize = 72, Weight = 800, Opacity = 0 };
        contentArea.ReplaceChildren(winnerText,
            new PopupText(Text.LiveOps(Data.ended ? "event_ended" : "rush_hour_round_over")) { Colour = Palette.Soft },
            new BigButton(Text.Misc(Data.ended ? "finish" : "ok"), Close) { Name = "finish" });
        unseenPrize = prize;
        Start(Celebrate(winner, winnerText));
    }

    /// <summary>
    /// Celebrates the winner when the last layers have fallen on the burger, and then shows the prize. A tap speeds up
    /// the burgers.
    /// </summary>
    private Steps Celebrate(AvatarWithBurger winner, Node winnerText)
    {
        using (new FastForward(this))
        {
            yield return Wait.Seconds(.7f);
            yield return Wait.Until(() => !winner.IsGrowing);
        }
        winnerText.FadeIn();
        kitchenLayer.Add(MakeDarkness()).FadeIn(.5f);
        stage.Find<Node>("prizes")?.FadeOut(.5f);  // makes room for the spotlight
        winner.Win();
        if (unseenPrize.Count == 0) yield break;
        yield return Wait.Seconds(1.3f);
        var prize = new RewardParam(unseenPrize);
        unseenPrize = [];
        OpenOver(PopupType.Reward, prize);
    }

    protected override void OnLeave() => ShowMissedGifts(new(unseenPrize));
}
