using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The lesson after the first duel: Zimo explains what duels are played for. A tap ends it.</summary>
public sealed class TowersLesson : ScreenLesson
{
    private readonly DuelTowers towers;
    private readonly Zimo zimo = new(420, Pose.Point) { Anchor = Place.BottomLeft, Touchable = false };
    private bool isHeard;

    public TowersLesson(DuelTowers towers) : base() { this.towers = towers; Add(zimo); }

    /// <summary>On a wide screen Zimo stands further right, because the player's boat is at the left.</summary>
    protected override void OnArranged() =>
        zimo.Offset = App.Current.IsWide() ? V(.6f * Extent.X, -40) : V(30, -330);

    public Steps Show()
    {
        yield return Wait.Layout;
        Light((towers.Chest, InScene(48)));
        yield return zimo.Tween(.35f, t => zimo.Scale = t, Ease.Settle);
        Say(() => zimo.ToScreen(zimo.Extent * V(.5f, .02f)), Text.Tutorials("zimoclash_tut7"));
        yield return Wait.Seconds(.6f);
        var tap = Add(new TapAnywhere(() => isHeard = true));
        yield return Wait.Until(() => isHeard);
        tap.Remove();
        Hush();
        yield return this.FadeOut(.3f);
        Remove();
    }
}
