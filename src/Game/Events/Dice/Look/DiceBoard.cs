using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The game board: a ring of twenty tiles round the wooden field on which the die rolls. It only shows what it is told
/// and knows no rules. Tile 0 lies at the lower left; from there the tiles run up and on clockwise.
/// </summary>
public sealed class DiceBoard : Node
{
    public const int Columns = 5, Rows = 7, Count = 20;
    public const float Frame = 32, StepX = 200, StepY = 174;
    public const float Wide = Columns * StepX + 2 * Frame - 10, Tall = Rows * StepY + 2 * Frame;

    private readonly List<DiceToken> tokens = [];
    private readonly Dictionary<DiceToken, int> tileOfToken = [];
    /// <summary>
    /// Tokens in the air. Until they have landed, they don't count when the tokens on a tile are arranged.
    /// </summary>
    private readonly HashSet<DiceToken> tokensInAir = [];

    public DiceBoard(IReadOnlyList<(DiceTileKind Kind, int Number)> tiles)
    {
        (Width, Height) = (Wide, Tall);
        Tiles = [.. tiles.Select((tile, i) =>
            new DiceTile(tile.Kind, tile.Number, DirectionFrom(i)) { Offset = TileCorner(i) })];
        Children = [new DiceWood(), .. Tiles, Pouch, Die];
        Die.Translation = DieRestPoint;
        Die.Order = 200;
    }

    protected override void OnEnter() => Listen(Die.Knocked, force => ShakeTiles(force, Die.Translation));

    public IReadOnlyList<DiceTile> Tiles { get; }
    public Die Die { get; } = new();
    public GemPouch Pouch { get; } = new() { Anchor = Place.Top, Offset = V(0, Frame + StepY + 30) };

    /// <summary>The point at which the die comes to rest.</summary>
    public static Vector2 DieRestPoint => V(Wide / 2, Tall / 2 + 110);

    private static Vector2 TileCorner(int i)
    {
        i = (i % Count + Count) % Count;
        var (column, row) = i switch
        {
            < Rows => (0, Rows - 1 - i),
            < Rows + Columns - 1 => (i - Rows + 1, 0),
            < 2 * Rows + Columns - 2 => (Columns - 1, i - Rows - Columns + 2),
            _ => (Count - i, Rows - 1),
        };
        return V(Frame + column * StepX, Frame + row * StepY);
    }

    private static Vector2 DirectionFrom(int tile) => Vector2.Normalize(TileCorner(tile + 1) - TileCorner(tile));

    /// <summary>
    /// Returns where a token's foot stands on a tile, and the token's size. Of several tokens the last one, the
    /// player's own, stands in front.
    /// </summary>
    private static (Vector2 Foot, float Scale) PlaceOnTile(int tile, int place, int of)
    {
        var middle = TileCorner(tile) + V(DiceTile.Wide / 2, 98);
        if (of == 1) return (middle, 1);
        if (of == 2) return (middle + V(place * 88 - 44, 0), .84f);
        float aside = place / (of - 2f) * 2 - 1;  // the others stand in a bow behind the player
        return place == of - 1 ? (middle, .8f) : (middle + V(aside * 70, 46 * aside * aside - 60), .62f);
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
    public Steps Move(DiceToken token, int steps, Action<int>? landed = null)
    {
        using var walks = BeginWalk(token);
        for (int i = 1; i <= steps; i++)
        {
            int left = tileOfToken[token], next = (left + 1) % Count;
            tileOfToken[token] = next;
            token.Order = DrawOrder(next) + 50;
            bool isLast = i == steps, isLeap = isLast && token.IsMe && Tiles[next].IsSpecial;
            var foot = PlaceOnTile(next, 0, 1).Foot;
            if (isLeap) yield return token.Hop(foot, 40, .8f, grows: .8f);
            else if (isLast) yield return token.Hop(foot, 130, .34f);
            else yield return token.Hop(foot);
            if (i == 1) ArrangeTokens(left, .2f);
            Tiles[next].Sink(stays: isLast);
            if (isLeap) ShakeTiles(1, token.Translation);
            landed?.Invoke(i);
            yield return Wait.Seconds(.05f);
        }
        walks.End();
        ArrangeTokens(tileOfToken[token], .2f);
    }

    /// <summary>Moves a token to a tile in one high leap over the whole board.</summary>
    public Steps Leap(DiceToken token, int tile)
    {
        using var walks = BeginWalk(token);
        int left = tileOfToken[token];
        tileOfToken[token] = tile;
        token.Order = DrawOrder(Count) + 100;
        ArrangeTokens(left, .2f);
        yield return token.Hop(PlaceOnTile(tile, 0, 1).Foot, 420, .8f);
        Tiles[tile].Sink(stays: true);
        walks.End();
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
        for (int i = 0; i < Count; i++)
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
        DiceToken[] here = [.. TokensOn(tile).OrderBy(token => token.IsMe)];
        for (int i = 0; i < here.Length; i++)
        {
            var token = here[i];
            var from = token.Translation;
            float size = token.Scale;
            var (to, scale) = PlaceOnTile(tile, i, here.Length);
            token.Order = DrawOrder(tile) + i;
            if (seconds <= 0)
            {
                token.Translation = to;
                token.Scale = scale;
            }
            else token.Tween(seconds, t =>
            {
                token.Translation = Vector2.Lerp(from, to, t);
                token.Scale = size + (scale - size) * t;
            });
        }
    }

    /// <summary>Shakes the tiles round an impact: the nearer a tile, the more.</summary>
    private void ShakeTiles(float force, Vector2 at)
    {
        foreach (var tile in Tiles)
        {
            float far = Vector2.Distance(tile.Offset + V(DiceTile.Wide, DiceTile.Tall) / 2, at);
            float felt = force * (1.3f - far / 620);
            if (felt > .08f) tile.Shake(felt);
        }
    }
}
