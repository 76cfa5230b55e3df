namespace Zimoweave;

// The popup for players in a team: the first win that lets them in, the members, and the points of everybody.
public sealed partial class TreasureChestPopup
{
    /// <summary>The number of own wins that opens the way to the team.</summary>
    private const int ScoreToOpenGameplayScreen = 1;

    /// <summary>
    /// The player's first win opens the way to the team. Shows how today's chest wakes up, or asks for that win if it
    /// is still missing.
    /// </summary>
    private Steps ShowQualifying()
    {
        var chest = new ChestView(Event.Day, Event.GetCurrentChestParams.RequiredRank, 420)
        {
            Mood = ChestMood.Asleep, Anchor = Place.Bottom, Offset = new(0, -60),
        };
        var padlock = chest.Add(new Icon("locked", 130) { Offset = new(0, 80) });
        stage.ReplaceChildren(chest);
        // After the end of the event, a win on any of the days is enough.
        int ownWins = Event.IsInProgress ? Data.chestScores[Event.Day] : Data.chestScores.Max();
        int wins = Math.Min(ownWins, ScoreToOpenGameplayScreen);
        var bar = new GenericProgressBar { Width = 620, Height = 72 };
        bar.Add(new BarLabel($"{wins}/{ScoreToOpenGameplayScreen}"));
        bool isTooLate = wins < ScoreToOpenGameplayScreen && !Event.IsInProgress;
        string description = isTooLate ? "treasure_chest_time_up" : "treasure_chest_qualify";
        contentArea.ReplaceChildren(MakeTimer(), new PopupText(Text.LiveOps(description)), bar);
        if (wins < ScoreToOpenGameplayScreen)
        {
            contentArea.Add(MakeMainButton());
            yield break;
        }
        Data.qualifyingPassed = true;  // saved before the animation, in case the player leaves
        Data.Save();
        yield return ArrivalAround(this);
        yield return Wait.Seconds(.25f);
        bar.ShiftProgress(1, duration: .7f);
        yield return Wait.Seconds(.8f);
        padlock.IconName = "unlocked";
        chest.Mood = ChestMood.Hungry;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellOpen);
        chest.Pulse(.5f, growth: .12f, swings: 3);
        yield return padlock.Tween(.6f, t =>
        {
            padlock.Translation = new(140 * t, 260 * t * t - 200 * t);
            padlock.Rotation = 2 * t;
            padlock.Opacity = Math.Clamp(3 - 3 * t, 0, 1);
        }, Ease.Linear);
        yield return Wait.Seconds(.4f);
    }

    private Steps ShowTeam()
    {
        var request = WebServiceController.Instance.Start(Event.Team.UpdateLeaderboard());
        double loadingTextTime = App.Current.Time + .2;  // after a quick answer the text would only flash up
        yield return Wait.Until(() => request.Ended || App.Current.Time > loadingTextTime);
        if (!request.Ended)
            contentArea.ReplaceChildren(
                new Label(Text.LiveOps("treasure_chest_loading")) { FontSize = 50, Colour = Palette.Soft });
        yield return request;
        if (!Event.KnowsLastWins) Notice.ShowNoAnswer();  // this popup comes again after the answer
        PayFullChests();
        var row = new ChestRow();
        var members = Event.Team.Entries();
        stage.ReplaceChildren(row);
        for (int day = 0; day < Event.Day; day++)
            row[day].Fill(PointColours(members.Select(member => member.GetChestScore(day))));
        contentArea.ReplaceChildren(MakeTeam(members), MakeTimer(), MakeMainButton());
        yield return Start(FlyPoints(row.Today, [.. members.Select(member => member.GetChestScore(Event.Day))]));
        yield return Start(OpenChests(row));
    }

    private static Node MakeTeam(List<TreasureChestPlayerEntry> members)
    {
        return new Node
        {
            Layout = Layout.Column(20),
            Children =
            [
                new Label(Text.LiveOps("treasure_chest_members")) { FontSize = 46, Weight = 800 },
                new TileRows(Enumerable.Range(0, Event.Team.GetMaxPlayers).Select(MakeSeat), gap: 8),
            ],
        };

        Node MakeSeat(int seat)
        {
            var member = members.ElementAtOrDefault(seat);
            int wins = member?.GetChestScore(Event.Day) ?? 0;
            return new AvatarTreasureScoreUI(member, wins, Event.Team.ColourOf(seat));
        }
    }

    private static List<Color> PointColours(IEnumerable<int> winsBySeat) =>
        [.. winsBySeat.SelectMany((wins, seat) => Enumerable.Repeat(Event.Team.ColourOf(seat), Math.Max(0, wins)))];

    /// <summary>
    /// Lets the points that the members have won since the last visit fly from their seats into today's chest. A tap
    /// speeds it up.
    /// </summary>
    private Steps FlyPoints(ChestView chest, List<int> scores)
    {
        var gained = Event.Team.GetSavedScoresDelta(scores);
        int[] shownScores = [.. scores.Zip(gained, (score, gain) => score - Math.Max(0, gain))];
        chest.Fill(PointColours(shownScores));
        if (gained.TrueForAll(gain => gain < 1)) yield break;
        using var fast = new FastForward(this);
        // If the chest gets full, the player has to see that, so the popup can't be closed meanwhile.
        using var inputBlock = Event.NextFullChest != null ? BlockInput("addingChestPoints") : null;
        yield return ArrivalAround(this);
        yield return Wait.Seconds(.25f);
        var seats = contentArea.All<AvatarTreasureScoreUI>().ToArray();
        for (int seat = 0; seat < scores.Count; seat++)
        {
            if (gained[seat] < 1) continue;
            yield return Start(Fly(seats[seat], chest, gained[seat]));
            shownScores[seat] = scores[seat];
            chest.Eat(PointColours(shownScores));
        }
    }

    private Steps Fly(AvatarTreasureScoreUI seat, Node chest, int points)
    {
        var flyer = new Box
        {
            Size = 104, Radius = 28, Fill = seat.Colour, Shadow = 16,
            Children = [new Label($"+{points}") { FontSize = 52, Weight = 800, Colour = Palette.Paper }],
        };
        WalletFlights.PutOnTop(flyer, seat.Center, chest);
        using var removeAtEnd = Lease("points for the chest", flyer.Remove);
        var flight = new ItemLerper3(flyer)
        {
            endPosition = chest, transitionTime = .55f, yOffsetMultiplier = 160, endScale = .5f,
        };
        flight.StartLerping();
        yield return Wait.Until(() => !flight.Lerping);
    }
}
