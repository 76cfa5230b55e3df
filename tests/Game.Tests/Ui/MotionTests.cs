public class MotionTests : GameTest
{
    private T Add<T>(T node) where T : Node
    {
        App.Root.Add(node);
        Host.Step();
        return node;
    }

    [Fact]
    public void Icons_fly_one_after_another_and_tell_each_landing()
    {
        var from = Add(new Icon("coin") { Anchor = Place.BottomLeft });
        var to = Add(new Icon("coin") { Anchor = Place.TopRight });
        var landings = new List<(int, int)>();
        new IconFlyAnimation(to, "coin") { maxFlyers = 3 }.Fly(from, 50, (landed, all) => landings.Add((landed, all)));
        Host.Run(.75f);
        Assert.Equal([(1, 3)], landings);
        Host.Run(1);
        Assert.Equal([(1, 3), (2, 3), (3, 3)], landings);
        Assert.Equal(2, App.Root.All<Icon>().Count());
        Assert.Equal(1, to.Scale, .01);
    }

    [Fact]
    public void What_is_to_fade_and_at_once_not_to_stays_as_it_is()
    {
        var node = App.Root.Add(new Node());
        node.FadeTo(0);
        node.FadeTo(1);
        Host.Run(1);
        Assert.Equal(1, node.Opacity);
    }

    [Fact]
    public void Zimo_does_not_mourn_later_what_went_wrong_while_he_was_away()
    {
        var zimo = Add(new Zimo(200) { Active = false });
        zimo.Play(ZimoAct.WrongMove);
        zimo.Active = true;
        Assert.True(zimo.IsAtRest);
    }

    [Fact]
    public void What_flies_in_a_popup_arrives_unseen_when_another_covers_it()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        var place = App.Root.Find<SettingsPopup>()!.Find<Icon>()!;
        Icon[] before = [.. App.Root.All<Icon>()];
        int landings = 0;
        new IconFlyAnimation(place, "coin") { maxFlyers = 5 }.Fly(place, 5, (_, _) => landings++);
        Flights.Instance.Fly("coin", place.Center, place, () => landings++);
        Icon[] flyers = [.. App.Root.All<Icon>().Except(before)];
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"), showOverCurrentPopup: true);
        Host.Run(.2f);
        Assert.Equal([0, 0, 0, 0, 0, 0], flyers.Select(flyer => flyer.Opacity));
        Host.Run(2);
        Assert.Equal(6, landings);
    }

    [Fact]
    public void A_card_that_comes_to_hold_more_or_less_goes_to_its_new_height_and_does_not_leap()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(1);
        var card = App.Root.Find<PopupCard>()!;
        var words = card.Find<Words>()!;
        float before = card.Extent.Y;
        var more = card.Add(new Node { Width = 300, Height = 366 });
        Assert.InRange(LongestStep(), 10, 100);
        Assert.Equal(before + 400, card.Extent.Y, 5f);
        more.Remove();
        Assert.InRange(LongestStep(), 10, 100);
        Assert.Equal(before, card.Extent.Y, 5f);
        var later = new PopupCard("") { Children = [new Node { Height = 700 }] };
        card.Parent!.Add(later);
        Assert.True(later.Extent.Y > 700, "A new one comes whole");

        float LongestStep()
        {
            float longest = 0;
            for (int i = 0; i < 30; i++)
            {
                var (last, place) = (card.Extent.Y, words.Center.Y);
                Host.Step();
                longest = MathF.Max(longest, MathF.Max(
                    MathF.Abs(card.Extent.Y - last), MathF.Abs(words.Center.Y - place)));
                if (more.Shown) Assert.InRange(more.Bounds.Bottom, 0, card.Bounds.Bottom - 40);
            }
            return longest;
        }
    }

    [Fact]
    public void The_speed_that_testers_set_outlasts_keys_and_shows()
    {
        DebugTool.Instance.EditTimeScale(4);
        using (new Haste(App.Root)) Host.Step();
        Host.Press(Key.Down);
        Assert.Equal(4, App.TimeScale);
    }

    [Fact]
    public void Who_hurries_a_show_does_not_hurry_what_comes_over_it()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        using var haste = new Haste(App.Root.Find<SettingsPopup>()!);       // the other popup is still closing
        Host.Run(1);
        Assert.Equal(10, Touch());
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"), showOverCurrentPopup: true);
        Host.Run(1);
        Assert.Equal(1, App.TimeScale);
        Assert.Equal(1, Touch());
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        Host.Run(1);
        Assert.Equal(1, App.TimeScale);
        Assert.Equal(10, Touch());
        using (new Haste(App.Root.Find<SettingsPopup>()!))
        {
            Assert.Equal(1, App.TimeScale);                                 // a new show begins at its normal pace
            Host.Press(Key.Down);
            Assert.Equal(10, App.TimeScale);
        }
        Assert.Equal(10, App.TimeScale);

        float Touch()
        {
            App.Input.Send(Phase.Press, new(20, 900));
            Host.Step();
            App.Input.Send(Phase.Release, new(400, 900));
            Host.Step();
            return App.TimeScale;
        }
    }

    [Fact]
    public void Who_begins_a_show_by_a_double_click_sees_it()
    {
        Haste? show = null;
        Add(new Button { Width = 99, Height = 99, Anchor = Place.Center, OnTap = () => show ??= new Haste(App.Root) });
        float[] paces = [Click(), Click(), Click()];
        Assert.Equal([1, 1, 10], paces);
        show!.End();
        show = new Haste(App.Root);  // a player who clicks on and on hurries the next show, too
        Assert.Equal(10, Click());

        float Click()
        {
            Host.Drag(new System.Numerics.Vector2(App.Root.Extent.X / 2, App.Root.Extent.Y / 2));
            Host.Run(.1f);
            return App.TimeScale;
        }
    }

    [Fact]
    public void A_sign_shows_while_something_waits_behind_it()
    {
        var spawner = Game.AttentionIndicatorSpawner;
        spawner.AddIndicator(AttentionIndicatorType.Quests);
        var quests = Add(new AttentionIndicator(AttentionIndicatorType.Quests));
        var shop = Add(new AttentionIndicator(AttentionIndicatorType.ShopIndicator));
        Assert.Equal((true, false), (quests.Shown, shop.Shown));
        spawner.RemoveIndicator(AttentionIndicatorType.Quests);
        spawner.AddIndicator(AttentionIndicatorType.ShopIndicator);
        Assert.Equal((false, true), (quests.Shown, shop.Shown));
    }

    [Fact]
    public void A_shake_that_is_stopped_leaves_no_trace()
    {
        var shake = Add(new AttentionShakeAnimation { playOnEnable = true, Children = [new BigButton("Play")] });
        Host.Run(.1f);
        Assert.NotEqual(1, shake.Scale);
        shake.Stop();
        Host.Run(.5f);
        Assert.Equal((1f, 0f), (shake.Scale, shake.Turn));
    }

    [Fact]
    public void The_same_variant_never_comes_twice_in_a_row()
    {
        var pick = new PickRandomState(3);
        int[] drawn = [.. Enumerable.Range(0, 200).Select(_ => pick.GetRandomState())];
        Assert.Equal([1, 2, 3], drawn.Distinct().Order());
        Assert.DoesNotContain(drawn.Zip(drawn.Skip(1)), pair => pair.First == pair.Second);
        Assert.Equal(1, new PickRandomState(1).GetRandomState());
    }

    private sealed class Turns : Replay
    {
        public int Begun { get; private set; }

        protected override IEnumerator<Wait?> Show()
        {
            Begun++;
            yield return Wait.Seconds(3);
        }
    }

    [Fact]
    public void A_show_that_nobody_watches_rests_until_the_next_touch()
    {
        var show = Add(new Turns());
        Host.Run(10);
        Assert.Equal(4, show.Begun);
        Host.Run(60);
        int seen = show.Begun;
        Host.Run(30);
        Assert.Equal((seen, true), (show.Begun, show.Rests));
        Host.Drag(new System.Numerics.Vector2(5, 5));
        Host.Step();
        Assert.Equal((seen + 1, false), (show.Begun, show.Rests));
    }
}
