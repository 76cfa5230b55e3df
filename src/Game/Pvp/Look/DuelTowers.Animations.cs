namespace Zimoweave;

// The animations of the towers. Each comes as a clip, which a tap may cut short.
public sealed partial class DuelTowers
{
    /// <summary>The icons that have risen out of the chest.</summary>
    public List<Icon> Prizes { get; } = [];

    /// <summary>Returns the animation in which the towers rise out of the sea, one after another.</summary>
    public Clip Rise()
    {
        var clip = new Clip("towers rise").Sound(0, AudioType.Duel_Towers);
        foreach (var tower in towers) tower.RisenFraction = 0;
        foreach (var (i, tower) in towers.Index())
        {
            float start = .09f * i;
            clip.Track(start, start + .75f, t => tower.RisenFraction = t, Ease.Back(1.1f));
            clip.Call(start + .1f, tower.Splash);
        }
        return clip;
    }

    /// <summary>
    /// Returns the animation after a win: the rival is crossed out, and the player leaps to the next tower, which dips
    /// and gets its colours.
    /// </summary>
    public Clip Leap((string Name, int Avatar) beatenRival)
    {
        int nextIndex = Math.Min((int)playerPosition + 1, LastIndex), oldIndex = nextIndex - 1;
        var tower = towers[nextIndex];
        var clip = new Clip("leap to the next tower");
        clip.CallAlways(.2f, () => tower.HangPortrait(beatenRival, isBeaten: true));
        clip.Track(.75f, 1, t => crouchDepth = 16 * t, Ease.Punch(1));
        clip.Call(1, () => player.TakePose(DuelPose.Cheer, .2f)).Sound(1, AudioType.Duel_Leap);
        clip.Track(1, 1.7f, t =>
        {
            playerPosition = oldIndex + t;
            player.Hop = 330 * MathF.Sin(t * MathF.PI);
            player.Rotation = t * MathF.Tau;
        }, Ease.Linear);
        clip.Call(1.7f, () => Land(tower));
        clip.Track(1.7f, 2.6f, t => tower.Dip = 46 * t, Ease.Punch(4));
        clip.Track(1.7f, 2.2f, t => tower.WonFraction = t);
        return clip.CallAlways(2.5f, () =>
        {
            player.TakePose(DuelPose.Stand);
            if (nextIndex < LastIndex) towers[nextIndex + 1].HangPortrait(null, isBeaten: false);
        });
    }

    private void Land(DuelTower tower)
    {
        tower.Splash();
        var foot = drops.ToLocal(player.Center) + V(0, 100);
        drops.Burst(foot, 22, 900, 24, .9f, SKColors.White, Palette.Sun, DuelSide.Mine.Colour());
    }

    /// <summary>Returns the animation in which the chosen prizes fly into the chest, one after another.</summary>
    public Clip Store(params IReadOnlyList<string> icons)
    {
        var clip = new Clip("prizes into the chest");
        float end = .35f + .22f * icons.Count + .6f, oldFillLevel = Chest.FillLevel, addedLevel = 1f / LastIndex;
        clip.Track(.1f, .4f, t => Chest.LidOpening = t, Ease.Back(2));
        foreach (var (i, icon) in icons.Index())
            clip.Call(.35f + .22f * i, () => ThrowPrize(icon)).Sound(.95f + .22f * i, AudioType.Dice_Gem, i);
        clip.Track(end, end + .2f, t => Chest.FillLevel = MathF.Min(1, oldFillLevel + addedLevel * t));
        return clip.Track(end + .3f, end + .5f, t => Chest.LidOpening = 1 - t, Ease.In);
    }

    private void ThrowPrize(string icon) =>
        new IconFlyAnimation(Chest.Mouth, icon, 130) { flightTime = .6f, landPunch = 0 }
        .Fly(player, 1, (_, _) => Chest.Shake());

    /// <summary>
    /// Returns the animation on the last tower: the chest leaps to the front and opens, and the collected prizes rise
    /// out of it.
    /// </summary>
    public Clip OpenChest(params IReadOnlyList<string> icons)
    {
        var clip = new Clip("the chest opens");
        Prizes.Clear();
        Chest.Order = 55;
        var veil = Add(new Box { Size = Length.Fill, Fill = new Color(0xA0302878), Order = 51, Opacity = 0 });
        var rays = Add(new Rays
        {
            Anchor = openChestAnchor, Pivot = Place.Center, Order = 52, Scale = 0,
        });
        clip.Track(0, .5f, t => Chest.Rotation = .07f * t, Ease.Punch(9));
        clip.Track(.5f, 1.1f, t =>
        {
            chestLeapProgress = t;
            Chest.Scale = 1 + 1.1f * t;
            veil.Opacity = t;
        }, Ease.InOut);
        clip.Track(1.1f, 1.45f, t =>
        {
            Chest.LidOpening = t;
            Chest.FillLevel = 1;
        }, Ease.Back(2.4f));
        clip.Sound(1.05f, AudioType.GAMEPLAY_ShellOpen).Sound(1.2f, AudioType.Map_Success);
        clip.Track(1.1f, 1.6f, t => rays.Scale = t);
        clip.Call(1.15f, () => drops.Burst(OpenChestPosition, 70, 1900, 30, 1.8f, Palette.Confetti));
        foreach (var (i, icon) in icons.Index())
        {
            var prize = Add(new Icon(icon, 190)
            {
                Anchor = openChestAnchor, Pivot = Place.Center, Offset = V(0, -60), Order = 56, Scale = 0,
            });
            Prizes.Add(prize);
            float fraction = icons.Count == 1 ? .5f : i / (icons.Count - 1f);
            var target = V(-390 + 780 * fraction, -270 - 170 * MathF.Sin(fraction * MathF.PI));
            float start = 1.25f + .1f * i;
            clip.Track(start, start + .7f, t =>
            {
                prize.Scale = t;
                prize.Translation = target * t;
            }, Ease.Back(1.6f));
        }
        return clip;
    }

    /// <summary>Returns the animation after a lost streak: the player hops down to the first stone.</summary>
    public Clip StartAgain()
    {
        float from = playerPosition;
        var clip = new Clip("down to the first stone");
        clip.Call(0, () => player.TakePose(DuelPose.Wobble));
        float end = .3f + .28f * from;
        clip.Track(.3f, end, t =>
        {
            playerPosition = from * (1 - t);
            player.Hop = 90 * MathF.Abs(MathF.Sin(t * from * MathF.PI));
        }, Ease.Linear);
        for (int i = 1; i <= from; i++) clip.Sound(.3f + .28f * i, AudioType.GAMEPLAY_Bubble_Tile_Land);
        foreach (var tower in towers[1..])
            clip.Track(end - .2f, end + .4f, t => tower.WonFraction = MathF.Min(tower.WonFraction, 1 - t));
        clip.Track(end, end + .6f, t => towers[0].Dip = 30 * t, Ease.Punch(3));
        clip.Call(end, () =>
        {
            Land(towers[0]);
            player.TakePose(DuelPose.Stand);
            foreach (var tower in towers) tower.RemovePortrait();
            towers[1].HangPortrait(null, isBeaten: false);
        });
        return clip.Track(end, end + .3f, t => Chest.FillLevel = MathF.Min(Chest.FillLevel, 1 - t));
    }
}
