/*
 * Builds one button for each row of a fixed table; a tap loads that tutorial first and only then
 * changes to the game scene, where it starts as a replay.
 */
namespace Zimoweave;

/// <summary>
/// The popup for playing basic tutorials again. Each of its three buttons shows the picture that is hidden in the
/// tutorial.
/// </summary>
public sealed class ReplayTutorialsPopup : PopupBase
{
    /// <summary>
    /// The rows give the order of the buttons. Name also completes a text key, so "switchButton"
    /// needs the text "replay_switchButton".
    /// </summary>
    private static readonly (string Name, string Picture, TutorialType Type)[] tutorials =
    [
        ("basicGameplay", "deciduous-tree", TutorialType.Intro),
        ("switchButton", "butterfly", TutorialType.Cross),
        ("multipleNumbers", "tulip", TutorialType.MultipleNumbers),
    ];

    protected override Node Build() => new PopupCard(Text.Tutorials("replay_title"))
    {
        Children =
        [
            new SceneryWindow(360, ZimoPose.Point),
            new PopupText(Text.Tutorials("replay_text")),
            .. tutorials.Select(tutorial => CreateButton(tutorial.Name, tutorial.Picture, tutorial.Type)),
        ],
    };

    private static BigButton CreateButton(string name, string picture, TutorialType type) =>
        new(Text.Tutorials("replay_" + name), icon: picture, tap: () => ForceLoadTutorialLevel(type))
        {
            Name = name, Width = 760, Tone = Tone.Blue,
        };

    private static void ForceLoadTutorialLevel(TutorialType type)
    {
        // If no tutorial can be loaded, the tap ends here, before any change of scene begins.
        if (Tutorial.Load(type) is not { } tutorial) return;
        // The replay starts in the covered callback, when the old scene is out of sight, and not
        // at the tap itself.
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(
            Scenes.GameScene, covered: () => Game.StartTutorialReplayLevel(tutorial));
    }
}
