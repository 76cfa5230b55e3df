namespace Zimoweave;

/// <summary>
/// A burger with one layer for each point. New layers drop from above, wobble and settle. A burger that gets too high
/// loses its oldest layers.
/// </summary>
public sealed partial class Burger : Node
{
    private const float LayerHeight = 21;
    private const int MinPiecesToSway = 9;

    private readonly List<BurgerIngredientSprite> pieces = [];  // from bottom to top
    private readonly Particles crumbs = new() { Size = 10, Order = 1000, Anchor = Place.TopLeft };
    private readonly Node hat = new()
    {
        Width = 96, Height = 84, Anchor = Place.TopLeft, Pivot = Place.Center, Order = 900, Active = false,
        Touchable = false, Children = [new CookHat()],
    };
    private readonly BurgerPhysics physics;
    /// <summary>The number of layers that are there or falling, and the number that the burger will have.</summary>
    private int spawnCount, targetScore;
    private Routine? dropRoutine;
    private float time;

    public Burger(float height)
    {
        Width = BurgerIngredientSprite.FullWidth;
        Height = height;
        Touchable = false;
        physics = new(OnPieceLanded);
        Add(crumbs);
        Add(hat);
    }

    private float FullHeight => Height.Value;
    /// <summary>True if a sound is played when a layer lands.</summary>
    public bool PlaysSound;
    /// <summary>True for the burger of the leading player, which wears a cook's hat.</summary>
    public bool IsLeading
    {
        get;
        set
        {
            field = value;
            hat.Active = value;
        }
    }

    /// <summary>Replaces the cook's hat by a crown, because this player has won the round.</summary>
    public void WearCrown()
    {
        IsLeading = true;
        hat.ReplaceChildren(new Icon("crown", 130) { Offset = V(0, -8) });
        hat.Tween(.7f, t => hat.Children[0].Translation = V(0, -420 * (1 - t)), Ease.OutBack);
    }

    /// <summary>
    /// Shows the burger for a score. If a lower previous score is given, the missing layers drop on the burger one by
    /// one. Call this only once for each burger.
    /// </summary>
    public void SetScore(int score, int previous = -1)
    {
        bool grows = previous >= 0 && previous < score;
        spawnCount = grows ? previous : score;
        targetScore = score;
        AddPart(BurgerPart.BottomBun);
        for (int i = 0; i < spawnCount; i++) AddPart(BurgerPart.Ingredient, i);
        if (!grows && score > 0) AddPart(BurgerPart.TopBun);
        RemoveLowestLayers(isInstant: true);
    }

    private void OnPieceLanded(Vector2 position)
    {
        crumbs.Burst(position + V(0, 12), 7, 260, 13, .5f, Palette.Sun, Palette.Leaf, Palette.Cream);
        if (PlaysSound) AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land);
    }

    protected override void OnShow()
    {
        if (spawnCount < targetScore) dropRoutine ??= Start(Drop());
    }

    private void Clear()
    {
        foreach (var piece in Children.OfType<BurgerIngredientSprite>().ToArray())
        {
            physics.RemovePiece(piece);
            piece.Remove();
        }
        pieces.Clear();
    }

    private void AddPart(BurgerPart part, int layer = 0) => PlacePart(Add(new BurgerIngredientSprite(part, layer)));

    private void PlacePart(BurgerIngredientSprite piece)
    {
        pieces.Add(piece);
        piece.Offset = PositionOf(pieces.Count - 1);
        piece.Order = pieces.Count;
        physics.SetGround(Width.Value / 2, Top);
    }

    /// <summary>The upper edge of the burger without its upper bun, as a y position.</summary>
    private float Top => FullHeight - BurgerIngredientSprite.HeightOf(BurgerPart.BottomBun) + 6
        - LayerHeight * pieces.Count(piece => piece.Part == BurgerPart.Ingredient);

    private Vector2 PositionOf(int index)
    {
        float bunHeight = BurgerIngredientSprite.HeightOf(BurgerPart.BottomBun);
        float y = index == 0 ? bunHeight / 2 : bunHeight + index * LayerHeight - 16;
        if (pieces[index].Part == BurgerPart.TopBun) y += 16;
        return V(Width.Value / 2, FullHeight - y);
    }

    // ---- too many layers
    private void RemoveLowestLayers(bool isInstant)
    {
        while (Top < BurgerIngredientSprite.HeightOf(BurgerPart.TopBun) - 20 && pieces.Count > 2)
        {
            var oldest = pieces[1];  // the piece below it is the lower bun
            pieces.RemoveAt(1);
            if (isInstant) oldest.Remove();
            else oldest.FadeAway(.3f);
            for (int i = 0; i < pieces.Count; i++) Sink(pieces[i], PositionOf(i), isInstant);
            physics.SetGround(Width.Value / 2, Top);
        }
    }

    private static void Sink(Node piece, Vector2 to, bool isInstant)
    {
        var from = piece.Offset - to;
        piece.Offset = to;
        if (!isInstant && from != default) piece.Tween(.25f, t => piece.Translation = from * (1 - t));
    }

    // ---- high burgers sway
    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        physics.Update(delta);
        time += delta;
        Sway();
        if (pieces is [.., { Part: BurgerPart.TopBun } lid]) hat.Translation = lid.Offset + lid.Translation - V(0, 62);
        else hat.Translation = V(0, -2000);  // out of sight until there is an upper bun
    }

    private void Sway()
    {
        if (pieces.Count < MinPiecesToSway || dropRoutine.IsRunning) return;
        float lean = MathF.Sin(time * 2.1f) * (pieces.Count - MinPiecesToSway + 3) * 1.6f;
        for (int i = 1; i < pieces.Count; i++)
            pieces[i].Translation = V(lean * MathF.Pow(i / (float)pieces.Count, 2), 0);
    }
}
