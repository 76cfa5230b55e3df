/*
 * Lists the active achievements before the finished ones and claims the claimable ones in a loop.
 * CollectNextReward scrolls to the first claimable item, Claim books it and opens its box, and
 * ShowNextRank updates the row and shelf when the box is done, then calls CollectNextReward again.
 * The loop ends when no item is claimable, or when the page has gone or a claim is refused. Each
 * round looks at the records held by the items, so an item must get its next rank before the
 * search runs again.
 */
namespace Zimoweave;

/// <summary>
/// The page with all achievements. Those that can be claimed open by themselves, one after another. If the player
/// leaves earlier, the rest is paid at once.
/// </summary>
public sealed class AchievementsPage : Node
{
    private static readonly PopupInfo boxPopupInfo =
        new(PopupGroup.Currency, PopupPlacement.Basic, PopupPlacementType.Info, "Reward");

    private readonly ShowQuestsPopup popup;
    private readonly MedalShelf shelf = new();
    private readonly Scroll scroll = new() { Size = Length.Fill };
    private readonly AchievementItem[] items;

    private static AchievementsSave Record => Player.Achievements;

    public AchievementsPage(ShowQuestsPopup popup)
    {
        this.popup = popup;
        // The check comes before the items are made, since they take over the records and the
        // search for claimable ones reads their status.
        Record.CheckAchievements();
        items = [.. Record.GetActiveAchievements().Concat(Record.GetFinishedAchievements())
            .Select(achievement => new AchievementItem(achievement))];
        scroll.Add(new Node { Width = Length.Fill, Layout = Layout.Column(12), Children = items });
        Size = Length.Fill;
        Layout = Layout.Column(20);
        AppearsWhenPainted = true;
        Children = [shelf.MakeWindow(), new Tray { Height = Length.Fill, Padding = 14, Children = [scroll] }];
        shelf.ShowCounts(Record);
    }

    protected override void OnShow() => Start(CollectNextReward());

    private Steps CollectNextReward()
    {
        var item = items.FirstOrDefault(item => item.Achievement.status == AchievementStatus.Claimable);
        if (item == null)
        {
            popup.Find<RoundButton>("close")?.IsDefault = true;
            yield break;
        }
        // The block lasts until this method ends, so it covers the wait and the scrolling but not
        // the opened box.
        using var block = BlockInput("an achievement opens", scroll);  // the close button and the bar still work
        using (new FastForward(this))
        {
            yield return Wait.Seconds(.5f);
            yield return scroll.ScrollTo(item, .3f);
        }
        popup.RunWhenSynced(() =>
        {
            // The callback may run after the player has left or begun to close the popup, so both
            // are checked again before anything is claimed.
            if (IsInTree && !popup.IsClosing) Claim(item);
        });
    }

    private void Claim(AchievementItem item)
    {
        var achievement = item.Achievement;
        // When the claim is refused, no box opens and the chain stops here, because only the box's
        // callback continues it.
        if (!Record.ClaimAchievement(achievement)) return;
        PrizeBox.Open(popup, item.RewardBox, AchievementItem.GetBoxRank(achievement.rank), achievement.Rewards,
            () => Start(ShowNextRank(item)), boxPopupInfo);
    }

    private Steps ShowNextRank(AchievementItem item)
    {
        using (new FastForward(this))
        {
            yield return Wait.Seconds(.2f);  // until the dark background behind the reward has faded
            // The item still holds the claimed record at this point. Its type stays the same from
            // rank to rank, so it serves to look up the record that follows.
            yield return Start(item.ShowNextRank(Record.GetAchievementByType(item.Achievement.type)!));
        }
        shelf.ShowCounts(Record);
        Record.CheckAchievements();
        yield return Start(CollectNextReward());
    }
}
