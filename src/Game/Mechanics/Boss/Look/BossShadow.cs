namespace Zimoweave;

/// <summary>A shadow on the board while a boss throws. Until it has gone, touches on the board don't count.</summary>
public sealed class BossShadow : Node
{
    private const float FadeInSpeed = 8, FadeOutSpeed = 6;  // change of opacity per second
    private readonly TileManager board;
    private readonly BoardView view;

    public BossShadow(TileManager board, BoardView view)
    {
        this.board = board;
        this.view = view;
        Anchor = Place.TopLeft;
        Touchable = false;
        Opacity = 0;
        Size = Length.Fill;
    }

    protected override void Update(float delta)
    {
        float speed = board.theBoss?.BlocksBoard == true ? FadeInSpeed : -FadeOutSpeed;
        Opacity = Math.Clamp(Opacity + delta * speed, 0, 1);
    }

    protected override void Paint(Pen pen) => pen.Box(view.GridArea, 22, Palette.Shade.Fade(.26f));
}
