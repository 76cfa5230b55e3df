namespace Zimoweave;

/// <summary>
/// The game board: a ring of twenty tiles round the wooden field on which the die rolls. It only shows what it is told
/// and knows no rules. Tile 0 lies at the lower left; from there the tiles run up and on clockwise.
/// </summary>
public sealed class DiceBoard : Node
{
    public const int Columns = 5, Rows = 7, TileCount = 20;
    public const float FrameWidth = 32, StepX = 200, StepY = 174;
    public const float FullWidth = Columns * StepX + 2 * FrameWidth - 10, FullHeight = Rows * StepY + 2 * FrameWidth;

    private readonly List<DiceToken> tokens = [];
    private readonly Dictionary<DiceToken, int> tileOfToken = [];
    /// <summary>
    /// Tokens in the air. Until they have landed, they don't count when the tokens on a tile are arranged.
    /// </summary>
    private readonly HashSet<DiceToken> tokensInAir = [];

    public DiceBoard(IReadOnlyList<(DiceTileKind Kind, int Number)> tiles)
    {
        Width = FullWidth;
        Height = FullHeight;
        Tiles = [.. tiles.Select((tile, i) =>
            new DiceTile(tile.Kind, tile.Number, DirectionFrom(i)) { Offset = TileCorner(i) })];
        Children = [new DiceWood(), .. Tiles, Pouch, Die];
        Die.Translation = DieRestPoint;
        Die.Order = 200;
    }

    protected override void OnEnter() => Listen(Die.Knocked, force => ShakeTiles(force, Die.Translation));

    public IReadOnlyList<DiceTile> Tiles { get; }
    public Die Die { get; } = new();
    public GemPouch Pouch { get; } = new() { Anchor = Place.Top, Offset = V(0, FrameWidth + StepY + 30) };

    /// <summary>The point at which the die comes to rest.</summary>
    public static Vector2 DieRestPoint => V(FullWidth / 2, FullHeight / 2 + 110);

    /// <summary>Returns the upper left corner of a tile. The tile after the last one is the first.</summary>
    private static Vector2 TileCorner(int tile)
    {
        tile %= TileCount;
        var (column, row) = tile switch
        {
            < Rows => (0, Rows - 1 - tile),                                       // up on the left
            < Rows + Columns - 1 => (tile - Rows + 1, 0),                         // along the top
            < 2 * Rows + Columns - 2 => (Columns - 1, tile - Rows - Columns + 2), // down on the right
            _ => (TileCount - tile, Rows - 1),  // back along the bottom
        };
        return V(FrameWidth + column * StepX, FrameWidth + row * StepY);
    }

    private static Vector2 DirectionFrom(int tile) => Vector2.Normalize(TileCorner(tile + 1) - TileCorner(tile));

    /// <summary>
    /// Returns where a token's foot stands on a tile, and the token's size. Of several tokens the last one, the
    /// player's own, stands in front.
    /// </summary>
    private static (Vector2 Foot, float Scale) PlaceOnTile(int tile, int index, int count)
    {
        var middle = TileCorner(tile) + V(DiceTile.FullWidth / 2, 98);
        if (count == 1) return (middle, 1);
        if (count == 2) return (middle + V(index * 88 - 44, 0), .84f);
        if (index == count - 1) return (middle, .8f);
        float sideways = index / (count - 2f) * 2 - 1;  // from -1 to 1, in an arc behind the player
        return (middle + V(sideways * 70, 46 * sideways * sideways - 60), .62f);
    }

    public void AddToken(DiceToken token, int tile)
    {
        tokens.Add(Add(token));
        tileOfToken[token] = tile;
        ArrangeTokens(tile, 0);
    }

    public void RemoveToken(DiceToken token)
    {
        tokens.Remove(token);
        if (tileOfToken.Remove(token, out int tile)) ArrangeTokens(tile, .2f);
        token.Remove();
    }

    /// <summary>
    /// Moves a token tile by tile, so that the player can count along. If the player's own token ends on a gift or the
    /// bank, its last hop is a big leap that shakes the board.
    /// </summary>
    public Steps Move(DiceToken token, int steps, Action<int>? onLanded = null)
    {
        using var walk = BeginWalk(token);
        for (int i = 1; i <= steps; i++)
        {
            int previous = tileOfToken[token], next = (previous + 1) % TileCount;
            tileOfToken[token] = next;
            token.Order = DrawOrder(next) + 50;
            bool isLast = i == steps, isLeap = isLast && token.IsMe && Tiles[next].IsSpecial;
            var foot = PlaceOnTile(next, 0, 1).Foot;
            if (isLeap) yield return token.Hop(foot, 40, .8f, growth: .8f);
            else if (isLast) yield return token.Hop(foot, 130, .34f);
            else yield return token.Hop(foot);
            if (i == 1) ArrangeTokens(previous, .2f);
            Tiles[next].Sink(stays: isLast);
            if (isLeap) ShakeTiles(1, token.Translation);
            onLanded?.Invoke(i);
            yield return Wait.Seconds(.05f);
        }
        walk.End();  // from now on the token counts among those on its tile
        ArrangeTokens(tileOfToken[token], .2f);
    }

    /// <summary>Moves a token to a tile in one high leap over the whole board.</summary>
    public Steps Leap(DiceToken token, int tile)
    {
        using var walk = BeginWalk(token);
        int previous = tileOfToken[token];
        tileOfToken[token] = tile;
        token.Order = DrawOrder(TileCount) + 100;
        ArrangeTokens(previous, .2f);
        yield return token.Hop(PlaceOnTile(tile, 0, 1).Foot, 420, .8f);
        Tiles[tile].Sink(stays: true);
        walk.End();  // from now on the token counts among those on its tile
        ArrangeTokens(tile, .2f);
    }

    private Lease BeginWalk(DiceToken token)
    {
        tokensInAir.Add(token);
        return Lease("a token walks", () => tokensInAir.Remove(token));
    }

    public int TileOf(DiceToken token) => tileOfToken[token];

    /// <summary>Turns all tiles over to their new numbers, in a wave that runs round the board.</summary>
    public void Flip(IReadOnlyList<int> numbers)
    {
        for (int i = 0; i < TileCount; i++)
        {
            Tiles[i].Flip(numbers[i], i * .055f);
            foreach (var token in TokensOn(i)) token.Hop(token.Translation, 130, .46f, i * .055f);
        }
    }

    private static int DrawOrder(int tile) => 10 + (int)(TileCorner(tile).Y / StepY) * 5;

    private IEnumerable<DiceToken> TokensOn(int tile) =>
        tokens.Where(token => tileOfToken[token] == tile && !tokensInAir.Contains(token));

    private void ArrangeTokens(int tile, float seconds)
    {
        DiceToken[] tokensHere = [.. TokensOn(tile).OrderBy(token => token.IsMe)];
        for (int i = 0; i < tokensHere.Length; i++)
        {
            var token = tokensHere[i];
            var from = token.Translation;
            float oldScale = token.Scale;
            var (to, newScale) = PlaceOnTile(tile, i, tokensHere.Length);
            token.Order = DrawOrder(tile) + i;
            if (seconds <= 0)
            {
                token.Translation = to;
                token.Scale = newScale;
            }
            else token.Tween(seconds, t =>
            {
                token.Translation = Vector2.Lerp(from, to, t);
                token.Scale = oldScale + (newScale - oldScale) * t;
            });
        }
    }

    /// <summary>Shakes the tiles round an impact: the nearer a tile, the more.</summary>
    private void ShakeTiles(float force, Vector2 center)
    {
        foreach (var tile in Tiles)
        {
            float distance = Vector2.Distance(tile.Offset + V(DiceTile.FullWidth, DiceTile.FullHeight) / 2, center);
            float strength = force * (1.3f - distance / 620);
            if (strength > .08f) tile.Shake(strength);
        }
    }
}
