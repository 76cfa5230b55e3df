namespace Zimoweave;

/// <summary>
/// One vehicle of the chain offer with its rewards. Its position is the point on which it stands. The vehicle turns
/// golden when it can be unloaded.
/// </summary>
internal sealed class Wagon : Node
{
    private const float FullWidth = 384, FullHeight = 300;
    /// <summary>How far below the upper edge of the node the rewards lie.</summary>
    public const float BedHeight = 178;
    private readonly ChainStep step;
    private readonly Func<bool, ClayPicture> makeBody;
    private readonly Node rewardRow;
    private readonly Halo glow = new(560) { Anchor = Place.Center, Offset = V(0, -30) };

    public Wagon(ChainStep step, Func<bool, ClayPicture> makeBody)
    {
        this.step = step;
        this.makeBody = makeBody;
        Anchor = Place.TopLeft;
        Pivot = Place.Bottom;
        Width = FullWidth;
        Height = FullHeight;
        Origin = Place.Bottom;
        rewardRow = new SmallGifts(step.Rewards, V(394, 180), maxIconSize: 126, amountSize: 44)
        {
            Anchor = Place.Top, Pivot = Place.Bottom, Offset = V(0, BedHeight - 10),
        };
        AddContent();
    }

    public bool IsOpen
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var child in Children.ToArray())
                if (child != rewardRow && child != glow) child.Remove();
            AddContent();
        }
    }

    private void AddContent()
    {
        if (glow.Parent == null) Add(glow);
        if (rewardRow.Parent == null) Add(rewardRow);
        glow.Active = IsOpen;
        Add(makeBody(IsOpen));
        if (IsOpen)
        {
            Add(new BigButton(step.ButtonText, step.OnTap)
            {
                Width = 268, Height = 96, Radius = 40, Padding = new(18, 0, 18, 14), Anchor = Place.Bottom,
                Offset = V(0, -28), Tone = step.IsFree ? Tone.Red : Tone.Green, IsDefault = step.IsFree,
                HasPrice = !step.IsFree,
            });
            return;
        }
        Add(new Box
        {
            Anchor = Place.Bottom, Offset = V(0, -42), Height = 66, Radius = 33, Fill = new Color(0x66FFFFFF),
            Padding = new(14, 2, 26, 0), Layout = Layout.Row(6), Touchable = false,
            Children =
            [
                new Icon("locked", 50),
                new Label(step.ButtonText) { FontSize = 46, Weight = 800, Colour = Tone.Blue.Rim },
            ],
        });
    }

    /// <summary>Removes the rewards and the button, because the player has taken them.</summary>
    public void Unload()
    {
        rewardRow.Active = false;
        glow.Active = false;
        Find<BigButton>()?.Remove();
    }

    /// <summary>Turns the vehicle golden, and lets its rewards glint.</summary>
    public void Unlock()
    {
        IsOpen = true;
        AudioManager.Instance.PlaySound(AudioType.Train_Unlocks);
        Pulse(.5f, growth: .1f, swings: 2);
        Add(new Celebration(CelebrationSize.Little, 420) { Offset = V(0, -50) }, at: 0);
        Start(Glint());
    }

    /// <summary>Lets the rewards glint one after another, to show that they can be taken.</summary>
    public Steps Glint(float delay = 0)
    {
        yield return Wait.Seconds(delay);
        foreach (var gift in rewardRow.All<Icon>().ToArray())
        {
            gift.Flash();
            yield return Wait.Seconds(.15f);
        }
    }
}
