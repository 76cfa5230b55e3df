namespace Zimoweave;

/// <summary>The popup with which the rocket event begins.</summary>
public sealed class ZoruzaDoduStartPopup()
    : EventStartPopup(EventName.ZoruzaDodu, "rocket_rise_invitation", "rocket_rise_over")
{
    protected override Node Picture => new PictureWindow(640, new RocketDemo());
}
