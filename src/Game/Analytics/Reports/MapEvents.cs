namespace Zimoweave;

public sealed class MissionCompletedEvent(string mission, int level)
    : BaseAnalitycsEvent("mission_completed", ("name", mission), ("current_level", level));
