namespace Zimoweave;

/// <summary>A small frame with a picture of the story. It is locked until the player has won the picture.</summary>
public sealed class StoryPartFrame : ZimoButton
{
    private readonly Node picture;
    private readonly CornerMask corners = new(26, Palette.Mist);
    private readonly NewMark newMark = new() { Active = false, Pivot = Place.TopRight, Offset = default };
    private readonly Func<Node> makePicture;

    public StoryPartFrame(Func<Node> makePicture, float width)
    {
        this.makePicture = makePicture;
        Width = width;
        Height = width * 1.095f;
        Radius = 34;
        Padding = 10;
        Children =
        [
            picture = new Node { Size = Length.Fill, Touchable = false, Children = [MakeLock()] },
            corners, newMark,
        ];
        IsEnabled = false;
        IsSelected = false;
    }

    protected override void ShowEnabled() { }

    public void Unlock()
    {
        if (IsEnabled) return;
        IsEnabled = true;
        picture.ReplaceChildren(makePicture());
    }

    /// <summary>Shows the picture as a pale mosaic, because it is the next one to be won.</summary>
    public void ShowMosaic(Node mosaic) => picture.ReplaceChildren(mosaic, MakeLock());

    private Icon MakeLock() => new("locked", Width.Value * .4f);

    /// <summary>True if the picture is new, and the player hasn't looked at it yet.</summary>
    public bool IsMarkedNew { set => newMark.Active = value; }
    public bool IsSelected
    {
        set
        {
            var colour = value ? Palette.Sun : Palette.Mist;
            corners.Colour = colour;
            HasNoEffect = value;
            Fill = colour;
        }
    }

    private sealed class NewMark() : Badge(Zimoweave.Text.Misc("new"))
    {
        protected override bool IsAmbient => true;
        protected override void Update(float delta) => Scale = 1 + .1f * (float)Math.Sin(App.Current.Time * 5);
    }
}
