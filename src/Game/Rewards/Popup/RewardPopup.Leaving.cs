namespace Zimoweave;

/// <summary>The end of the popup: every reward flies to where it belongs.</summary>
public sealed partial class RewardPopup
{
    private void DismissRewards()
    {
        Hide(continueButton);
        if (againButton != null) Hide(againButton);
        Start(Leave());
        param.onContinue?.Invoke();
    }

    /// <summary>Fades a button out, even if it is still appearing.</summary>
    private static void Hide(BigButton button)
    {
        button.Touchable = false;
        button.FadeActive(false, .15f);
    }

    private Steps Leave()
    {
        using var block = BlockInput("rewards fly");
        using var fast = new FastForward(this);
        RewardRow[] rows = [.. All<RewardRow>()];
        foreach (var (i, row) in rows.Index()) row.Order = rows.Length - i;  // rewards fly past the rows below theirs
        foreach (var icon in instantiatedRewardIcons) icon.Up<RewardRow>()!.FadeGlow(icon, 0);
        backdrop.Tween(.3f, t => backdrop.Opacity = 1 - .75f * t);  // shows where the rewards fly to
        Find<Ribbon>()?.FadeOut(.3f);  // the title names rewards that are leaving
        messageTray?.FadeOut(.2f);  // they fly past it
        var buttonArea = continueButton.Parent;  // free now, while Zimo may stand at the lower edge
        yield return Start(new RewardFlight(this, arriving, buttonArea).Send(instantiatedRewardIcons));
        Close(true);
    }
}
