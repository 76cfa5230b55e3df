/*
 * Plays the steps from the popup's arrival until the player can press a button. OnArrived starts
 * ShowRewards, which lets the box drop in if asked, opens it, sends each icon through Leap, then
 * fades the box and brings in the texts, buttons and Zimo. Leap starts Land without waiting for
 * it, so flights overlap. While getStart is set, Update calls PlaceAtStart until hasBegun is true.
 */
namespace Zimoweave;

/// <summary>The animation in which the rewards leap out of the gift box, one after another.</summary>
public sealed partial class RewardPopup
{
    /// <summary>The size of a reward when it leaves the box, or its place in a list.</summary>
    private const float StartScale = .4f;

    private Steps ShowRewards()
    {
        // Stops Update from calling PlaceAtStart, which would keep resetting the icons while they
        // leap.
        hasBegun = true;
        using var fast = new FastForward(this);
        if (param.dropsIn) yield return Start(DropIn());
        if (gift.Active)
        {
            Start(gift.Open());
            yield return Wait.Seconds(.45f);  // until the lid is in the air
        }
        // Keeps the pauses within 1.6 seconds in all: 4 rewards wait .22 each, 16 wait .1 each.
        float pause = MathF.Min(.22f, 1.6f / instantiatedRewardIcons.Count);
        foreach (var icon in instantiatedRewardIcons)
        {
            Leap(icon);
            gift.Pulse(.2f, growth: .12f);
            yield return Wait.Seconds(pause);
        }
        gift.Tween(.2f, t =>
        {
            gift.Opacity = 1 - t;
            gift.Scale = 1 - .5f * t;
        }, Ease.In);
        messageTray?.FadeIn(.3f);
        titleArea.FadeTo(1);
        continueButton.Active = true;
        continueButton.GrowIn();
        againButton?.Tween(.3f, t =>
        {
            againButton.Opacity = 1;
            againButton.Scale = t;
        }, Ease.OutBack, .2f);
        Cheer();
        // Ends the block that Build began, so the buttons can't be pressed before the rewards are
        // out.
        inputBlock?.End();
    }

    /// <summary>Lets the box fall from above and bounce once.</summary>
    private Steps DropIn()
    {
        float height = ActualSize.Y;
        yield return gift.Tween(.5f, t =>
        {
            gift.Translation = new(0, height * (t - 1));
            gift.Opacity = 1;
        }, Ease.In);
        AudioManager.Instance.PlaySound(AudioType.Gift_ParcelLands);
        yield return gift.Tween(.24f, t =>
        {
            // The bounce peaks 60 units up at t = .5 and is back at 0 when t = 1.
            gift.Translation = new(0, -240 * t * (1 - t));
            gift.Rotation = -.2f * t * (1 - t);
        });
        yield return Wait.Seconds(.15f);
    }

    /// <summary>Puts the rewards where the player has seen them before, until the animation begins.</summary>
    private void PlaceAtStart()
    {
        foreach (var icon in instantiatedRewardIcons)
        {
            icon.Translation = OffsetFrom(param.getStart!(icon.type), icon);
            icon.Scale = StartScale;
            icon.Opacity = 1;
        }
    }

    /// <summary>
    /// Taking off half the size puts the icon's middle, not its corner, on the point.
    /// </summary>
    private static Vector2 OffsetFrom(Vector2 position, RewardIcon icon) =>
        icon.Parent!.ToLocal(position) - icon.ActualSize / 2;

    private void Leap(RewardIcon icon)
    {
        var startOffset = OffsetFrom(param.getStart?.Invoke(icon.type) ?? gift.Center, icon);
        icon.Tween(.42f, t =>
        {
            // On a second leap the icon is already opaque, and Max keeps it so.
            icon.Opacity = MathF.Max(icon.Opacity, MathF.Min(1, t * 4));
            icon.Scale = StartScale + (1 - StartScale) * t;
            // OutBack carries t past 1, where the lift would turn negative and push the icon down,
            // so it is cut at 0. At t = .5 the lift is 75.
            icon.Translation = startOffset * (1 - t) - new Vector2(0, 300 * t * MathF.Max(0, 1 - t));
        }, Ease.OutBack);
        icon.ShowMe();
        Start(Land(icon));
        AudioManager.Instance.PlaySound(AudioType.HotStreak_Coin);
    }

    private Steps Land(RewardIcon icon)
    {
        yield return Wait.Seconds(.2f);
        icon.Up<RewardRow>()!.FadeGlow(icon);
        confetti.Burst(confetti.ToLocal(icon.Center), 20, 900, 24, 1.2f, Palette.Confetti);
    }

    /// <summary>Lets Zimo celebrate, if the rewards leave enough space.</summary>
    private void Cheer()
    {
        FitZimo();
        Listen(App.Current.Resizing, () => Start(FitZimoAfterLayout()));
        zimo.Tween(.3f, t =>
        {
            zimo.Opacity = MathF.Min(1, 3 * t);
            zimo.Translation = new(0, 300 * (1 - t));
        }, Ease.OutBack);
        zimo.Play(ZimoAct.LevelWin);
    }

    private Steps FitZimoAfterLayout()
    {
        yield return Wait.Layout;
        FitZimo();
    }

    private void FitZimo()
    {
        zimo.Anchor = IsWide ? new(.17f, 1) : Place.Bottom;
        BigButton lowestButton = againButton is { Active: true } ? againButton : continueButton;
        // The room from the lowest button's centre to the bottom edge, less the margin: a height
        // of 1600 and a centre at 1150 leave 300, just enough to show Zimo in a narrow window.
        float space = ActualSize.Y - ToLocal(lowestButton.Center).Y - ZimoMargin;
        zimo.PaintsAtScale = IsWide;
        zimo.Active = IsWide || space >= MinZimoSize;
        zimo.Scale = IsWide ? MaxZimoScale : MathF.Min(1.1f, .88f * space / zimo.Height.Value);
    }
}
