/*
 * Reports a completed mission's name and the level passed with it.
 */
namespace Zimoweave;

public sealed class MissionCompletedEvent(string mission, int level)
    : BaseAnalitycsEvent("mission_completed", "1-0-0", 100, ("name", mission), ("current_level", level));
