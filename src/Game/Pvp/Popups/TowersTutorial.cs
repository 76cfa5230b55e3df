namespace Zimoweave;

/// <summary>The tutorial after the first duel: Zimo explains what duels are played for. A tap ends it.</summary>
public sealed class TowersTutorial : ScreenTutorial
{
    private readonly DuelTowers towers;
    private readonly Zimo zimo = new(420, ZimoPose.Point) { Anchor = Place.BottomLeft, Touchable = false };
    private bool isTapped;

    public TowersTutorial(DuelTowers towers)
    {
        this.towers = towers;
        Add(zimo);
    }

    /// <summary>Places Zimo: on a wide screen further right, because the player's figure stands at the left.</summary>
    protected override void OnArranged() =>
        zimo.Offset = App.Current.IsWide() ? V(.6f * ActualSize.X, -40) : V(30, -330);

    public Steps Show()
    {
        yield return Wait.Layout;
        Light(() => [(towers.Chest, CornersInScene(48))]);
        yield return zimo.GrowIn(.35f);
        Say(() => zimo.ToScreen(zimo.ActualSize * V(.5f, .02f)), Text.Tutorials("zimoclash_tut7"), asksForTap: true);
        yield return Wait.Seconds(.6f);
        var tapArea = Add(new TapAnywhere(() => isTapped = true));
        yield return Wait.Until(() => isTapped);
        tapArea.Remove();
        HideMessage();
        yield return FadeOut(.3f);
        Remove();
    }
}
