/*
 * DebugLogger filters lines by these topics and prefixes them with the name.
 */
namespace Zimoweave;

public enum LoggingTopic
{
    GamePlay, Analytics, Popup, UI, Misc, Ads, Scene, Notifications, Purchases, Backend, Events, Funnel, BackendSdk,
    PVP, InputBlocker,
}
