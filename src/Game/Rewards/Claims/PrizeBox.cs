namespace Zimoweave;

/// <summary>A box whose prize was claimed flies out of a popup to the middle of the screen, and opens there.</summary>
public static class PrizeBox
{
    /// <summary>Wait for it: it ends when the player has put the rewards away.</summary>
    /// <param name="box">It leaves its place for good.</param>
    /// <param name="seen">For who doesn't wait.</param>
    /// <param name="info">What analytics hears of it.</param>
    public static Routine Open(PopupBase over, Node box, BoxesRank rank, List<Reward> rewards, Action? seen = null,
        PopupInfo? info = null, bool isTitled = true) =>
        over.Start(Fly(over, box, rank, rewards, seen, info, isTitled));

    private static Steps Fly(
        PopupBase over, Node box, BoxesRank rank, List<Reward> rewards, Action? seen, PopupInfo? info,
        bool isTitled)
    {
        var held = new HeldBack(over, rewards);
        yield return Wait.Until(() => over.IsInFront);              // a server was asked, and another popup has come
        bool isSeen = false;
        using (over.BlockInput("a prize flies"))
        using (new Haste(over))
        using (UiPopupInteraction.StepAside(over))
        {
            // It grows round its middle: so it sets off exactly where the other one stood.
            var flyer = over.Add(new RewardBoxSkin(RewardPopup.GiftSize, rank) { Loose = true, Origin = Place.Center });
            yield return Wait.Layout;
            var way = flyer.ToLocal(box.Center) - flyer.Extent / 2;
            float small = flyer.LocalArea(box.Bounds).Width / RewardPopup.GiftSize;     // its scene may stand larger
            float large = RewardPopup.Larger, down = RewardPopup.GiftDrop * large;
            (box.Opacity, box.Touchable) = (0, false);
            (box.Parent as RankBadge)?.Tick();
            yield return flyer.Tween(.5f, t =>
            {
                flyer.Shift = way * (1 - t) + new Vector2(0, down * t - 500 * t * MathF.Max(0, 1 - t));
                flyer.Scale = small + (large - small) * t;
            }, Ease.InOut);
            held.Dispose();                                         // the gift holds them back itself
            PopupManager.Instance.ShowPopupNow(PopupType.Reward,
                new RewardParam(rewards) { box = rank, heading = isTitled ? null : "" },
                onHideCallback: () => { isSeen = true; seen?.Invoke(); }, showOverCurrentPopup: true, popupInfo: info);
            yield return Wait.Seconds(.15f);
            flyer.Remove();
        }
        yield return Wait.Until(() => isSeen);
    }
}
