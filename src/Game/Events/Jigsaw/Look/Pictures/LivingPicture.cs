namespace Zimoweave;

/// <summary>
/// The complete picture, without seams. It moves after a call of StartAnimation. It fills its parent.
/// </summary>
public sealed class LivingPicture : Node
{
    private readonly JigsawPicture picture;
    private readonly Camera camera;
    private readonly Background background;
    private bool isAnimated;

    public LivingPicture(JigsawPicture picture)
    {
        this.picture = picture;
        Size = Length.Fill;
        Clips = true;
        Touchable = false;
        AppearsWhenPainted = true;
        background = new Background(picture);
        camera = Add(new Camera
        {
            Size = Length.Fill, FitArea = JigsawPicture.Area,
            Children = [background, .. picture.MakeMovingParts()],
        });
    }

    /// <summary>Paints the large background on another thread, before this node is added.</summary>
    public Task PaintAhead(float width) => background.PaintAhead(App.Current.PixelScale * width / JigsawPicture.Side);

    /// <summary>Lets everything move that can, and switches the lights on.</summary>
    public void StartAnimation()
    {
        if (isAnimated) return;
        isAnimated = true;
        picture.IsAnimated = true;
        var finalParts = camera.Add(new Node
            { Anchor = Place.TopLeft, AppearsWhenPainted = true, Children = [.. picture.MakeFinalParts()] });
        finalParts.FadeIn(1.2f);
    }

    private sealed class Background : Painting
    {
        private readonly JigsawPicture picture;

        public Background(JigsawPicture picture) : base(picture.Light)
        {
            this.picture = picture;
            Anchor = Place.TopLeft;
        }

        protected override void DrawPicture(ClayPen clay) => picture.DrawBackground(clay);
    }
}
