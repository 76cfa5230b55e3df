namespace Zimoweave;

/// <summary>
/// A short message that appears at the top and disappears by itself. A new one replaces the last one.
/// </summary>
public sealed class Notice : Box
{
    private sealed class LastNotice { public Notice? Shown; }

    private Notice(string text, string? icon)
    {
        Height = 120;
        Radius = 60;
        Fill = Palette.Glass;
        Shadow = 26;
        Padding = (44, 0);
        Layout = Layout.Row(18);
        Anchor = Place.Top;
        Offset = new(0, 240);
        OverlayOrder = ScreenLayers.Notification;
        Touchable = false;
        Opacity = 0;
        Children = [.. When(icon != null, () => new Icon(icon!, 76)), new Label(text) { FontSize = 50, Weight = 700 }];
    }

    public static void Show(string text, string? icon = null)
    {
        App.Get<LastNotice>().Shown?.Remove();
        App.Get<LastNotice>().Shown = App.Current.Root.Add(new Notice(text, icon));
    }

    /// <summary>
    /// Tells the player that the server hasn't answered. It may only be slow, so "you are offline" would be wrong while
    /// there is a network.
    /// </summary>
    public static void ShowNoAnswer() =>
        Show(Text.Misc(Util.IsInternetEnabled ? "no_answer" : "you_are_offline"), "offline");

    protected override void OnShow() => Start(ShowBriefly());

    private Steps ShowBriefly()
    {
        yield return Tween(.25f, t =>
        {
            Opacity = Math.Clamp(t, 0, 1);
            Translation = new(0, -80 * (1 - t));
        }, Ease.OutBack);
        yield return Wait.Seconds(1.8f);
        FadeAway(.25f);
    }
}
