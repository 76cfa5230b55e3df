namespace Zimoweave.Gallery;

/// <summary>All pets at all ages, what they do, and their room.</summary>
public sealed class Pets : Page
{
    private static readonly RavudadePetType[] kinds = Enum.GetValues<RavudadePetType>();
    private static readonly PetAge[] ages = Enum.GetValues<PetAge>();

    public Pets()
    {
        Show("pets all", () => Family((kind, age) => new Pet(kind, age, 330)));
        Show("pets as outlines", () =>
            Family((kind, age) => new PetPortrait(kind, age, 340) { IsWhole = true, IsShadow = true }));
        Show("pets as portraits", () => Grid(4, 26, kinds.SelectMany(kind => ages.Select(age => Head(kind, age))
            .Append(new PetPortrait(kind, PetAge.Baby, 210, ghost: true)))));
        foreach (var (act, after) in ((PetAct, float)[])[(PetAct.Hatch, .5f), (PetAct.Eat, .4f), (PetAct.Play, .5f),
            (PetAct.Shower, .6f), (PetAct.Glad, .9f), (PetAct.Sad, 1), (PetAct.Wave, .4f), (PetAct.Sleep, 2.5f)])
            Play($"pets {act}".ToLower(), host =>
            {
                host.App.Root.Add(Family((kind, age) => new Pet(kind, age, 330)));
                foreach (var pet in host.App.Root.All<Pet>()) pet.Play(act);
                host.Run(after);
            });
        Rooms();
    }

    private void Rooms()
    {
        Room("pet by day", 1, RavudadePetType.Dino);
        Room("pet by night", 3.4f, RavudadePetType.Dino, begin: room => room.Play(PetAct.Sleep), night: true);
        Room("pet is sad and hungry", 2, RavudadePetType.RedBro, begin: room =>
        {
            room.IsMessy = true;
            room.Pet.Mood = PetAct.Sad;
            room.ShowNeeds(food: true, wash: true);
        });
        Room("pet looks at the finger", 1, RavudadePetType.RhinoMan, PetAge.Teen, room =>
            App.Current.Input.Send(Phase.Press, new(1000, 300)));
        Room("pet is stroked", .8f, RavudadePetType.NoseMan, PetAge.Adult, room =>
            App.Current.Input.Send(Phase.Press, room.Pet.Center + new Vector2(140, 0)));
        Room("pet eats", 1.35f, RavudadePetType.RedBro, PetAge.Teen, room => room.Play(PetAct.Eat));
        Room("pet plays", .75f, RavudadePetType.RhinoMan, PetAge.Adult, room => room.Play(PetAct.Play));
        Room("pet showers", 1.9f, RavudadePetType.AlterDino, begin: room => room.Play(PetAct.Shower));
        foreach (var (name, after) in ((string, float)[])[("waits", .3f), ("cracks", 1.2f), ("looks out", 2.2f),
            ("opens", 4f), ("is there", 6.1f)])
            Room($"pet {name}", after, RavudadePetType.Dino, begin: room => room.Start(room.Hatch()));
        Room("pet grows", 1.45f, RavudadePetType.AlterDino, begin: room => room.Start(room.Grow(PetAge.Teen)));
        Room("pet is a ghost", .4f, RavudadePetType.RedBro, begin: room =>
            room.ReplacePet(new Pet(RavudadePetType.RedBro, PetAge.Baby, PetRoom.PetSize, ghost: true)), night: true);
        Show("pet in a card", () => Grid(1, 0,
            [new PictureWindow(620, new PetRoom(new Pet(RavudadePetType.AlterDino, PetAge.Adult, PetRoom.PetSize)))]));
    }

    private void Room(string name, float after, RavudadePetType kind, PetAge age = PetAge.Baby,
        Action<PetRoom>? begin = null, bool night = false) => Play(name, host =>
    {
        var room = host.App.Root.Add(new PetRoom(new Pet(kind, age, PetRoom.PetSize), night));
        host.Run(.2f);
        begin?.Invoke(room);
        host.Run(after);
    });

    private static Node Head(RavudadePetType kind, PetAge age) => new PetPortrait(kind, age, 210);

    private static Node Family(Func<RavudadePetType, PetAge, Node> make) =>
        Grid(3, 0, kinds.SelectMany(kind => ages.Select(age => make(kind, age))));

    private static Node Grid(int columns, float gap, IEnumerable<Node> all) => new Box
    {
        Width = Length.Fill, Height = Length.Fill, Fill = Palette.Mist,
        Children = [new Node { Layout = Layout.Grid(columns, gap), Children = [.. all] }],
    };
}
