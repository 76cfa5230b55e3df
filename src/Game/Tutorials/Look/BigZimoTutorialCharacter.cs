namespace Zimoweave;

/// <summary>The large Zimo of a tutorial. The usual Zimo at the board is hidden meanwhile.</summary>
public sealed class BigZimoTutorialCharacter : Node
{
    private readonly Zimo zimo = new(760);

    public BigZimoTutorialCharacter()
    {
        Anchor = Place.TopLeft;
        Pivot = Place.Center;
        Touchable = false;
        Order = 1;
        Children = [zimo];
    }

    protected override void OnEnter()
    {
        Up<SceneGame>()?.ShowZimo(false, nameof(BigZimoTutorialCharacter));
        zimo.GrowIn(.35f);
    }

    protected override void OnLeave() => Up<SceneGame>()?.ShowZimo(true, nameof(BigZimoTutorialCharacter));

    /// <summary>Plays an animation. Without a valid name, Zimo just stands there.</summary>
    public void Act(string animationName) =>
        zimo.Play(Enum.TryParse<ZimoAct>(animationName, out var act) ? act : ZimoAct.Idle);
}
