namespace Zimoweave;

/// <summary>
/// The pet in its room: <c>new PetRoom(pet, night: false)</c> fills its parent, and <c>Play(PetAct.Eat)</c> lets the
/// pet eat from its bowl.
/// </summary>
public sealed partial class PetRoom : Camera
{
    /// <summary>
    /// The order in which the room is drawn, from back to front. What has no layer of its own lies on the lowest one.
    /// </summary>
    private static class LayerOrder
    {
        public const int Room = 0, Pet = 2;
        /// <summary>The mess on the floor, the egg, and the front of the tub in which the pet sits.</summary>
        public const int InFrontOfPet = 3;
        public const int BallAndBowl = 4, Bite = 5, Water = 6, CrumbsAndCloud = 7;
    }

    /// <summary>The size of a pet in this room.</summary>
    public const float PetSize = 800;
    private const float TubScale = .8f, BowlScale = 1.15f;
    /// <summary>Where the cloud of the shower waits, above the room.</summary>
    private const float HiddenCloudY = -1500;
    private static readonly Vector2
        bowlPosition = V(-388, 296), ballPosition = V(396, 268), tubPosition = V(-356, -116);

    private readonly PuppetPart bowl, food, bite, ball, ballShadow, tubInside, tubFront, foam, cloud, mess;
    /// <summary>A heart that marks the pet's height on the ruler on the wall.</summary>
    private readonly PuppetPart heightMark;
    private readonly PetWater water = new() { Order = LayerOrder.Water };
    private readonly Particles crumbs = new() { Anchor = Place.TopLeft, Size = 0, Order = LayerOrder.CrumbsAndCloud };
    private readonly PetRoomColours colours;
    private readonly PetRoomBackdrop backdrop;

    public Pet Pet { get; private set; }

    public PetRoom(Pet pet, bool night = false)
    {
        var colours = night ? PetRoomColours.AtNight : PetRoomColours.Day;
        this.colours = colours;
        Size = Length.Fill;
        Add(new PicturePart(0, 0, Light.Noon, c => PetRoomPainter.DrawSky(c, colours)));
        AddSky();
        backdrop = Add(new PetRoomBackdrop(colours));
        tubInside = Add(MakePart(tubPosition, PetThings.DrawTubInside, TubScale));
        tubFront = Add(MakePart(tubPosition, PetThings.DrawTubFront, TubScale));
        ballShadow = Add(new PuppetPart(ballPosition.X, ballPosition.Y, c => c.Shadow(0, 62, .34f)));
        ball = Add(MakePart(ballPosition - V(0, 64), PetThings.DrawBall));
        ball.Order = LayerOrder.BallAndBowl;
        heightMark = Add(new PuppetPart(318, 0, c => c.HeartOfCells(default, 12, colours.Tint(Palette.Coral))));
        Pet = Add(pet);
        PlacePet();
        bowl = Add(MakePart(bowlPosition, PetThings.DrawBowlInside, BowlScale));
        bowl.Order = LayerOrder.BallAndBowl;
        food = bowl.Add(MakePart(default, PetThings.DrawFood, BowlScale));
        bowl.Add(MakePart(default, PetThings.DrawBowlFront, BowlScale));
        bite = Add(new PuppetPart(0, 0, c => c.Shape(RoundRect(-23, -23, 46, 46, 13), colours.Tint(Palette.Sun), 9)));
        bite.Active = false;
        bite.Order = LayerOrder.Bite;
        foam = tubFront.Add(new PuppetPart(0, -140 * TubScale, c => PetThings.DrawFoam(c, colours, 165 * TubScale)));
        foam.Active = false;
        mess = Add(MakePart(V(-214, 236), PetThings.DrawMess));
        mess.Active = false;
        mess.Order = LayerOrder.InFrontOfPet;
        MessPlace.Width = 170;
        MessPlace.Height = 160;
        MessPlace.Offset = V(-214, 270);
        cloud = Add(MakePart(V(0, HiddenCloudY), PetThings.DrawCloud));
        cloud.Active = false;  // it would be seen above the room while the popup slides in
        cloud.Order = LayerOrder.CrumbsAndCloud;
        Children = [water, crumbs, PetPlace, MessPlace];
    }

    /// <summary>True if the pet shows all its animations again and again, as an explanation.</summary>
    public bool IsDemo { get; init; }

    protected override void OnShow()
    {
        Pet.IsQuiet = IsDemo;
        if (IsDemo) Start(PlayDemo());
    }

    private Steps PlayDemo()
    {
        while (true)
            foreach (var act in (PetAct[])[PetAct.Eat, PetAct.Play, PetAct.Shower])
            {
                yield return Wait.LoopPause(.8f);
                yield return Play(act);
            }
    }

    /// <summary>Replaces the pet by a grown one. If it was dirty, it still is.</summary>
    public void ReplacePet(Pet newPet)
    {
        Pet.Remove();
        Pet = Add(newPet);
        if (isMuddy) Pet.SetHat(DrawMud);
        PlacePet();
    }

    private void PlacePet()
    {
        Pet.Anchor = Place.TopLeft;
        Pet.Pivot = Pet.Feet;
        Pet.Offset = default;
        Pet.Order = LayerOrder.Pet;
        Pet.IsTired = colours.IsNight;
        Pet.Touched = () => Tidy();
        heightMark.Offset = V(318, Pet.TopY);
        PetPlace.Width = 620;
        PetPlace.Height = 130 - Pet.TopY;
        PetPlace.Offset = V(0, 50);
    }

    private PuppetPart MakePart(Vector2 position, Action<ClayPen, PetRoomColours> draw, float scale = 1) =>
        new(position.X, position.Y, c =>
        {
            c.Canvas.Scale(scale);
            draw(c, colours);
        });

    /// <summary>Adds what moves behind the window: stars at night, clouds by day.</summary>
    private void AddSky()
    {
        if (colours.IsNight)
        {
            for (int i = 0; i < 7; i++)
                Add(new PicturePart(-150 + i * 47, -960 + i * 83 % 170, Light.Noon,
                    c => c.Dot(default, 5, new(0xFFFFF3C4)), Moves.Twinkle(2.4f, i * .31f)));
            return;
        }
        Add(new PicturePart(0, -900, Light.Noon, DrawSmallCloud, Moves.Drift(560, 46, .2f)));
        Add(new PicturePart(0, -800, Light.Noon, DrawSmallCloud, Moves.Drift(560, 46, .7f)));

        static void DrawSmallCloud(ClayPen c) => c.Shape(Union([Disc(V(-30, 0), 22), Disc(V(0, -14), 28),
            Disc(V(32, 0), 20), RoundRect(-50, 0, 102, 21, 10)]), SKColors.White, 8);
    }
}
