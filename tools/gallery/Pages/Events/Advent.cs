namespace Zimoweave.Gallery;

/// <summary>The house of the calendar: its evenings, a flight, and each kind of window.</summary>
public sealed class Advent : Page
{
    public Advent()
    {
        Play("advent evening", host => { House(host, 12); host.Run(1); });
        Play("advent first evening", host => { House(host, 1); host.Run(1); });
        Play("advent last evening", host => { House(host, 25).LightUp(); host.Run(3.4f); });
        Play("advent flight", host => { House(host, 12).FlyTo(12); host.Run(.5f); });
        foreach (var (day, kind) in new[] { (12, "boards"), (5, "shutters"), (14, "blind"), (8, "curtains"),
            (22, "cat"), (10, "ice") })
            foreach (var (name, after) in new[] { ("shut", 0f), ("opens", .55f), ("is opening", .95f), ("open", 3) })
                Play($"advent {kind} {name}", host =>
                {
                    var house = House(host, day);
                    house.FlyTo(day);
                    host.Run(1.5f);
                    if (after == 0) return;
                    house[day].OpenUp();
                    host.Run(after);
                });
    }

    private static AdventHouse House(HeadlessHost host, int today)
    {
        var house = new AdventHouse(AdventLook.Of("Christmas")) { Padding = new(0, 150, 0, 60) };
        foreach (var window in house.Windows)
        {
            if (window.Day < today && (window.Day != 3 || today > 24)) window.Open = 1;
            window.Calls = window.Day == today;
        }
        host.App.Root.Add(house);
        host.Run(.5f);
        return house;
    }
}
