namespace Zimoweave;

/// <summary>
/// A high picture in the background of a climb. It moves more slowly than what stands in front of it.
/// </summary>
public abstract class ClimbBackdrop : Node
{
    private readonly float heightFactor;
    private readonly Color placeholderColour;
    private readonly Node picture;

    /// <param name="heightFactor">The height of the picture, as a multiple of the view's height.</param>
    /// <param name="placeholderColour">The colour that is seen until the picture is painted.</param>
    protected ClimbBackdrop(float heightFactor, Color placeholderColour, Node picture)
    {
        this.heightFactor = heightFactor;
        this.placeholderColour = placeholderColour;
        this.picture = picture;
        Size = Length.Fill;
        Touchable = false;
        Clips = true;
        picture.Width = Length.Fill;
        picture.Anchor = Place.TopLeft;
        Add(picture);
    }

    /// <summary>Which part of the picture is visible: from 0, its lower end, to 1, its upper end.</summary>
    public float ScrollPosition { get; set { field = value; PlacePicture(); } }

    protected override void OnArranged() => PlacePicture();
    private void PlacePicture()
    {
        float visibleHeight = ActualSize.Y;
        picture.Height = heightFactor * visibleHeight;
        picture.Translation = V(0, (ScrollPosition - 1) * (heightFactor - 1) * visibleHeight);
    }

    protected override void Draw(Pen pen) => pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y), 0, placeholderColour);
}
