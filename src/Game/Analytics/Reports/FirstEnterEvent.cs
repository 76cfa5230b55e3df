/*
 * Reports a first rating as numbered steps of one event, each sent by its own static method. The
 * private constructor keeps each number with its name, and all values travel as text because an
 * answer and a rating share step_value.
 */
namespace Zimoweave;

/// <summary>Reports how a player's first rating was determined.</summary>
public sealed class FirstEnterEvent : BaseAnalitycsEvent
{
    private FirstEnterEvent(int step, string name, string value)
        : base("first_enter", "1-0-0", 100, ("step_id", step), ("step_name", name), ("step_value", value)) { }

    public static void SendAnswer(EloStartingSkill answer) =>
        new FirstEnterEvent(1, "answer", $"{answer}".ToLowerInvariant()).Send();
    public static void SendChosenElo(int elo) => new FirstEnterEvent(2, "chosen_elo", $"{elo}").Send();
    public static void SendCalculatedElo(int elo) => new FirstEnterEvent(3, "calculated_elo", $"{elo}").Send();
    public static void SendOldPlayerElo(int elo) => new FirstEnterEvent(4, "old_player_elo", $"{elo}").Send();
}
