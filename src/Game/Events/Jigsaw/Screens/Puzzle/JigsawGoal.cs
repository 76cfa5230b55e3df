namespace Zimoweave;

/// <summary>Shows how much of the picture is done, and the prizes for the whole picture.</summary>
public sealed class JigsawGoal : Box
{
    private readonly GenericProgressBar bar = new() { Height = 62, Colour = Palette.Sun };
    private readonly BarLabel text = new();

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();
    private static float DoneFraction => Jigsaw.Progress ?? 0;

    public JigsawGoal()
    {
        Width = 940;
        Height = 140;
        Radius = 70;
        Fill = Palette.Glass;
        Shadow = 16;
        Padding = new(38, 0, 26, 0);
        Layout = Layout.Row(14);
        var rewards = Jigsaw.EventData!.GrandReward;
        Children = [bar, .. rewards.Take(4).Select((reward, i) => new Prize(reward, rewards, i))];
        bar.Add(text);
        bar.SetProgres(DoneFraction);
        UpdateCount();
    }

    /// <summary>Hides everything but the prizes, when the picture is done.</summary>
    public Tween HideAllButPrizes() => Tween(.4f, t =>
    {
        bar.Opacity = 1 - t;
        Fill = Palette.Glass.FirstColour.Fade(1 - t);
        Shadow = 0;
    });

    /// <summary>
    /// Returns where a prize stands. If a season has replaced the prize by another one, it is the place of the first
    /// prize.
    /// </summary>
    public Vector2 GetPrizePosition(Consumable type)
    {
        var prizes = Children.OfType<Prize>().ToArray();
        return (Array.Find(prizes, prize => prize.Type == type) ?? prizes[0]).Center;
    }

    public void UpdateUi()
    {
        bar.ShiftProgress(DoneFraction, duration: .5f);
        UpdateCount();
    }

    private void UpdateCount() =>
        text.Text = $"{Jigsaw.PlayerData.placedPieces.Count}/{Jigsaw.EventData?.numberOfPieces}";

    /// <summary>
    /// A prize for the whole picture. A light runs over it now and then. While the player holds a new look for the
    /// game, a preview shows it.
    /// </summary>
    private sealed class Prize : ZimoButton
    {
        private const float FullWidth = 214, FullHeight = 236;

        public Consumable Type { get; }

        public Prize(Reward reward, List<Reward> allRewards, int index)
        {
            Type = reward.type;
            Width = 104;
            Height = 114;
            Children =
            [
                new Camera
                {
                    Size = Length.Fill,
                    FitArea = new Rect(0, 0, FullWidth, FullHeight), Touchable = false,
                    Children =
                    [
                        new Node
                        {
                            Width = FullWidth, Height = FullHeight, Anchor = Place.TopLeft,
                            Children = [new RewardIcon().Setup(reward)],
                        },
                    ],
                },
                new RewardShine(index, 22),
            ];
            if (reward.type is Consumable.CosmeticBackground or Consumable.CosmeticTile)
                this.ShowWhileHeld(() => new LookPreview(GetLookId(Consumable.CosmeticBackground),
                    GetLookId(Consumable.CosmeticTile), GameConstants.GetAvatarIcon(Player.PlayerAvatar)));

            string GetLookId(Consumable type) => allRewards.Find(prize => prize.type == type).descriptionData;
        }
    }
}
