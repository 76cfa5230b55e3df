/*
 * Builds the button for the video offer and runs what follows it: Build stores the result of
 * MakeAgainButton, the button's callback GiveAgain grants the rewards, and ShowDoubled replays the
 * leaps.
 */
namespace Zimoweave;

/// <summary>The offer to get all rewards once more for a video, if the popup's caller allows it.</summary>
public sealed partial class RewardPopup
{
    private IReadOnlyCollection<Reward> Rewards => param.rewards.classicRewards;

    private AdButton? MakeAgainButton()
    {
        if (param.giveAgain == null || AdsController.Instance.GetAdPlacement<AdDoubleReward>() is not { } offer)
            return null;
        // An empty list yields a default Reward with amount 0, so the pattern fails and no prize
        // is set here.
        if (Rewards.FirstOrDefault() is { amount: > 0 } first) offer.Prize = new(first.type, first.amount);
        var button = new AdButton(offer, "reward_popup", GiveAgain) { Name = "again", Opacity = 0 };
        button.Add(new Badge("x2"));
        return button.Active ? button : null;
    }

    private void GiveAgain()
    {
        // Not null here, because the button is made only when giveAgain is set.
        param.giveAgain!();
        arriving.Add(Rewards);
        againButton!.Active = false;
        Start(ShowDoubled());
    }

    private Steps ShowDoubled()
    {
        using var block = BlockInput("reward_double");
        foreach (var icon in instantiatedRewardIcons)
        {
            icon.MultiplyAmmount(2);
            icon.ShowMe();
            Leap(icon);
            yield return Wait.Seconds(.15f);
        }
    }
}
