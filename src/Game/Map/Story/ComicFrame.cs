namespace Zimoweave;

/// <summary>One picture of the story: where and when it happens, who is there, and what is told.</summary>
public sealed class ComicFrame
{
    /// <summary>The name of a place in <see cref="ComicPlaces"/>.</summary>
    public string place = "Meadow";
    /// <summary>The name of a time of day in <see cref="TimesOfDay"/>.</summary>
    public string hour = "Morning";
    /// <summary>The key of the text in the localization table Chapters.</summary>
    public string text = "";
    /// <summary>Everybody and everything in the picture, from the back to the front.</summary>
    public List<ComicActor> cast = [];
}

/// <summary>Somebody or something in a picture, standing on (x, y).</summary>
/// <param name="who">Zimo, a name in <see cref="ComicCast"/>, or the name of an icon.</param>
/// <param name="does">The name of a motion in <see cref="ComicMotions"/>; without it, the actor holds still.</param>
/// <param name="pose">The name of Zimo's pose.</param>
/// <param name="lookX">How far an animal looks to the side; 1 is as far as its eyes turn.</param>
/// <param name="turn">In degrees.</param>
/// <param name="way">For a thread: the points through which it runs, relative to (x, y).</param>
public sealed record ComicActor(string who, float x, float y, float size, string? does = null, string? pose = null,
    FaceMood mood = FaceMood.Glad, float lookX = 0, float lookY = 0, float turn = 0, string way = "")
{
    public Vector2 Look => new(lookX, lookY);
}
