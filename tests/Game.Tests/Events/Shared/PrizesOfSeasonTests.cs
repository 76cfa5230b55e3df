/// <summary>A season adds something to the prizes of other events, which have no code for it.</summary>
public sealed class PrizesOfSeasonTests : EventTestBase
{
    private sealed class Season() : LiveEvent(EventName.SeasonalCollectionEvent, "season", ""), IPrizeAdjuster
    {
        /// <summary>
        /// The test changes this between updates to see whether the race notices.
        /// </summary>
        public int Tokens = 3;
        public override DateTime EndTime => DateTime.MaxValue;
        public override void UpdateRun() { }
        protected override void OnEnabled(Owner subscriptions) { }

        /// <summary>
        /// The position in the list is the place: first gets Tokens, second gets 1, and third gets
        /// nothing. Events other than the race get an empty list.
        /// </summary>
        public List<Reward> GetExtraPrizes(EventName other, int version) =>
            other != EventName.RaceEvent || Tokens == 0 ? []
            : [new(Consumable.CollectionToken, Tokens), new(Consumable.CollectionToken, 1)];
    }

    [Fact]
    public void Season_rewards_are_added_to_other_events_prizes_until_the_season_has_none()
    {
        var season = new Season();
        EventsManager.Instance.Add(season);
        var prizes = Enumerable.Range(1, 3).Select(rank =>
            new { RequiredRank = rank, Rewards = new[] { new { type = Coin, amount = 50 } } });
        Announce(EventName.RaceEvent, Config(1, 50, new { rankRewards = prizes }));
        Announce(EventName.RadiviRozo, Config(1, 50, new { PlacementRewards = prizes }));
        var race = Event<RaceEventController>();
        string DescribePrizes() => string.Join(" ", Enumerable.Range(1, 3)
            .Select(rank => string.Join("+", race.PrizeAt(rank)!.Select(reward => reward.amount))));

        // Amounts of one place are joined by a plus sign, so 50+3 means 50 coins and 3 tokens.
        Assert.Equal("50+3 50+1 50", DescribePrizes());
        var config = race.EventData;
        race.UpdateRun();
        // An update without a change in the season must keep the same config object instead of
        // building a new one.
        Assert.Same(config, race.EventData);
        season.Tokens = 6;
        race.UpdateRun();
        // The extras are added to the plain prizes anew. Adding to the last result would give
        // 50+3+6.
        Assert.Equal("50+6 50+1 50", DescribePrizes());
        season.Tokens = 0;
        race.UpdateRun();
        // An empty list must also take back the extras given earlier.
        Assert.Equal("50 50 50", DescribePrizes());
        Assert.Single(Event<RadiviRozoEventController>().PrizeAt(1)!);
    }
}
