namespace Zimoweave;

/// <summary>Which island belongs to which chapter.</summary>
public static class ChapterIslands
{
    private static readonly Func<int, Island>[] islands =
    [
        levels => new GardenGate { Levels = levels },
        levels => new HomeSweetHome { Levels = levels },
        levels => new TheWardrobe { Levels = levels },
        levels => new SweetShop { Levels = levels },
        levels => new OnTheRoad { Levels = levels },
        levels => new PlayTime { Levels = levels },
        levels => new Workshop { Levels = levels },
        levels => new KitchenTable { Levels = levels },
        levels => new FruitBasket { Levels = levels },
        levels => new BySea { Levels = levels },
        levels => new Farmyard { Levels = levels },
        levels => new TalesAndTravels { Levels = levels },
        levels => new SkyAndSpace { Levels = levels },
        levels => new Safari { Levels = levels },
        levels => new ForestFriends { Levels = levels },
        levels => new MusicAndStage { Levels = levels },
    ];

    public static int Count => islands.Length;

    /// <summary>
    /// Creates the island with this number. The introduction (chapter 0) asks for -1, and gets the last one.
    /// </summary>
    public static Island Make(int chapter, int levels) => islands[(chapter % Count + Count) % Count](levels);
}
