namespace Zimoweave;

/// <summary>
/// Something on the map that moves by itself. Under a popup it rests: nobody looks, and the popup needs the time.
/// </summary>
public abstract class Lively : Node
{
    protected float Time { get; set; }

    protected sealed override bool IsCalm => true;

    protected sealed override void Update(float delta)
    {
        if (App.Has<PopupManager>() && PopupManager.Instance.IsAnyPopupOpened()) return;
        Time += delta;
        Stir();
    }

    /// <summary>Every frame in which it moves.</summary>
    protected virtual void Stir() { }
}
