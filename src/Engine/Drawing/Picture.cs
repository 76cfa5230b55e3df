namespace Engine;

/// <summary>What is to be seen: the scene, and apart from it what lies over it.</summary>
internal sealed record Picture(SKPicture Scene, SKPicture Over) : IDisposable
{
    public void Draw(SKCanvas canvas)
    {
        canvas.DrawPicture(Scene);
        canvas.DrawPicture(Over);
    }

    public void Dispose()
    {
        Scene.Dispose();
        Over.Dispose();
    }
}
