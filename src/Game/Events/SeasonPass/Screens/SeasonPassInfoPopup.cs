/*
 * Explains the season with a picture and two texts. The picture is a looping demo that takes its
 * prizes from the running pass but moves only its own track and tiles, so the player's progress is
 * not touched.
 */
namespace Zimoweave;

/// <summary>
/// The popup that explains the season: points lead up the ladder, and each tier has one or two prizes.
/// </summary>
public sealed class SeasonPassInfoPopup() : EventInfoPopup(EventName.SeasonPass)
{
    private static SeasonPassController Pass => EventsManager.Get<SeasonPassController>();

    protected override Node[] MakeExplanation() =>
    [
        new PictureWindow(700, new SeasonView(Pass.Look), new TiersDemo(Pass)),
        new PopupText(Text.LiveOps("season_pass_info", Pass.CurrencyVariable)),
        new PopupText(Text.LiveOps("season_pass_info2")) { Colour = Palette.Soft },
    ];

    /// <summary>A short show that repeats: the first three tiers are reached, one after the other.</summary>
    private sealed class TiersDemo : Node
    {
        private const int TierCount = 3;
        private readonly PrizeTile[] free, premium;
        private readonly PrizeTrack track;
        private readonly Icon coin;

        public TiersDemo(SeasonPassController pass)
        {
            Layout = Layout.Row(50);
            Touchable = false;
            // Both lanes must exist before the track, which pairs them by index: stop 0 is
            // labelled "1" and holds free[0] and premium[0].
            free = MakeLane(pass.GetBaseRewards, isPremium: false);
            premium = MakeLane(pass.GetPremiumRewards, isPremium: true);
            track = new PrizeTrack([.. free.Select((tile, i) => new PrizeStop($"{i + 1}", tile, premium[i]))], 196, 164,
                isUpright: true, startsAtBottom: true);
            coin = new Icon(pass.Icon, 190);
            Children = [coin, track];

            static PrizeTile[] MakeLane(Func<int, ZimoRewardsHolder> getPrize, bool isPremium) =>
            [
                .. Enumerable.Range(0, TierCount)
                    .Select(tier => new PrizeTile(getPrize(tier).AsList(), 164, isPremium)),
            ];
        }

        protected override bool HasAmbientAnimation => true;
        protected override void OnShow() => Start(Play());

        private Steps Play()
        {
            while (true)
            {
                // Each round starts from zero again, since the last one left the track at 3 and
                // the tiles ready.
                track.Reached = 0;
                foreach (var tile in free.Concat(premium)) tile.State = PrizeState.Ahead;
                // Not awaited, so the fade runs within the pause that follows.
                FadeTo(1, .2f);
                yield return Wait.Seconds(.7f);
                for (int tier = 0; tier < TierCount; tier++)
                {
                    coin.Pulse(.4f, growth: .16f);
                    // Tiers count from 0 but the track counts reached ones: tier 0 moves it to 1,
                    // and only after that do its two prizes become ready. The coin's pulse isn't
                    // awaited and plays along with this.
                    yield return track.AnimateTo(tier + 1, .6f);
                    free[tier].State = PrizeState.Ready;
                    premium[tier].State = PrizeState.Ready;
                    yield return Wait.Seconds(.5f);
                }
                yield return Wait.LoopPause(1.4f);
                // Awaited, so that the jump back to zero happens while the demo is faded out.
                yield return FadeOut(.2f);
            }
        }
    }
}
