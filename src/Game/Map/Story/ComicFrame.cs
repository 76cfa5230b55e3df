namespace Zimoweave;

/// <summary>One picture of the story: where and when it happens, who is there, and what is told.</summary>
public sealed class ComicFrame
{
    /// <summary>One of <see cref="ComicPlaces"/>.</summary>
    public string place = "Meadow";
    /// <summary>One of the islands' hours.</summary>
    public string hour = "Morning";
    /// <summary>A key of the table Chapters.</summary>
    public string text = "";
    /// <summary>From the back to the front.</summary>
    public List<ComicActor> cast = [];
}

/// <summary>Somebody or something in a picture, standing on (x, y).</summary>
/// <param name="who">Zimo, one of <see cref="ComicCast"/>, or an icon.</param>
/// <param name="does">One of <see cref="ComicDoings"/>; without it, it holds still.</param>
/// <param name="pose">How Zimo holds itself.</param>
/// <param name="lookX">Where a friend looks: 1 is as far as eyes turn.</param>
/// <param name="turn">In degrees.</param>
/// <param name="way">Of a thread: the points through which it runs, seen from (x, y).</param>
public sealed record ComicActor(string who, float x, float y, float size, string? does = null, string? pose = null,
    Feeling mood = Feeling.Glad, float lookX = 0, float lookY = 0, float turn = 0, string way = "")
{
    public Vector2 Look => new(lookX, lookY);
}
