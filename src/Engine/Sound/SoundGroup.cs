namespace Engine;

/// <summary>A volume that several voices share.</summary>
public sealed class SoundGroup
{
    /// <summary>From here down there is silence.</summary>
    public const float Silence = -80;

    /// <summary>0 is as recorded.</summary>
    public float Decibels { get; set { field = value; Gain = value <= Silence ? 0 : MathF.Pow(10, value / 20); } }
    public bool Muted { get; set; }

    private float Gain { get; set; } = 1;
    internal float Level => Muted ? 0 : Gain;
}
