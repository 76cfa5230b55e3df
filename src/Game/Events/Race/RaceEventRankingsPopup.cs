namespace Zimoweave;

/// <summary>The three best on their steps, the player among them. A tap opens the prize.</summary>
public sealed class RaceEventRankingsPopup : PopupBase
{
    private readonly FinishLine finish = new();
    private readonly RewardBoxSkin box = new(120) { Loose = true, Anchor = Place.BottomRight, Offset = new(34, 6) };
    private Podium podium = null!;
    private BigButton claim = null!;
    private int rank;

    private static RaceEventController Race => EventsManager.Get<RaceEventController>();

    public RaceEventRankingsPopup() => canBeClosed = false;

    protected override Node Build()
    {
        var all = Race.Leaderboard.Standings;
        rank = Race.Leaderboard.GetPlayerRank();
        box.SetupBoxSkin((BoxesRank)rank);
        podium = new Podium(place => all.Count < place ? new Node() : Winner(all[place - 1], place), 420)
        {
            Anchor = Place.Bottom, Offset = new(0, -50),
        };
        return new PopupCard(Text.LiveOps("tiny_sprint_title"), closes: false)
        {
            Width = 960, Ribbon = { Tone = Tone.Warm },
            Children =
            [
                new PictureWindow(960, finish, podium),
                claim = new BigButton(Text.Misc("claim"), Claim) { Name = "claim" },
            ],
        };
    }

    private Node Winner(Standing one, int place)
    {
        var portrait = new Portrait(one, 190, crowned: place == 1);
        if (one.IsMe) portrait.Add(box);
        return new()
        {
            Layout = Layout.Column(-6), Padding = new(0, 0, 0, 16),
            Children = [portrait, new Label(one.Name) { FontSize = 44, Width = 230, Plain = true, Weight = 800 }],
        };
    }

    public override void Open()
    {
        base.Open();
        Start(Honour());
    }

    private Steps Honour()
    {
        yield return podium.Start(podium.Rise());
        finish.Cheer();
    }

    private void Claim()
    {
        claim.Interactable = false;
        Race.Finish(won =>
        {
            if (won == null)
            {
                Notice.Say(Text.Misc("you_are_offline"), "wireless");
                claim.Interactable = true;
                return;
            }
            var achievements = GameManager.Instance.playerInfo.Achievements;
            achievements.AddStat(CustomStat.SprintsAttended, 1);
            if (rank == 1) achievements.AddStat(CustomStat.SprintsWon, 1);
            if (won.Count == 0) Close();
            else PrizeBox.Open(this, box, (BoxesRank)rank, won, Close);
        });
    }
}
