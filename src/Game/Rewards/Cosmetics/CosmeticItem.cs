namespace Zimoweave;

/// <summary>A look that the player can choose. It has a mark when it is chosen, and a sign while it is new.</summary>
public sealed class CosmeticItem : ZimoButton
{
    public const float SideLength = 236;
    private const float FullWidth = 374;
    private readonly Icon checkmark = new("check-mark-button", 72)
    {
        IgnoresLayout = true, Anchor = Place.BottomRight, Offset = new(10, 10), Touchable = false,
    };
    private readonly Badge pulseImage = new(Text.Misc("new")) { Pivot = Place.TopRight, Offset = new(14, -16) };

    public readonly string id;
    public bool IsNew => pulseImage.Active;

    public bool IsChosen
    {
        get;
        set
        {
            checkmark.Active = value;
            HasNoEffect = value;
            field = value;
            var colour = value ? Palette.Sun : Palette.Mist;
            Fill = colour;
            foreach (var corners in this.All<CornerMask>()) corners.Colour = colour;
        }
    }

    private CosmeticItem(string id, Node picture, float width = SideLength)
    {
        this.id = id;
        Width = width;
        Height = SideLength;
        Radius = 48;
        Padding = 16;
        Children = [picture, checkmark, pulseImage];
        pulseImage.Active = id != CosmeticsSave.Default && Player.CosmeticsSave.HasUnseenCosmetics(id);
        IsChosen = false;
    }

    public static CosmeticItem MakeAvatar(Avatar avatar) =>
        new(avatar.avatarType.ToString(), new Icon(avatar.icon, 176));

    public static CosmeticItem MakeTheme(string id) => new(id, new Node
    {
        Size = Length.Fill, Touchable = false,
        Children = [new ThemePicture(id, 1336), new CornerMask(32, Palette.Mist)],
    }, FullWidth);

    public static CosmeticItem MakeTiles(string id) =>
        new(id, new TilePattern(CosmeticLoader.GetThemeTiles(id), ["###", "###"], 92), FullWidth);

    /// <summary>Shows that the look hasn't been won yet. A tap tells where to win it.</summary>
    public CosmeticItem Lock(string hint)
    {
        // There is no sign for new looks here: the look may be new on the board, but only borrowed.
        Children[0].Opacity = .42f;
        pulseImage.Active = false;
        Add(new Icon("locked", 84) { IgnoresLayout = true, Touchable = false });
        SetOnClickEvent(() =>
        {
            SpeechBubbleManager.Say(default, "");
            SpeechBubbleManager.Say(ToScreen(new(ActualSize.X / 2, 0)), hint, seconds: 2);
        });
        return this;
    }

    /// <summary>Removes the sign for new looks.</summary>
    public void MarkAsSeen()
    {
        pulseImage.Active = false;
        Player.CosmeticsSave.MarkAsSeen(id);
    }
}
