namespace Zimoweave;

/// <summary>Lets a box with a claimed prize fly from a popup to the middle of the screen, where it opens.</summary>
public static class PrizeBox
{
    /// <summary>Starts the animation. The returned routine ends when the player has closed the rewards.</summary>
    /// <param name="box">The box in the popup, which disappears for good.</param>
    /// <param name="onClosed">Called when the player has closed the rewards, for callers that don't wait for the
    /// routine.</param>
    /// <param name="info">How analytics records the popup with the rewards.</param>
    public static Routine Open(PopupBase popup, Node box, BoxesRank rank, List<Reward> rewards, Action? onClosed = null,
        PopupInfo? info = null, bool hasTitle = true) =>
        popup.Start(Fly(popup, box, rank, rewards, onClosed, info, hasTitle));

    private static Steps Fly(
        PopupBase popup, Node box, BoxesRank rank, List<Reward> rewards, Action? onClosed, PopupInfo? info,
        bool hasTitle)
    {
        var arriving = new ArrivingRewards(popup, rewards);
        yield return Wait.Until(() => popup.IsInFront);  // another popup may have opened while the server was asked
        bool isClosed = false;
        using (popup.BlockInput("a prize flies"))
        using (new FastForward(popup))
        using (UiPopupInteraction.HideHud(popup))
        {
            // This box is scaled round its middle, so that it starts exactly where the other one stood.
            var flyingBox = popup.Add(new RewardBoxSkin(RewardPopup.GiftSize, rank)
            {
                IgnoresLayout = true, Origin = Place.Center,
            });
            yield return Wait.Layout;
            var startOffset = flyingBox.ToLocal(box.Center) - flyingBox.ActualSize / 2;
            // The popup, and the box in it, may be enlarged.
            float startScale = flyingBox.LocalArea(box.Bounds).Width / RewardPopup.GiftSize;
            float endScale = RewardPopup.WideScale;
            float drop = RewardPopup.GiftDrop * endScale;
            box.Opacity = 0;
            box.Touchable = false;
            (box.Parent as RankBadge)?.ShowTaken();
            yield return flyingBox.Tween(.5f, t =>
            {
                float arc = 500 * t * MathF.Max(0, 1 - t);
                flyingBox.Translation = startOffset * (1 - t) + new Vector2(0, drop * t - arc);
                flyingBox.Scale = startScale + (endScale - startScale) * t;
            }, Ease.InOut);
            arriving.Dispose();  // from now on, the reward popup itself holds them back
            var param = new RewardParam(rewards) { box = rank, titleText = hasTitle ? null : "" };
            PopupManager.Instance.ShowPopupNow(PopupType.Reward, param, onHideCallback: OnHidden,
                showOverCurrentPopup: true, popupInfo: info);
            yield return Wait.Seconds(.15f);
            flyingBox.Remove();
        }
        yield return Wait.Until(() => isClosed);

        void OnHidden()
        {
            isClosed = true;
            onClosed?.Invoke();
        }
    }
}
