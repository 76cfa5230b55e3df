namespace Zimoweave;

/// <summary>
/// What it means that a booster is free for a while. It comes once by itself, with the first of them.
/// </summary>
public sealed class LimitedTimeBoosterEffectPopup : PopupBase
{
    protected override Node Build()
    {
        var settings = Player.Settings;
        settings.seenTimeLimitedBoosterInfo = true;
        settings.Save();
        var web = WebServiceController.Instance;
        web.Request(web.SavePlayerSettings(nameof(MyPlayerSave.seenTimeLimitedBoosterInfo)));
        return new PopupCard(Text.Boosters("free_boosters"))
        {
            Children =
            [
                new Node
                {
                    Layout = Layout.Row(10),
                    Children = [new Icon("shovel", 190) { Turn = -.1f }, new Icon("hourglass-done", 250),
                        new Icon("rocket", 190) { Turn = .1f }],
                },
                new Label(Text.Boosters("free_boosters_explained")) { FontSize = 54, Lines = 0 },
                new BigButton(Text.Misc("continue"), Close) { Name = "continue" },
            ],
        };
    }
}
