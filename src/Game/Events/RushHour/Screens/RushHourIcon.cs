namespace Zimoweave;

/// <summary>
/// The picture on the event's button: a burger, or a flame while a round runs. The flame is larger while the player
/// leads.
/// </summary>
public sealed class RushHourIcon : Icon
{
    private const float IconSize = 77, FollowerScale = .8f;
    private readonly RushHourController rush;

    public RushHourIcon(RushHourController rush) : base(rush.Icon, IconSize)
    {
        this.rush = rush;
        Offset = new(0, -8);
        Origin = Place.Bottom;
        Touchable = false;
    }

    protected override void OnShow() => RepeatEverySecond(() =>
    {
        bool isRoundRunning = rush.PlayerData.IsStarted;
        IconName = isRoundRunning ? "fire" : rush.Icon;
        Scale = isRoundRunning && rush.OwnRank > 1 ? FollowerScale : 1;
    });
}
