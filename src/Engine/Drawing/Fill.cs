namespace Engine;

/// <summary>A colour, or a gradient from above to below.</summary>
public sealed class Fill(params Color[] colours)
{
    public static implicit operator Fill(Color colour) => new(colour);

    public readonly Color First = colours[0];

    internal SKShader? Shader(float top, float bottom) => colours.Length == 1
        ? null
        : SKShader.CreateLinearGradient(new(0, top), new(0, bottom), colours, SKShaderTileMode.Clamp);
}
