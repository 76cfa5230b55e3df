namespace Zimoweave;

/// <summary>
/// Something that moves by itself. Behind a popup it rests: nobody looks, and the popup needs the time. A film is seen
/// above all popups.
/// </summary>
public abstract class Lively : Node
{
    protected float Time { get; set; }

    protected sealed override bool IsCalm => true;

    protected sealed override void Update(float delta)
    {
        if (App.Has<PopupManager>() && IsBehind(PopupManager.Instance)) return;
        Time += delta;
        Stir();
    }

    private bool IsBehind(PopupManager popups) => popups.IsAnyPopupOpened() && Up<Film>() == null
        && Up<PopupBase>()?.popupType != popups.GetCurrentPopupType();

    /// <summary>Every frame in which it moves.</summary>
    protected virtual void Stir() { }
}
