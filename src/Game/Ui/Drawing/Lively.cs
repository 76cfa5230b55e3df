namespace Zimoweave;

/// <summary>
/// Something that moves by itself. Under a popup it rests: nobody looks, and the popup needs the time. A film is seen
/// above all popups.
/// </summary>
public abstract class Lively : Node
{
    protected float Time { get; set; }

    protected sealed override bool IsCalm => true;

    protected sealed override void Update(float delta)
    {
        if (App.Has<PopupManager>() && PopupManager.Instance.IsAnyPopupOpened() && Up<Film>() == null) return;
        Time += delta;
        Stir();
    }

    /// <summary>Every frame in which it moves.</summary>
    protected virtual void Stir() { }
}
