/*
 * Runs two panels, one to look a player up and one to enter amounts, on top of step-by-step
 * routines that wait for the server. A search goes through LoadFullPlayer and SendRequest to Show,
 * which fills in the text and decides whether gifts are possible. SendRewards collects the
 * amounts, sends them for the player in shownPlayerId and then loads that player again, so the
 * screen shows the server's state. ClearPlayer comes before each load, so a failed one leaves no
 * player to give to.
 */
using Newtonsoft.Json;
using Steps = System.Collections.Generic.IEnumerator<Engine.Wait?>;

namespace Zimoweave.Support;

/// <summary>
/// The screen of the support desk: finds a player by their ID, shows what they have, and gives them something. A gift
/// always goes to the player who is shown.
/// </summary>
public sealed class PlayerSupportManager : Node
{
    private const string Prompt = "Please enter Player ID field to search for that player's data.";
    /// <summary>
    /// The order matters: the text boxes are made from this list and later paired with it by
    /// position, so a new entry also gets its own row and is sent.
    /// </summary>
    private static readonly (Consumable Kind, string Icon, string Name)[] gifts =
    [
        (Consumable.Coin, "coin", "Coins"), (Consumable.Energy, "high-voltage", "Energy"),
        (Consumable.BoosterShovel, "shovel", "Shovels"), (Consumable.BoosterRocket, "rocket", "Rockets"),
        (Consumable.BoosterPaint, "paint-roller", "Paint rollers"),
    ];

    /// <summary>
    /// Empty when there is no key; players can then be looked up, but the reward button stays
    /// disabled.
    /// </summary>
    private readonly string accessKey;
    private readonly TextBox searchInput;
    private readonly TextBox[] amounts;
    private readonly Label results = new()
    {
        FontSize = 34, MaxLines = 0, Width = Length.Fill, IsPlainText = true,
        Align = Topten.RichTextKit.TextAlignment.Left,
    };
    /// <summary>
    /// Sits in the search panel, so its text is out of sight while the reward panel is active.
    /// </summary>
    private readonly Label message = new()
    {
        FontSize = 36, MaxLines = 0, Width = Length.Fill, IsPlainText = true, Colour = Palette.Coral,
    };
    private readonly BigButton addRewardButton;
    private readonly Node searchPanel, rewardPanel, blocker;
    /// <summary>The ID of the player on the screen; empty after a failed search.</summary>
    private string shownPlayerId = "";

    public PlayerSupportManager(string accessKey)
    {
        this.accessKey = accessKey;
        (Width, Height) = (Length.Fill, Length.Fill);
        searchInput = new TextBox(placeholder: "Player ID")
            { Name = "id", Width = Length.Fill, MaxLength = 64, FontSize = 40, OnSubmit = _ => ButtonSearchId() };
        // Disabled until Show has accepted a player; ClearPlayer disables it again.
        addRewardButton = new BigButton("Add reward", ShowRewardPanel)
            { Name = "add", Tone = Tone.Green, IsEnabled = false };
        // Eleven characters are just enough for the longest int, -2147483648.
        amounts = [.. gifts.Select(gift => new TextBox(placeholder: gift.Name)
            { Name = gift.Name, Width = Length.Fill, MaxLength = 11 })];
        Children =
        [
            new Backdrop(),
            searchPanel = MakePanel("Player",
                searchInput,
                new BigButton("Search", ButtonSearchId) { Name = "search" },
                message,
                new Scroll { Width = Length.Fill, Height = 620, Children = [results] },
                addRewardButton),
            rewardPanel = MakePanel("Add reward",
            [
                .. gifts.Zip(amounts, (gift, amount) => new Node
                    { Width = Length.Fill, Layout = Layout.Row(20), Children = [new Icon(gift.Icon, 96), amount] }),
                new BigButton("Give", ButtonGiveReward) { Name = "give" },
                new QuietButton("Back", ShowSearchPanel) { Name = "back" },
            ]),
            blocker = new Box
            {
                Size = Length.Fill, BlocksTouches = true, Fill = new Color(0x90203A66),
                Children = [new Icon("hourglass-not-done", 200)],
            },
        ];
        blocker.Active = false;
        ShowSearchPanel();
    }

    private static Card MakePanel(string title, params Node[] rows) => new()
    {
        Width = 980, Padding = new(50, 44, 50, 50), Layout = Layout.Column(26),
        Children = [new Label(title) { FontSize = 70, Weight = 800 }, .. rows],
    };

    public void ShowSearchPanel()
    {
        searchPanel.Active = true;
        rewardPanel.Active = false;
    }

    public void ShowRewardPanel()
    {
        searchPanel.Active = false;
        rewardPanel.Active = true;
        // Amounts left from an earlier gift would otherwise be sent again with the next one.
        foreach (var amount in amounts) amount.Text = "";
    }

    public void ButtonSearchId()
    {
        // Clearing comes before the check, so that an empty search also removes the previous
        // player and can't leave a gift aimed at them.
        ClearPlayer();
        if (searchInput.Text.Trim() is { Length: > 0 } id) Start(LoadFullPlayer(id));
        else message.Text = Prompt;
    }

    public void ButtonGiveReward() => Start(SendRewards());

    // ---- requests to the server
    private Steps SendRequest(string request, Action<string> onReply, params (string, string?)[] body)
    {
        // Blocks touches until the reply is there, so that no second search or gift starts in the
        // meantime.
        blocker.Active = true;
        var call = new WebCall(request, body) { Path = "support/" + request };
        var reply = ExternalServices.Instance.Exchange(call, default);
        yield return Wait.Until(() => reply.IsCompleted);
        blocker.Active = false;
        // onReply runs only on success and before this routine ends. A caller that waits for the
        // routine can therefore read what onReply stored, and finds it unchanged after a failure.
        if (reply.IsCompletedSuccessfully)
        {
            Log.Info($"{request}:\nReceived: {reply.Result}");
            onReply(reply.Result);
            yield break;
        }
        // A failed task wraps its error in an AggregateException, so the useful message is one
        // level down. A cancelled task has no exception, hence the null checks.
        var error = reply.Exception?.InnerException;
        // StatusCode is set only if the server answered with an error status such as 404; a
        // refused connection has none and is shown as "Error".
        string kind = error is HttpRequestException { StatusCode: not null } ? "HTTP Error" : "Error";
        message.Text = $"{request}: {kind}: {error?.Message}";
        Log.Error(message.Text);
    }

    public Steps LoadFullPlayer(string id)
    {
        // Needed here too, because SendRewards comes this way without ButtonSearchId. It also
        // wipes the message.
        ClearPlayer();
        yield return Start(SendRequest("loadFullPlayer", reply => Show(id, reply), ("id", id)));
    }

    private void ClearPlayer()
    {
        results.Text = "";
        message.Text = "";
        shownPlayerId = "";
        addRewardButton.IsEnabled = false;
    }

    /// <summary>Shows a player. Gifts become possible only after the whole reply could be read.</summary>
    private void Show(string id, string reply)
    {
        try
        {
            // The reply is a flat map of texts. Entries such as "levels" and "stash" hold JSON
            // inside their text, which Read parses in a second step.
            var player = JsonConvert.DeserializeObject<Dictionary<string, string>>(reply)!;
            if (!player.TryGetValue("status", out string? status)) results.Text = "ERROR!\n\n" + reply;
            else if (status != "Success") results.Text = "Status: " + status;
            else
            {
                var unclaimedRewards = Read<List<Reward>>("rewards") ?? [];
                // DescribePlayer is lazy and does its parsing while Concat runs through it. An
                // unreadable entry thus throws before the next lines set the player and enable
                // gifts, so keep this order.
                results.Text = string.Concat(DescribePlayer(unclaimedRewards).Select(line => "\n" + line));
                shownPlayerId = id;
                // A player with unclaimed rewards can't be given more until those are gone.
                addRewardButton.IsEnabled = unclaimedRewards.Count == 0 && accessKey != "";
                if (accessKey == "") message.Text = "Without an access key nothing can be given.";
            }

            IEnumerable<string> DescribePlayer(List<Reward> unclaimedRewards)
            {
                if (Read<long?>("installDate") is { } installDate)
                    yield return "Install Date: " + FormatDate(installDate);
                // The list doesn't include the current level: three entries give level 4, and an
                // empty list gives level 1. Without the entry, the line is left out.
                if (Read<List<int>>("levels") is { } levels) yield return $"Current level: {levels.Count + 1}";
                var stash = Read<Dictionary<string, string>>("stash");
                if (stash != null) yield return "";
                foreach (var (name, value) in stash ?? [])
                    yield return name == "lastUpdate"
                        ? "Last currency change: " + FormatDate(long.Parse(value)) : $"{name}: {value}";
                if (unclaimedRewards.Count > 0) yield return "\nRewards unclaimed:";
                foreach (var reward in unclaimedRewards) yield return $"{reward.amount} {reward.type}";
            }

            T? Read<T>(string name)
            {
                string? text = player.GetValueOrDefault(name);
                // A missing entry and an empty one both give null for the types used here. That is
                // why the date is read as long?, since a plain long would turn into 0 and be shown
                // as a date.
                return string.IsNullOrEmpty(text) ? default : JsonConvert.DeserializeObject<T>(text);
            }
        }
        catch (Exception e) when (e is JsonException or FormatException or ArgumentException)
        {
            // ArgumentException is among the caught types because DateTime throws a subclass of it
            // for ticks out of range. The player ID is still empty at this point.
            message.Text = "The reply can't be read: " + e.Message;
            Log.Error("Exception: " + e.Message);
        }
    }

    /// <summary>
    /// Ticks are steps of 100 nanoseconds since the start of year 1; no time zone is applied.
    /// </summary>
    private static string FormatDate(long ticks) => $"{new DateTime(ticks)}";

    public Steps SendRewards()
    {
        List<Reward> rewards = [];
        foreach (var (gift, amountBox) in gifts.Zip(amounts))
        {
            if (amountBox.Text.Trim() == "") continue;
            // One bad amount stops the whole gift before anything is sent. Numbers too large for
            // an int, such as 3000000000, end up here as well.
            if (!int.TryParse(amountBox.Text, out int amount))
            {
                Notice.Show($"{gift.Name}: {amountBox.Text} is no number");
                yield break;
            }
            rewards.Add(new(gift.Kind, amount));
        }
        if (rewards.Count == 0 || shownPlayerId == "")
        {
            Notice.Show("Rewards count is 0!");
            Log.Error("Rewards count is 0!");
            yield break;
        }
        // The ID is copied because the reload below clears shownPlayerId, and both requests must
        // name the same player. The answer stays empty if the request fails.
        string answer = "", playerId = shownPlayerId;
        string rewardsJson = JsonConvert.SerializeObject(rewards.Select(reward =>
            new { reward.type, reward.amount, descriptionData = (string?)null }));
        yield return Start(SendRequest("giveCustomRewards", reply => answer = reply,
            ("token", accessKey), ("id", playerId), ("rewards", rewardsJson)));
        // Back to the panel that holds the message and the player's data, before either changes.
        ShowSearchPanel();
        string error = "";
        // Only the exact reply "1" counts as success; any other text is shown as an error.
        if (answer == "1") Log.Info("Online save successfull!");
        else
        {
            // Without an answer, the request has already shown what went wrong.
            error = answer == "" ? message.Text : "Online save error: " + answer;
            Log.Error("Online save error: " + answer);
        }
        // Loads the player even after a failure, so that the screen shows what the server really
        // holds.
        yield return Start(LoadFullPlayer(playerId));
        // The reload has cleared the message, so the error is put back last and replaces anything
        // the reload wrote there.
        if (error != "") message.Text = error;
    }
}
