namespace Engine;

/// <summary>Lets a node appear or catch the eye. At the end, its scale is 1 and its rotation 0.</summary>
public partial class Node
{
    /// <summary>Lets the node grow from nothing, a little beyond its size, and settle.</summary>
    /// <param name="overshoot">How far it grows beyond its size: 7 % with 1.4, 25 % with 3.</param>
    public Tween GrowIn(float seconds = .3f, float overshoot = Ease.StandardOvershoot, float after = 0) =>
        Tween(seconds, t => Scale = t, Ease.Back(overshoot), after);

    /// <summary>Lets the node grow for a moment. With several swings, it shrinks and grows in turns.</summary>
    /// <param name="growth">What is added to the scale. Less is visible, because the swings die out.</param>
    public Tween Pulse(float seconds, float growth, int swings = 1, float after = 0) =>
        Tween(seconds, t => Scale = 1 + growth * t, Ease.Punch(swings), after);

    /// <summary>Lets the node turn to and fro, less and less.</summary>
    public Tween Shake(float seconds, float angle, int swings = 4, float after = 0) =>
        Tween(seconds, t => Rotation = angle * t, Ease.Punch(swings), after);
}
