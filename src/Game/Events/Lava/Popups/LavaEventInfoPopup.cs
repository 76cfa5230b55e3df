namespace Zimoweave;

/// <summary>Explains the rules, with a small crowd that hops over the lava in a loop.</summary>
public sealed class LavaEventInfoPopup() : EventInfoPopup(EventName.LavaEvent, width: 960)
{
    private const int CrowdSize = 14, FallingPlayers = 3;
    private readonly Node stage = new() { Size = Length.Fill };

    protected override Node[] MakeExplanation() =>
    [
        new PictureWindow(860, stage),
        new PopupText(LavaEventTheme.GetText("lava_event_desc")),
    ];

    protected override void OnShow() => Start(PlayDemo());

    private Steps PlayDemo()
    {
        while (true)
        {
            stage.ReplaceChildren();
            var scene = stage.Add(new LavaScene(frontPillow: 1, lastPillow: 4, CrowdSize));
            stage.FadeIn(.2f);
            for (int i = 0; i < 3; i++)
            {
                yield return Wait.Seconds(.9f);
                yield return scene.Play(scene.Jump(FallingPlayers));
            }
            yield return Wait.LoopPause(1);
            yield return stage.FadeOut(.2f);
        }
    }
}
