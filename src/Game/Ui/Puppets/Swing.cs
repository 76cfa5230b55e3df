namespace Zimoweave;

/// <summary>Moves ears, tails and tufts: they follow the body a little late, and go on swinging.</summary>
/// <param name="stiffness">How fast the part follows.</param>
/// <param name="damping">How soon the part comes to rest. 1: it doesn't swing at all.</param>
public sealed class Swing(float stiffness = 14, float damping = .28f)
{
    private const float Step = 1 / 60f;
    private float speed, pendingTime;

    public float Value { get; private set; }

    public float Follow(float target, float delta)
    {
        // The steps always have the same length. With the long frames of a sped-up animation the swing would get out of
        // control.
        for (pendingTime = MathF.Min(pendingTime + delta, .2f); pendingTime >= Step * .99f; pendingTime -= Step)
        {
            speed += (stiffness * stiffness * (target - Value) - 2 * damping * stiffness * speed) * Step;
            Value += speed * Step;
        }
        return Value;
    }

    /// <summary>Gives the part a push, so that it swings.</summary>
    public void Push(float speedChange) => speed += speedChange;
}
