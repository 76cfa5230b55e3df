/*
 * Builds a card with the week's prizes on a podium, a description, the time left and a button that
 * starts the next level.
 */
namespace Zimoweave;

/// <summary>The popup that explains the weekly leaderboard to players who have no points yet.</summary>
public sealed class ShowLeaderboardsStartPopup : PopupBase
{
    protected override bool CanBeRebuilt => true;

    protected override Node Build()
    {
        var week = EventsManager.Get<WeeklyLeaderboardController>();
        // A rank for which there is no prize box gets an empty node instead of null.
        var podium = new Podium(rank => RankBox.Of(rank, week.PrizeAt, 190) ?? new Node(), 270);
        return new PopupCard(Text.LiveOps("weekly_title"))
        {
            Children =
            [
                IsWide ? podium.PutInto(Podium.MakeWindow(new Stadium())) : podium,
                new PopupText(Text.LiveOps("weekly_description")),
                new TimePill(week),
                new BigButton(Text.Misc("play"), PlayNextLevel) { Name = "play" },
            ],
        };
    }
}
