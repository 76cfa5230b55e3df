/*
 * Builds a card that sets the banked score beside the score of the current run, each with its
 * rank, and lets the player bank the run. The figures are read once, when the card is built. The
 * button hands over to the controller, which does the banking and signals the board; this popup
 * only closes or reports that the network is missing. The picture above the ranks is decoration
 * that moves by its own clock.
 */
namespace Zimoweave;

/// <summary>
/// Asks whether to bank the points. It compares the player's present rank with the rank that the points would bring.
/// </summary>
public sealed class VedarudoSubmitScorePopup : PopupBase
{
    private static VedarudoController Dice => EventsManager.VedarudoController;

    protected override void OnEnter() => Listen(Dice.stateChanged, Close);

    protected override Node Build()
    {
        var board = Dice.Leaderboard;
        // Banking replaces the banked score and doesn't add to it: with 120 banked and 200 in this
        // run, the right side shows 200, not 320.
        var data = Dice.PlayerData;
        return new PopupCard(Text.LiveOps("vedarudo_submit_title"))
        {
            Width = 940, CardColours = Dice.CardColours,
            Children =
            [
                new PictureWindow(360, new DiceTable(), new WayToBank()) { StaysSmall = true },
                new Node
                {
                    Layout = Layout.Row(30),
                    Children =
                    [
                        new Rank(board.GetPlayerRank(), data.SubmittedScore), new Icon("right-arrow", 90),
                        new Rank(board.CalculateFutureRank(data.CurrentScore), data.CurrentScore),
                    ],
                },
                new PopupText(Text.LiveOps(
                    data.DiceRolls > 0 ? "vedarudo_submit_description" : "vedarudo_submit_without_dice")),
                new BigButton(Text.LiveOps("vedarudo_submit"), SubmitScore, "bank") { Name = "submit", Width = 620 },
            ],
        };
    }

    /// <summary>
    /// On success the run is already reset and saved before the popup closes, and the token's way
    /// home waits until the board is in front again. On failure nothing has changed, so the popup
    /// stays open for another try.
    /// </summary>
    private void SubmitScore()
    {
        if (Dice.SubmitScore()) Close();
        else Notice.Show(Text.Misc("you_are_offline"), "offline");
    }

    /// <summary>A place among the players, with the points for it.</summary>
    private sealed class Rank : Tray
    {
        public Rank(int rank, int points)
        {
            Width = 340;
            Padding = new(20, 14, 20, 10);
            Layout = Layout.Row(16);
            Children =
            [
                new Portrait(new Standing("", Player.PlayerAvatar, points, IsMe: true), 120, crowned: rank == 1),
                new Node
                {
                    Layout = Layout.Column(-6),
                    Children =
                    [
                        new Label($"#{rank}") { FontSize = 72, Weight = 800 },
                        new Label($"<icon={VedarudoController.PointsIcon}> {Numbers.Format(points)}") { FontSize = 48 },
                    ],
                },
            ];
        }
    }

    /// <summary>A picture in which gem after gem flies from the pouch to the bank.</summary>
    private sealed class WayToBank : AmbientNode
    {
        private readonly Icon[] gems =
            [.. Enumerable.Range(0, 5).Select(_ => new Icon(VedarudoController.PointsIcon, 62))];

        public WayToBank()
        {
            Size = Length.Fill;
            Touchable = false;
            Children =
            [
                .. gems, new GemPouch { Anchor = Place.BottomLeft, Offset = V(70, -30) },
                new Icon("bank", 270) { Anchor = Place.BottomRight, Offset = V(-60, -30) },
            ];
        }

        protected override void Animate()
        {
            for (int i = 0; i < gems.Length; i++)
            {
                // Runs from 0 to 1 in about 2.4 seconds. The five gems are a fifth of the way
                // apart; without the cast, integer division would put them all in one place.
                float t = (Time * .42f + i / (float)gems.Length) % 1;
                // A parabola: the height is -10 at both ends and -115 halfway, where the scale
                // peaks at 1. At the ends it is .6.
                gems[i].Translation = V(-230 + 450 * t, -10 - 420 * t * (1 - t));
                gems[i].Scale = .6f + 1.6f * t * (1 - t);
            }
        }
    }
}
