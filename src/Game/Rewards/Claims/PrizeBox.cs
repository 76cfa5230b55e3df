namespace Zimoweave;

/// <summary>Lets a box with a claimed prize fly from a popup to the middle of the screen, where it opens.</summary>
public static class PrizeBox
{
    /// <summary>Starts the animation. The returned routine ends when the player has closed the rewards.</summary>
    /// <param name="box">The box in the popup, which disappears for good.</param>
    /// <param name="seen">Called when the player has closed the rewards, for callers that don't wait for the
    /// routine.</param>
    /// <param name="info">How analytics records the popup with the rewards.</param>
    public static Routine Open(PopupBase over, Node box, BoxesRank rank, List<Reward> rewards, Action? seen = null,
        PopupInfo? info = null, bool isTitled = true) =>
        over.Start(Fly(over, box, rank, rewards, seen, info, isTitled));

    private static Steps Fly(
        PopupBase over, Node box, BoxesRank rank, List<Reward> rewards, Action? seen, PopupInfo? info,
        bool isTitled)
    {
        var held = new ArrivingRewards(over, rewards);
        yield return Wait.Until(() => over.IsInFront);  // another popup may have opened while the server was asked
        bool isSeen = false;
        using (over.BlockInput("a prize flies"))
        using (new FastForward(over))
        using (UiPopupInteraction.HideHud(over))
        {
            // This box is scaled round its middle, so that it starts exactly where the other one stood.
            var flyer = over.Add(new RewardBoxSkin(RewardPopup.GiftSize, rank) { Loose = true, Origin = Place.Center });
            yield return Wait.Layout;
            var way = flyer.ToLocal(box.Center) - flyer.ActualSize / 2;
            float small = flyer.LocalArea(box.Bounds).Width / RewardPopup.GiftSize;     // the popup may be enlarged
            float large = RewardPopup.WideScale, down = RewardPopup.GiftDrop * large;
            box.Opacity = 0;
            box.Touchable = false;
            (box.Parent as RankBadge)?.ShowTaken();
            yield return flyer.Tween(.5f, t =>
            {
                flyer.Translation = way * (1 - t) + new Vector2(0, down * t - 500 * t * MathF.Max(0, 1 - t));
                flyer.Scale = small + (large - small) * t;
            }, Ease.InOut);
            held.Dispose();  // from now on, the reward popup itself holds them back
            PopupManager.Instance.ShowPopupNow(PopupType.Reward,
                new RewardParam(rewards) { box = rank, titleText = isTitled ? null : "" },
                onHideCallback: () => { isSeen = true; seen?.Invoke(); }, showOverCurrentPopup: true, popupInfo: info);
            yield return Wait.Seconds(.15f);
            flyer.Remove();
        }
        yield return Wait.Until(() => isSeen);
    }
}
