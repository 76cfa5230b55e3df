namespace Zimoweave;

/// <summary>Introduces the event: a puzzle board climbs out of the sea, line after line without an end.</summary>
public sealed class EndlessEventStartPopup() : EventStartPopup(EventName.NonStop, "nonstop_zimo_desc")
{
    private const float PictureHeight = 760;

    protected override Node Picture => new PictureWindow(PictureHeight, new Climbing());

    /// <summary>A tower that climbs out of the sea without an end, with Zimo beside it.</summary>
    private sealed class Climbing : AmbientNode
    {
        private readonly EndlessTower tower = new(16) { Anchor = Place.Top, Offset = new(70, 40) };
        private readonly EndlessSea sea = new(600);
        private readonly Zimo zimo = new(300, ZimoPose.Up) { Anchor = Place.TopLeft, Offset = new(30, 380) };

        public Climbing()
        {
            Size = Length.Fill;
            Touchable = false;
            sea.Add(new Node
            {
                Width = PictureWindow.StandardWidth, Height = PictureHeight, Anchor = Place.Top,
                Children = [tower, zimo],
            });
            Add(sea);
        }

        protected override void Animate()
        {
            tower.Translation = EndlessTower.GetClimbOffset(Time * .45f);
            zimo.Translation = new(0, 12 * MathF.Sin(Time * 1.7f));
            zimo.Rotation = .05f * MathF.Sin(Time * 1.1f);
        }
    }
}
