/*
 * Builds gallery pictures of pets in grids and in their room. MakeFamily and the portraits combine
 * all kinds with all ages and lay them out through MakeGrid, either as still pictures or with one
 * act played by all pets at once. PlayRooms uses PlayRoom for single pets, which puts a new room
 * on the screen, lets it settle, applies the scene's change and runs on to the wanted moment.
 */
namespace Zimoweave.Gallery;

/// <summary>All pets at all ages, what they do, and their room.</summary>
public sealed class Pets : Page
{
    private static readonly RavudadePetType[] kinds = Enum.GetValues<RavudadePetType>();
    private static readonly PetAge[] ages = Enum.GetValues<PetAge>();

    public Pets()
    {
        Show("pets all", () => MakeFamily((kind, age) => new Pet(kind, age, 330)));
        Show("pets as outlines", () =>
            MakeFamily((kind, age) => new PetPortrait(kind, age, 340) { IsWhole = true, IsShadow = true }));
        // Each kind gives one portrait per age and then a ghost, so with three ages the four
        // columns hold one kind per row. A further age would break up the rows.
        Show("pets as portraits", () => MakeGrid(4, 26, kinds.SelectMany(kind =>
            ages.Select(age => MakePortrait(kind, age))
                .Append(new PetPortrait(kind, PetAge.Baby, 210, ghost: true)))));
        // The numbers are seconds after the act begins, chosen per act; the act's name in lower
        // case completes the picture's name, as in "pets hatch".
        foreach (var (act, seconds) in ((PetAct, float)[])[(PetAct.Hatch, .5f), (PetAct.Eat, .4f), (PetAct.Play, .5f),
            (PetAct.Shower, .6f), (PetAct.Glad, .9f), (PetAct.Sad, 1), (PetAct.Wave, .4f), (PetAct.Sleep, 2.5f)])
            Play($"pets {act}".ToLower(), host =>
            {
                host.App.Root.Add(MakeFamily((kind, age) => new Pet(kind, age, 330)));
                // The pets are fetched from the tree, so the family has to be added to the root
                // first.
                foreach (var pet in host.App.Root.All<Pet>()) pet.Play(act);
                host.Run(seconds);
            });
        PlayRooms();
    }

    private void PlayRooms()
    {
        PlayRoom("pet by day", 1, RavudadePetType.Dino);
        PlayRoom("pet by night", 3.4f, RavudadePetType.Dino, prepare: room => room.Play(PetAct.Sleep), isNight: true);
        PlayRoom("pet is sad and hungry", 2, RavudadePetType.RedBro, prepare: room =>
        {
            room.IsMessy = true;
            room.Pet.Mood = PetAct.Sad;
            room.ShowNeeds(isHungry: true, isDirty: true);
        });
        // Only a press is sent and no release, so the finger is still down when the picture is
        // taken.
        PlayRoom("pet looks at the finger", 1, RavudadePetType.RhinoMan, PetAge.Teen, room =>
            App.Current.Input.Send(TouchPhase.Press, new(1000, 300)));
        PlayRoom("pet is stroked", .8f, RavudadePetType.NoseMan, PetAge.Adult, room =>
            App.Current.Input.Send(TouchPhase.Press, room.Pet.Center + new Vector2(140, 0)));
        PlayRoom("pet eats", 1.35f, RavudadePetType.RedBro, PetAge.Teen, room => room.Play(PetAct.Eat));
        PlayRoom("pet plays", .75f, RavudadePetType.RhinoMan, PetAge.Adult, room => room.Play(PetAct.Play));
        PlayRoom("pet showers", 1.9f, RavudadePetType.AlterDino, prepare: room => room.Play(PetAct.Shower));
        // One hatching seen at five moments. Each scene starts it again in a new room, so the
        // times are not added up: "opens" is 4 seconds into its own run.
        foreach (var (name, seconds) in ((string, float)[])[("waits", .3f), ("cracks", 1.2f), ("looks out", 2.2f),
            ("opens", 4f), ("is there", 6.1f)])
            PlayRoom($"pet {name}", seconds, RavudadePetType.Dino, prepare: room => room.Start(room.Hatch()));
        PlayRoom("pet grows", 1.45f, RavudadePetType.AlterDino, prepare: room => room.Start(room.Grow(PetAge.Teen)));
        PlayRoom("pet is a ghost", .4f, RavudadePetType.RedBro, prepare: room =>
            room.ReplacePet(new Pet(RavudadePetType.RedBro, PetAge.Baby, PetRoom.PetSize, ghost: true)), isNight: true);
        Show("pet in a card", () => MakeGrid(1, 0,
            [new PictureWindow(620, new PetRoom(new Pet(RavudadePetType.AlterDino, PetAge.Adult, PetRoom.PetSize)))]));
    }

    private void PlayRoom(string name, float seconds, RavudadePetType kind, PetAge age = PetAge.Baby,
        Action<PetRoom>? prepare = null, bool isNight = false) => Play(name, host =>
    {
        // The room runs for 0.2 seconds before prepare touches it, so a scene with .3 ends half a
        // second after the room appeared, but .3 after its change.
        var room = host.App.Root.Add(new PetRoom(new Pet(kind, age, PetRoom.PetSize), isNight));
        host.Run(.2f);
        prepare?.Invoke(room);
        host.Run(seconds);
    });

    private static Node MakePortrait(RavudadePetType kind, PetAge age) => new PetPortrait(kind, age, 210);

    /// <summary>
    /// Ages vary fastest, so three columns give one row per kind as long as there are three ages.
    /// </summary>
    private static Node MakeFamily(Func<RavudadePetType, PetAge, Node> makePet) =>
        MakeGrid(3, 0, kinds.SelectMany(kind => ages.Select(age => makePet(kind, age))));

    /// <summary>
    /// The outer box fills the screen with the background while the inner node holds the grid.
    /// Spreading the nodes runs a lazy query once and fixes its result.
    /// </summary>
    private static Node MakeGrid(int columns, float gap, IEnumerable<Node> nodes) => new Box
    {
        Size = Length.Fill, Fill = Palette.Mist,
        Children = [new Node { Layout = Layout.Grid(columns, gap), Children = [.. nodes] }],
    };
}
