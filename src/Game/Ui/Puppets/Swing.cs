namespace Zimoweave;

/// <summary>Ears, tails and tufts: they follow what they hang on a little late, and swing on.</summary>
/// <param name="stiff">How fast it follows.</param>
/// <param name="calm">How soon it rests: 1 doesn't swing at all.</param>
public sealed class Swing(float stiff = 14, float calm = .28f)
{
    private const float Step = 1 / 60f;
    private float speed, due;

    public float Value { get; private set; }

    public float Follow(float to, float delta)
    {
        // Always the same steps: a hurried show must not shake it to pieces.
        for (due = MathF.Min(due + delta, .2f); due >= Step * .99f; due -= Step)
        {
            speed += (stiff * stiff * (to - Value) - 2 * calm * stiff * speed) * Step;
            Value += speed * Step;
        }
        return Value;
    }

    /// <summary>A knock.</summary>
    public void Push(float by) => speed += by;
}
