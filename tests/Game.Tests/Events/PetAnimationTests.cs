/// <summary>The pet's animations at home.</summary>
public sealed class PetAnimationTests : GameTestBase
{
    private readonly PetRoom room;

    /// <summary>
    /// xUnit makes a new instance for each case, so every case starts with a fresh adult pet that
    /// has had a moment to settle.
    /// </summary>
    public PetAnimationTests()
    {
        room = App.Root.Add(new PetRoom(new Pet(RavudadePetType.RhinoMan, PetAge.Adult, PetRoom.PetSize)));
        Host.Run(.2f);
    }

    [Theory, InlineData(1), InlineData(10)]
    public void Everything_is_back_in_its_place_after_each_animation_at_any_speed(float speed)
    {
        foreach (var act in Enum.GetValues<PetAct>())
        {
            var show = room.Play(act);
            // While one act runs, a request for another is ignored and returns the running one.
            Assert.Same(show, room.Play(PetAct.Eat));
            App.TimeScale = speed;
            Assert.True(Host.RunUntil(() => show.Ended, 15), $"{act} goes on for ever");
            // Normal speed comes back before the next act starts.
            App.TimeScale = 1;
            AssertTidy(act.ToString());
        }
    }

    [Fact]
    public void The_egg_hatches_and_the_pet_grows_up()
    {
        var baby = room.Start(room.Hatch());
        Assert.True(Host.RunUntil(() => baby.Ended, 15));
        Assert.True(room.Pet.IsVisible);
        // The egg must be removed from the room and not just hidden.
        Assert.Empty(room.All<PetEgg>());
        var grown = room.Start(room.Grow(PetAge.Teen));
        Assert.True(Host.RunUntil(() => grown.Ended, 15));
        Assert.Equal((RavudadePetType.RhinoMan, PetAge.Teen), (room.Pet.Shape.Kind, room.Pet.Shape.Age));
        AssertTidy("growing");
    }

    private void AssertTidy(string after)
    {
        // The type pattern binds before &&, so this looks at active parts and active pets alone.
        // Each must be less than 1 from its origin and within .01 of full size.
        foreach (var thing in room.Children.Where(child => child is PuppetPart or Pet && child.Active))
            Assert.True(thing.Translation.Length() < 1 && MathF.Abs(thing.Scale - 1) < .01f, $"{thing} after {after}");
    }
}
