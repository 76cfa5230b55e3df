namespace Zimoweave;

/// <summary>
/// The podium with the three best racers, one of whom is the player. The button opens the player's prize, if there is
/// one for that rank.
/// </summary>
public sealed class RaceEventRankingsPopup : PopupBase
{
    private readonly PodiumScenery finishLine = new();
    private RewardBoxSkin box = null!;
    private Podium podium = null!;
    private BigButton claimButton = null!;
    private Icon medal = null!;
    private int rank;

    private static RaceEventController Race => EventsManager.Get<RaceEventController>();
    private static bool HasPrize(int rank) => Race.PrizeAt(rank) is { Count: > 0 };

    public RaceEventRankingsPopup() => canBeClosed = false;

    protected override Node Build()
    {
        var standings = Race.Leaderboard.Standings;
        rank = Race.Leaderboard.GetPlayerRank();
        box = MakePrizeBox(rank);
        var seats = Race.Leaderboard.Seats.Select(seat => seat.Rank).ToList();
        podium = new Podium(MakePlace, 420) { Anchor = Place.Bottom, Offset = new(0, -50) };
        return new PopupCard(Text.LiveOps("tiny_sprint_title"), closes: false)
        {
            Width = 960, CardColours = CardColours.Meadow,
            Children =
            [
                new PictureWindow(960, finishLine, podium),
                medal = new Icon(RankMedals.Icons[rank - 1], 250),
                claimButton = new BigButton(Text.Misc(HasPrize(rank) ? "claim" : "finish"), () => RunWhenSynced(Finish))
                {
                    Name = "claim",
                },
            ],
        };

        Node MakePlace(int place)
        {
            if (place > standings.Count) return new Node();
            return MakeWinner(standings[place - 1], place, RaceTrack.ColourOf(seats.IndexOf(place)));
        }
    }

    /// <summary>Shows the medal only in a wide window, because the podium stands outside of the card there.</summary>
    protected override void OnArranged() => medal.Active = IsWide;

    private Node MakeWinner(Standing player, int place, Color colour)
    {
        var winner = new Node
        {
            Width = 230, Height = 250,
            Children =
            [
                new DuelPlayer(player.Avatar, colour, 250, place == 1 ? DuelPose.Cheer : DuelPose.Stand),
                new NameLabel(player.Name)
                {
                    Anchor = Place.Bottom, Offset = new(0, 46), Width = 226, FontSize = 46, Weight = 800,
                    OutlineColour = Palette.Paper, OutlineWidth = 8,
                },
            ],
        };
        if (HasPrize(place)) winner.Add(place == rank ? box : MakePrizeBox(place));
        return winner;
    }

    /// <summary>
    /// Returns the prize box for a place. It stands on the left of the second racer and on the right of the others.
    /// </summary>
    private static RewardBoxSkin MakePrizeBox(int place) => new(120, (BoxesRank)place)
    {
        IgnoresLayout = true, Offset = new(place == 2 ? -34 : 34, 6),
        Anchor = place == 2 ? Place.BottomLeft : Place.BottomRight,
    };

    public override void Open()
    {
        base.Open();
        PlayAnimation(CelebrateWinners);
    }

    private Steps CelebrateWinners()
    {
        yield return podium.Start(podium.Rise());
        finishLine.Cheer();
        AudioManager.Instance.PlaySound(AudioType.Map_Success);
    }

    private void Finish()
    {
        claimButton.IsEnabled = false;
        Race.FinishAsSeen(rewards =>
        {
            if (rewards == null) Notice.ShowNoAnswer();  // the popup opens again later
            if (rewards is not { Count: > 0 }) Close();
            else PrizeBox.Open(this, box, (BoxesRank)rank, rewards, Close);
        });
    }
}
