namespace Zimoweave;

// How new layers arrive: they fall and lie loosely on the burger for a moment, then they are straightened and belong to
// it.
public sealed partial class Burger
{
    private const float LooseSeconds = 1.15f, StraightenSeconds = .4f, SpawnTime = .24f, TopBunDelay = .3f;
    private const float MaxTilt = 15 * MathF.PI / 180;

    /// <summary>True while layers still fall on the burger.</summary>
    public bool IsGrowing => dropRoutine.IsRunning;

    /// <summary>Begins a round: the lower bun falls on the empty plate.</summary>
    public void Begin()
    {
        Clear();
        physics.SetGround(Width.Value / 2, FullHeight);
        dropRoutine = Start(DropPiece(new BurgerIngredientSprite(BurgerPart.BottomBun)));
    }

    private Steps Drop()
    {
        hat.Scale = 0;
        yield return PopupBase.ArrivalAround(this);
        yield return Wait.Seconds(.25f);
        for (; spawnCount < targetScore; spawnCount++)
        {
            Start(DropPiece(new BurgerIngredientSprite(BurgerPart.Ingredient, spawnCount)));
            yield return Wait.Seconds(SpawnTime);
        }
        yield return Wait.Seconds(SpawnTime + TopBunDelay);
        yield return Start(DropPiece(new BurgerIngredientSprite(BurgerPart.TopBun)));
        hat.GrowIn();  // grows, so that a crown can take its place unseen
    }

    private Steps DropPiece(BurgerIngredientSprite piece)
    {
        var random = App.Current.Random;
        Add(piece);
        piece.Order = 500;
        piece.Offset = V(Width.Value / 2 + random.Next(-9, 10), -90);
        bool isBun = piece.Part != BurgerPart.Ingredient;
        piece.Rotation = isBun ? 0 : MaxTilt * (random.NextSingle() * 2 - 1);
        physics.Add(piece, isBun ? BurgerIngredientSprite.HeightOf(piece.Part) - 12 : LayerHeight);
        yield return Wait.Seconds(LooseSeconds);
        physics.RemovePiece(piece);
        var landingPosition = piece.Offset + piece.Translation;
        float angle = MathF.IEEERemainder(piece.Rotation, MathF.Tau);
        PlacePart(piece);
        var offset = landingPosition - piece.Offset;
        yield return piece.Tween(StraightenSeconds, t =>
        {
            piece.Translation = offset * (1 - t);
            piece.Rotation = angle * (1 - t);
        }, Ease.InOut);
        RemoveLowestLayers(isInstant: false);
    }
}
