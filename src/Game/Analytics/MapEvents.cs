/*
 * Reports a completed mission as its text and a level number.
 */
namespace Zimoweave;

public sealed class MissionCompletedEvent(string mission, int level)
    : BaseAnalitycsEvent("mission_completed", ("mission", mission), ("level", level));
