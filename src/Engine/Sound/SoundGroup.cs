namespace Engine;

/// <summary>A volume that several voices share.</summary>
public sealed class SoundGroup
{
    /// <summary>At this volume and below, nothing is heard.</summary>
    public const float Silence = -80;

    /// <summary>The volume; 0 plays sounds as they were recorded.</summary>
    public float Decibels
    {
        get;
        set
        {
            field = value;
            Gain = value <= Silence ? 0 : MathF.Pow(10, value / 20);
        }
    }

    public bool IsMuted { get; set; }

    private float Gain { get; set; } = 1;
    internal float Level => IsMuted ? 0 : Gain;
}
