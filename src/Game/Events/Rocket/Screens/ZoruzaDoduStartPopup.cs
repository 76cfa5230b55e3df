namespace Zimoweave;

/// <summary>The popup with which the rocket event begins.</summary>
public sealed class ZoruzaDoduStartPopup() : EventStartPopup(EventName.ZoruzaDodu, "rocket_rise")
{
    protected override string Description => "rocket_rise_invitation";
    protected override string EndedDescription => "rocket_rise_over";
    protected override Node Picture => new PictureWindow(640, new RocketDemo());
}
