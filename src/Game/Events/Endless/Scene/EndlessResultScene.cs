namespace Zimoweave;

/// <summary>
/// Shows how far a run came: a tower of lines rises out of the sea, and a flag marks the best run so far.
/// </summary>
public sealed class EndlessResultScene : Node
{
    public const float RiseSeconds = 1.6f;
    private const int MaxLines = 9;
    private const float WaterSeconds = .55f, PhoneWidth = 1080;
    /// <summary>
    /// For a wide window: how much larger the tower is, and how far it stands from the middle as a part of the width.
    /// </summary>
    private const float WideScale = 1.6f, WideOffset = -.14f;

    private readonly EndlessSea sea = new();
    private readonly EndlessTower tower;
    private readonly Zimo zimo = new(280, ZimoPose.Up) { Anchor = Place.Top, Pivot = Zimo.Feet, Origin = Zimo.Feet };
    private readonly Node flag;
    private readonly Particles confetti = new() { Size = Length.Fill, Gravity = 500, Order = 5 };
    private readonly float reachedShare, bestShare;
    private readonly bool isBest;
    private float shownShare;
    private bool isWaterInPlace;

    public EndlessResultScene(int score, int best, bool isBest)
    {
        Size = Length.Fill;
        Touchable = false;
        float highestScore = Math.Max(1, Math.Max(score, best));
        reachedShare = score / highestScore;
        bestShare = best / highestScore;
        this.isBest = isBest;
        tower = new EndlessTower(MaxLines + 1) { Anchor = Place.Top, Origin = Place.Top };
        flag = new Node
        {
            Anchor = Place.TopRight, Pivot = new(1, 1), Offset = new(-20, 0),
            Layout = Layout.Column(-6), Active = best > 0,
            Children =
            [
                new Icon("triangular-flag", 130),
                new Label(Numbers.Format(best)) { FontSize = 50, Weight = 800, Colour = Palette.Ink },
            ],
        };
        foreach (var node in NodesInSea) sea.Add(node);
        Children = [sea, confetti];
    }

    private Node[] NodesInSea => [tower, zimo, flag];
    private bool IsWide => ActualSize.IsWide();
    /// <summary>
    /// Where the water's surface is, measured from the top. In a narrow window there must be room for the number above
    /// the lines and for the buttons below them; in a wide window both stand beside the lines.
    /// </summary>
    private float Surface => ActualSize.Y - (IsWide ? 260 : 700);
    private float TowerHeight =>
        MathF.Min(MaxLines * EndlessTower.CellSize * tower.Scale, Surface - (IsWide ? 520 : 670));

    /// <summary>Lets the water rise over the whole screen, and then sink to its place under the sky.</summary>
    public Steps CloseOverBoard()
    {
        Opacity = 0;
        yield return Wait.Layout;
        PlaceTower(0);
        AudioManager.Instance.PlaySound(AudioType.NonStopZimo_GoingUnderWater);
        Opacity = 1;
        sea.HasSky = false;
        foreach (var node in NodesInSea) node.Opacity = 0;
        yield return Tween(WaterSeconds, t => sea.Surface = ActualSize.Y - (ActualSize.Y + 60) * t, Ease.InOut);
        sea.HasSky = true;
        foreach (var node in NodesInSea) node.Opacity = 1;
        yield return Tween(WaterSeconds, t => sea.Surface = -60 + (Surface + 60) * t, Ease.InOut);
        isWaterInPlace = true;
    }

    protected override void OnArranged()
    {
        tower.EnlargeIfWide(ActualSize, WideScale);
        zimo.EnlargeIfWide(ActualSize, WideScale);
        if (isWaterInPlace) sea.Surface = Surface;
        PlaceTower(shownShare);
    }

    public Steps Rise()
    {
        yield return Tween(RiseSeconds, t => PlaceTower(reachedShare * t), Ease.InOut);
        zimo.Play(isBest ? ZimoAct.LevelWin : ZimoAct.Idle);
        var top = V(ActualSize.X / 2 + tower.Translation.X, Surface - TowerHeight);
        if (isBest) confetti.Burst(top, 90, 1000, 26, 2.6f, Palette.Confetti);
    }

    private void PlaceTower(float share)
    {
        shownShare = share;
        float offset = IsWide ? WideOffset * ActualSize.X : 0;
        tower.Translation = V(offset, Surface - share * TowerHeight);
        zimo.Translation = tower.Translation + V(0, 10);
        // In a wide window the flag stays near the tower instead of the window's edge.
        float flagOffset = MathF.Min(0, (PhoneWidth * tower.Scale - ActualSize.X) / 2 + offset);
        flag.Translation = V(flagOffset, Surface - bestShare * TowerHeight);
    }
}
