/// <summary>
/// Flies nodes with ItemLerper3 and examines where they are and how large they are, during the
/// flight and after it. A flight begins with StartLerping and advances with the frames that the
/// host runs.
/// </summary>
public class ItemLerperTests : GameTestBase
{
    [Fact]
    public void A_flying_item_reaches_its_moving_target_and_is_scaled_only_once()
    {
        var item = new Node { Size = 100, Scale = 2 };
        var target = App.Root.Add(new Node { Size = 10, Anchor = Place.TopLeft });
        // The camera's zoom puts the item into another coordinate space than the target, so the
        // flight has to convert between the two.
        App.Root.Add(new Camera { Width = 500, Height = 500, Zoom = .5f, Children = [item] });
        int flightsEnded = 0;
        var lerper = new ItemLerper3(item)
        {
            endPosition = target, endScale = 3, yOffsetMultiplier = 200, OnLerpEnd = () => flightsEnded++,
        };
        lerper.StartLerping();
        // A second start during the flight must not lead to a second end.
        lerper.StartLerping();
        Host.Run(.5f);
        target.Translation = new Vector2(300, 400);
        Host.Run(.6f);
        Assert.Equal(1, flightsEnded);
        Assert.True(Vector2.Distance(target.Center, item.Center) < 1, $"{item.Center}");
        Assert.Equal(3, item.Scale);
        lerper.StartLerping();
        Host.Run(1.1f);
        // After another flight the scale is still 3. Multiplying it again would give 9.
        Assert.Equal((2, 3), (flightsEnded, item.Scale));
    }

    /// <summary>
    /// The points of a duel move this way: they grow, stay for a moment so that they can be read, and then fly.
    /// </summary>
    [Fact]
    public void A_delayed_item_starts_its_flight_at_its_current_size()
    {
        var item = App.Root.Add(new Node { Size = 100, Scale = 0 });
        item.Tween(.2f, t => item.Scale = t);
        new ItemLerper3(item) { delayAmmount = .3f, endScale = .5f }.StartLerping();
        Host.Run(.4f);
        // The item is fully grown after .2 seconds and leaves after .3, so it has barely begun to
        // shrink. A flight from the size at the call, 0, would show a much smaller item.
        Assert.InRange(item.Scale, .9f, 1);
    }

    [Fact]
    public void An_item_that_is_hidden_in_flight_can_fly_again()
    {
        var item = App.Root.Add(new Node { Size = 100 });
        var lerper = new ItemLerper3(item) { end = new Vector2(200, 200) };
        lerper.StartLerping();
        Host.Run(.3f);
        item.Active = false;
        // Hiding the item ends the flight. If it still counted as running, the next start could be
        // ignored.
        Assert.False(lerper.Lerping);
        item.Active = true;
        lerper.StartLerping();
        Host.Run(1.1f);
        Assert.True(Vector2.Distance(item.Center, new(200, 200)) < 1, $"{item.Center}");
    }
}
