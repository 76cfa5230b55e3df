namespace Zimoweave;

/// <summary>A climb begins.</summary>
public sealed class DavurezizEzirStartPopup() : EventStartPopup(EventName.DavurezizEzir, "submarine_rise")
{
    protected override string Description => "submarine_rise_desc";
    protected override Node Picture => new PictureWindow(640, new SubmarineTrip());
}

/// <summary>How a climb goes: up, a wheel, and on.</summary>
public sealed class DavurezizEzirInfoPopup : PopupBase
{
    protected override Node Build() => new PopupCard(Text.LiveOps("submarine_rise_title"))
    {
        Width = 960,
        Children =
        [
            new PictureWindow(800, new SubmarineTrip()),
            new Words(Text.LiveOps("submarine_rise_desc")),
            new Words(Text.LiveOps("submarine_charge_1")),
            new BigButton(Text.Misc("ok"), Close) { Name = "ok" },
        ],
    };
}

/// <summary>The submarine climbs the first tower, again and again.</summary>
public sealed class SubmarineTrip : Node
{
    private const int Levels = 3;
    private static readonly DavurezizEzir example = new() { rewardsMilestones = [Levels, 2 * Levels] };

    public SubmarineTrip() => (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);

    protected override void OnShow() => Start(Climb());

    private Steps Climb()
    {
        var column = new SubmarineColumn(example);
        while (true)
        {
            foreach (var old in Children.ToArray()) old.Remove();
            var scene = Add(new SubmarineScene(example, SubmarineColumn.Floor) { Foot = 110 });
            for (int wins = 1; wins <= Levels; wins++)
            {
                yield return Wait.Seconds(.7f);
                yield return scene.Play(scene.Rise(column.HeightOf(wins)));
            }
            scene.Towers[0].ShowSpinButton(() => { });
            yield return Wait.Seconds(3);
        }
    }
}
