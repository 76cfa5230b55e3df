/*
 * Checks what moves or fades on the screen: flying icons, popup cards that change their height,
 * and animations that are sped up, repeated or cut short. The tests put nodes on App.Root or open
 * popups through PopupManager, let Host advance the time, and read the nodes' state. Many read it
 * in the middle of a movement, so the length of a Run before an assertion matters as much as the
 * order of the calls. The speed tests all watch App.TimeScale, which FastForward, touches, keys
 * and the popup on top change between them.
 */
using System.Reflection;

public class MotionTests : GameTestBase
{
    /// <summary>
    /// The step lets the node live through one frame before the test goes on. Tests that must act
    /// before time passes add to the root directly.
    /// </summary>
    private T Add<T>(T node) where T : Node
    {
        App.Root.Add(node);
        Host.Step();
        return node;
    }

    [Fact]
    public void Icons_fly_one_after_another_and_report_each_landing()
    {
        var from = Add(new Icon("coin") { Anchor = Place.BottomLeft });
        var to = Add(new Icon("coin") { Anchor = Place.TopRight });
        var landings = new List<(int, int)>();
        // An amount of 50 is shown by just three icons because of maxFlyers. The callback gets the
        // number landed so far and the number of icons, not the amount.
        new IconFlyAnimation(to, "coin") { maxFlyers = 3 }.Fly(from, 50, (landed, all) => landings.Add((landed, all)));
        Host.Run(.75f);
        Assert.Equal([(1, 3)], landings);
        Host.Run(1);
        Assert.Equal([(1, 3), (2, 3), (3, 3)], landings);
        // The two icons of the test are left, so the flyers have been removed after landing.
        Assert.Equal(2, App.Root.All<Icon>().Count());
        Assert.Equal(1, to.Scale, .01);
    }

    [Fact]
    public void A_fade_out_that_is_reversed_at_once_leaves_the_node_visible()
    {
        var node = App.Root.Add(new Node());
        node.FadeOut(.5f);
        // No time has passed, so the opacity is still 1, the very value asked for. The call must
        // cancel the fade-out even so, or the node would end at 0.
        node.FadeTo(1);
        Host.Run(1);
        Assert.Equal(1, node.Opacity);
    }

    [Fact]
    public void A_hidden_node_fades_in_from_nothing_and_stays_if_it_is_shown_again_while_it_fades_out()
    {
        var node = Add(new Node { Active = false });
        node.FadeActive(true);
        // The node is active at once but starts at 0, so it doesn't flash up before the fade.
        Assert.Equal((true, 0), (node.Active, node.Opacity));
        Host.Run(1);
        Assert.Equal(1, node.Opacity);
        node.FadeActive(false);
        Host.Run(.1f);
        float opacity = node.Opacity;
        Assert.InRange(opacity, .1f, .9f);
        node.FadeActive(true);
        // The fade turns round where it is. Starting from 0 again would make the node flicker.
        Assert.Equal(opacity, node.Opacity);
        Host.Run(1);
        // Active is checked as well, because the end of the interrupted fade-out must not switch
        // the node off.
        Assert.Equal((true, 1), (node.Active, node.Opacity));
    }

    [Fact]
    public void A_node_that_fades_away_is_also_removed_if_its_screen_is_hidden_meanwhile()
    {
        var screen = Add(new Node { Children = [new Node()] });
        screen.Children[0].FadeAway();
        // Hiding the screen cuts the fade short. The node must go at that moment, as no time
        // passes before the check.
        screen.Active = false;
        Assert.Empty(screen.Children);
    }

    [Fact]
    public void Zimo_does_not_react_later_to_a_mistake_made_while_he_was_hidden()
    {
        var zimo = Add(new Zimo(200) { Active = false });
        zimo.Play(ZimoAct.WrongMove);
        zimo.Active = true;
        Assert.True(zimo.IsAtRest);
    }

    [Fact]
    public void Icons_that_fly_in_a_covered_popup_are_hidden_but_still_land()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        var place = App.Root.Find<SettingsPopup>()!.Find<Icon>()!;
        // Remembers the icons that were there before, so that what is left below are the flyers.
        // The second popup may bring icons of its own, so the flyers are collected before it
        // opens.
        Icon[] before = [.. App.Root.All<Icon>()];
        int landings = 0;
        new IconFlyAnimation(place, "coin") { maxFlyers = 5 }.Fly(place, 5, (_, _) => landings++);
        WalletFlights.Instance.Fly("coin", place.Center, place, () => landings++);
        Icon[] flyers = [.. App.Root.All<Icon>().Except(before)];
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"), showOverCurrentPopup: true);
        Host.Run(.2f);
        Assert.Equal([0, 0, 0, 0, 0, 0], flyers.Select(flyer => flyer.Opacity));
        Host.Run(2);
        // Five from the animation and one from WalletFlights. What waits for a landing goes on
        // even if nobody could see it.
        Assert.Equal(6, landings);
    }

    [Fact]
    public void Rewards_that_fly_to_a_counter_go_on_over_the_map_but_not_over_the_next_popup()
    {
        var counter = App.Root.Add(new Node { Size = 100 });
        var popups = PopupManager.Instance;
        popups.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(1);
        var flyer = new Icon("coin", 84);
        bool hasLanded = false;
        WalletFlights.Instance.Fly(flyer, new(500), counter, () => hasLanded = true);
        // Reports that no popup has the focus, as on the map. The flyer has to stay visible after
        // this.
        PopupManager.OnPopupFocusChanged.Raise(PopupType.None, true, 0);
        Host.Run(.05f);
        Assert.Equal(1, flyer.Opacity);
        popups.ShowPopupNow(PopupType.NoMoreLevels);
        Host.Run(.15f);
        // After .2 seconds the new popup has hidden the icon, but it is still on its way. It lands
        // within the next .2 seconds, so hiding doesn't end the flight early.
        Assert.Equal((0, false), (flyer.Opacity, hasLanded));
        Host.Run(.2f);
        Assert.True(hasLanded);
    }

    [Fact]
    public void A_popup_card_changes_its_height_smoothly_when_its_content_changes()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(1);
        var card = App.Root.Find<PopupCard>()!;
        var words = card.Find<PopupText>()!;
        float before = card.ActualSize.Y;
        var more = card.Add(new Node { Width = 300, Height = 366 });
        // The card grows by 400 in total. A largest step of 10 to 100 shows that it moves visibly
        // and needs at least four steps, where a jump would give 400 at once.
        Assert.InRange(LongestStep(), 10, 100);
        Assert.Equal(before + 400, card.ActualSize.Y, 5f);
        more.Remove();
        Assert.InRange(LongestStep(), 10, 100);
        Assert.Equal(before, card.ActualSize.Y, 5f);
        var later = new PopupCard("") { Children = [new Node { Height = 700 }] };
        card.Parent!.Add(later);
        Assert.True(later.ActualSize.Y > 700, "A new one comes whole");

        // Runs 30 steps and returns the largest change within one of them, of the card's height or
        // of the text's place, so a text that jumps while the card glides is noticed, too.
        float LongestStep()
        {
            float longest = 0;
            for (int i = 0; i < 30; i++)
            {
                var (last, place) = (card.ActualSize.Y, words.Center.Y);
                Host.Step();
                longest = MathF.Max(longest, MathF.Max(
                    MathF.Abs(card.ActualSize.Y - last), MathF.Abs(words.Center.Y - place)));
                // While the card is still growing, the new content must already stay 40 units
                // above its lower edge. The check is skipped once the node has been removed.
                if (more.IsVisible) Assert.InRange(more.Bounds.Bottom, 0, card.Bounds.Bottom - 40);
            }
            return longest;
        }
    }

    [Fact]
    public void The_debug_time_scale_is_kept_after_animations_and_key_presses()
    {
        DebugTool.Instance.EditTimeScale(4);
        // The animation begins and ends within this one step. Its end must restore the scale of 4
        // and not a fixed 1.
        using (new FastForward(App.Root)) Host.Step();
        Host.Press(Key.Down);
        Assert.Equal(4, App.TimeScale);
    }

    [Fact]
    public void Speeding_up_an_animation_does_not_speed_up_the_popup_above_it()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        using var haste = new FastForward(App.Root.Find<SettingsPopup>()!);  // the other popup is still closing
        Host.Run(1);
        Assert.Equal(10, Touch());
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"), showOverCurrentPopup: true);
        Host.Run(1);
        // The covered animation gives up its speed, and a touch on the popup above doesn't bring
        // it back. After that popup closes, the pace stays 1 until the next touch.
        Assert.Equal(1, App.TimeScale);
        Assert.Equal(1, Touch());
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        Host.Run(1);
        Assert.Equal(1, App.TimeScale);
        Assert.Equal(10, Touch());
        using (new FastForward(App.Root.Find<SettingsPopup>()!))
        {
            Assert.Equal(1, App.TimeScale);  // a new show begins at its normal pace
            Host.Press(Key.Down);
            Assert.Equal(10, App.TimeScale);
        }
        // The inner show has ended, but the outer one is still running and was already hurried, so
        // the speed remains.
        Assert.Equal(10, App.TimeScale);

        // Press and release get a step each and lie 380 units apart, so this is no click on one
        // spot. Returns the time scale that results.
        float Touch()
        {
            App.Input.Send(TouchPhase.Press, new(20, 900));
            Host.Step();
            App.Input.Send(TouchPhase.Release, new(400, 900));
            Host.Step();
            return App.TimeScale;
        }
    }

    [Fact]
    public void A_double_click_that_starts_an_animation_does_not_speed_it_up()
    {
        FastForward? show = null;
        // The first click creates the show, and later clicks keep it because of the ??= operator.
        Add(new Button { Width = 99, Height = 99, Anchor = Place.Center,
            OnTap = () => show ??= new FastForward(App.Root) });
        // The first click starts the show, the second comes .1 seconds later and counts as part of
        // a double click, and the third is the first that hurries it.
        float[] paces = [Click(), Click(), Click()];
        Assert.Equal([1, 1, 10], paces);
        show!.End();
        show = new FastForward(App.Root);  // a player who clicks on and on hurries the next show, too
        Assert.Equal(10, Click());

        float Click()
        {
            Host.Click(new System.Numerics.Vector2(App.Root.ActualSize.X / 2, App.Root.ActualSize.Y / 2));
            Host.Run(.1f);
            return App.TimeScale;
        }
    }

    [Fact]
    public void An_attention_indicator_is_shown_only_while_its_button_leads_to_something_new()
    {
        var spawner = Game.AttentionIndicatorSpawner;
        // Added before the node exists, so the node has to look up the current state. The changes
        // below come while both nodes are on the screen, and they must follow without a step in
        // between.
        spawner.AddIndicator(AttentionIndicatorType.Quests);
        var quests = Add(new AttentionIndicator(AttentionIndicatorType.Quests));
        var shop = Add(new AttentionIndicator(AttentionIndicatorType.ShopIndicator));
        Assert.Equal((true, false), (quests.IsVisible, shop.IsVisible));
        spawner.RemoveIndicator(AttentionIndicatorType.Quests);
        spawner.AddIndicator(AttentionIndicatorType.ShopIndicator);
        Assert.Equal((false, true), (quests.IsVisible, shop.IsVisible));
    }

    [Fact]
    public void A_stopped_shake_animation_resets_scale_and_rotation()
    {
        var shake = Add(new AttentionShakeAnimation { playOnEnable = true, Children = [new BigButton("Play")] });
        Host.Run(.1f);
        // Makes sure that the shake is under way, since otherwise there would be nothing to reset.
        Assert.NotEqual(1, shake.Scale);
        shake.Stop();
        Host.Run(.5f);
        Assert.Equal((1f, 0f), (shake.Scale, shake.Rotation));
    }

    [Fact]
    public void A_prize_that_is_taken_in_the_middle_of_a_hop_comes_down()
    {
        var tile = Add(new PrizeTile([new(Consumable.Coin, 5)]) { State = PrizeState.Ready });
        var picture = tile.Children[0];
        // Upwards is negative, so this waits until the picture is more than 10 units above its
        // place and the change falls into a hop.
        Assert.True(Host.RunUntil(() => picture.Translation.Y < -10));
        tile.State = PrizeState.Taken;
        Host.Step();
        Assert.Equal(0, picture.Translation.Y);
    }

    [Fact]
    public void A_random_variant_is_never_picked_twice_in_a_row()
    {
        var pick = new PickRandomState(3);
        int[] drawn = [.. Enumerable.Range(0, 200).Select(_ => pick.GetRandomState())];
        Assert.Equal([1, 2, 3], drawn.Distinct().Order());
        // Pairs each draw with the one after it, 199 pairs in all. With three variants,
        // independent draws would be practically certain to repeat somewhere.
        Assert.DoesNotContain(drawn.Zip(drawn.Skip(1)), pair => pair.First == pair.Second);
        Assert.Equal(1, new PickRandomState(1).GetRandomState());
    }

    /// <summary>
    /// Counts how often the base class begins Show. A turn lasts 3 seconds.
    /// </summary>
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
    public void A_repeating_animation_stops_without_input_and_resumes_at_the_next_touch()
    {
        var show = Add(new Turns());
        Host.Run(10);
        // Turns begin at 0, 3, 6 and 9 seconds.
        Assert.Equal(4, show.Begun);
        Host.Run(60);
        int seen = show.Begun;
        Host.Run(30);
        // The count hasn't moved in 30 seconds, time enough for ten turns, so the show has stopped
        // by itself.
        Assert.Equal((seen, true), (show.Begun, show.PausesAmbient));
        Host.Click(new System.Numerics.Vector2(5, 5));
        Host.Step();
        Assert.Equal((seen + 1, false), (show.Begun, show.PausesAmbient));
    }

    /// <summary><see cref="Pose.Lerp"/> takes all fields for numbers of type float.</summary>
    [Fact]
    public void Poses_consist_of_numbers_that_can_be_blended()
    {
        // Looks at the non-public instance fields of the value types whose names end in Pose.
        // These include the hidden fields behind automatic properties, so a new property is
        // checked without a change here.
        var fields = typeof(Pose).Assembly.GetTypes().Where(type => type.IsValueType && type.Name.EndsWith("Pose"))
            .SelectMany(type => type.GetFields(BindingFlags.Instance | BindingFlags.NonPublic));
        // A Vector2 consists of two floats, so it can be blended in the same way. An int or a bool
        // would have its bits read as a float.
        Assert.All(fields, field => Assert.Contains(field.FieldType, new[] { typeof(float), typeof(Vector2) }));
    }
}
