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
    /// Creates the island of a chapter. Chapter 1 has the index 0; the introduction (chapter 0) has -1, and gets the
    /// last island.
    /// </summary>
    public static Island Make(int chapterIndex, int levels) => islands[(chapterIndex % Count + Count) % Count](levels);
}
