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
    private static readonly (Consumable Kind, string Icon, string Name)[] gifts =
    [
        (Consumable.Coin, "coin", "Coins"), (Consumable.Energy, "high-voltage", "Energy"),
        (Consumable.BoosterShovel, "shovel", "Shovels"), (Consumable.BoosterRocket, "rocket", "Rockets"),
        (Consumable.BoosterPaint, "paint-roller", "Paint rollers"),
    ];

    private readonly string key;
    private readonly TextBox searchInput;
    private readonly TextBox[] amounts;
    private readonly Label results = new()
    {
        FontSize = 34, MaxLines = 0, Width = Length.Fill, IsPlainText = true,
        Align = Topten.RichTextKit.TextAlignment.Left,
    };
    private readonly Label said = new()
    {
        FontSize = 36, MaxLines = 0, Width = Length.Fill, IsPlainText = true, Color = Palette.Coral,
    };
    private readonly BigButton addReward;
    private readonly Node search, reward, blocker;
    /// <summary>The ID of the player on the screen; empty after a failed search.</summary>
    private string shown = "";

    public PlayerSupportManager(string key)
    {
        this.key = key;
        (Width, Height) = (Length.Fill, Length.Fill);
        searchInput = new TextBox(placeholder: "Player ID")
            { Name = "id", Width = Length.Fill, MaxLength = 64, FontSize = 40, OnSubmit = _ => ButtonSearchId() };
        addReward = new BigButton("Add reward", ShowRewardPanel)
            { Name = "add", Tone = Tone.Green, IsEnabled = false };
        amounts = [.. gifts.Select(gift => new TextBox(placeholder: gift.Name)
            { Name = gift.Name, Width = Length.Fill, MaxLength = 11 })];
        Children =
        [
            new Backdrop(),
            search = Panel("Player", searchInput, new BigButton("Search", ButtonSearchId) { Name = "search" }, said,
                new Scroll { Width = Length.Fill, Height = 620, Children = [results] }, addReward),
            reward = Panel("Add reward",
            [
                .. gifts.Zip(amounts, (gift, amount) => new Node
                    { Width = Length.Fill, Layout = Layout.Row(20), Children = [new Icon(gift.Icon, 96), amount] }),
                new BigButton("Give", ButtonGiveReward) { Name = "give" },
                new QuietButton("Back", ShowSearchPanel) { Name = "back" },
            ]),
            blocker = new Box
            {
                Width = Length.Fill, Height = Length.Fill, BlocksTouches = true, Fill = new Color(0x90203A66),
                Children = [new Icon("hourglass-not-done", 200)],
            },
        ];
        blocker.Active = false;
        ShowSearchPanel();
    }

    private static Card Panel(string title, params Node[] rows) => new()
    {
        Width = 980, Padding = new(50, 44, 50, 50), Layout = Layout.Column(26),
        Children = [new Label(title) { FontSize = 70, Weight = 800 }, .. rows],
    };

    public void ShowSearchPanel() => (search.Active, reward.Active) = (true, false);

    public void ShowRewardPanel()
    {
        search.Active = false;
        reward.Active = true;
        foreach (var amount in amounts) amount.Text = "";
    }

    public void ButtonSearchId()
    {
        ShowNobody();
        if (searchInput.Text.Trim() is { Length: > 0 } id) Start(LoadFullPlayer(id));
        else said.Text = Prompt;
    }

    public void ButtonGiveReward() => Start(SendRewards());

    // ---- requests to the server
    private Steps Ask(string what, Action<string> hear, params (string, string?)[] body)
    {
        blocker.Active = true;
        var reply = ExternalServices.Instance.Exchange(new WebCall(what, body) { Path = "support/" + what }, default);
        yield return Wait.Until(() => reply.IsCompleted);
        blocker.Active = false;
        if (reply.IsCompletedSuccessfully)
        {
            Log.Info($"{what}:\nReceived: {reply.Result}");
            hear(reply.Result);
            yield break;
        }
        var trouble = reply.Exception?.InnerException;
        string kind = trouble is HttpRequestException { StatusCode: not null } ? "HTTP Error" : "Error";
        Log.Error(said.Text = $"{what}: {kind}: {trouble?.Message}");
    }

    public Steps LoadFullPlayer(string id)
    {
        ShowNobody();
        yield return Start(Ask("loadFullPlayer", reply => Show(id, reply), ("id", id)));
    }

    private void ShowNobody()
    {
        results.Text = "";
        said.Text = "";
        shown = "";
        addReward.IsEnabled = false;
    }

    /// <summary>Shows a player. Gifts become possible only after the whole reply could be read.</summary>
    private void Show(string id, string reply)
    {
        try
        {
            var player = JsonConvert.DeserializeObject<Dictionary<string, string>>(reply)!;
            if (!player.TryGetValue("status", out string? status)) results.Text = "ERROR!\n\n" + reply;
            else if (status != "Success") results.Text = "Status: " + status;
            else
            {
                var waiting = Read<List<Reward>>("rewards") ?? [];
                results.Text = string.Concat(Lines(waiting).Select(line => "\n" + line));
                (shown, addReward.IsEnabled) = (id, waiting.Count == 0 && key != "");
                if (key == "") said.Text = "Without an access key nothing can be given.";
            }

            IEnumerable<string> Lines(List<Reward> waiting)
            {
                if (Read<long?>("installDate") is { } installed) yield return "Install Date: " + Date(installed);
                if (Read<List<int>>("levels") is { } levels) yield return $"Current level: {levels.Count + 1}";
                var stash = Read<Dictionary<string, string>>("stash");
                if (stash != null) yield return "";
                foreach (var (name, value) in stash ?? [])
                    yield return name == "lastUpdate"
                        ? "Last currency change: " + Date(long.Parse(value)) : $"{name}: {value}";
                if (waiting.Count > 0) yield return "\nRewards unclaimed:";
                foreach (var gift in waiting) yield return $"{gift.amount} {gift.type}";
            }

            T? Read<T>(string name)
            {
                string? text = player.GetValueOrDefault(name);
                return string.IsNullOrEmpty(text) ? default : JsonConvert.DeserializeObject<T>(text);
            }
        }
        catch (Exception e) when (e is JsonException or FormatException or ArgumentException)
        {
            said.Text = "The reply can't be read: " + e.Message;
            Log.Error("Exception: " + e.Message);
        }
    }

    private static string Date(long ticks) => $"{new DateTime(ticks)}";

    public Steps SendRewards()
    {
        List<Reward> given = [];
        foreach (var (gift, box) in gifts.Zip(amounts))
        {
            if (box.Text.Trim() == "") continue;
            if (!int.TryParse(box.Text, out int amount))
            {
                Notice.Say($"{gift.Name}: {box.Text} is no number");
                yield break;
            }
            given.Add(new(gift.Kind, amount));
        }
        if (given.Count == 0 || shown == "")
        {
            Notice.Say("Rewards count is 0!");
            Log.Error("Rewards count is 0!");
            yield break;
        }
        string answer = "", player = shown;
        yield return Start(Ask("giveCustomRewards", reply => answer = reply, ("token", key), ("id", player),
            ("rewards", JsonConvert.SerializeObject(given.Select(r =>
            new { r.type, r.amount, descriptionData = (string?)null })))));
        ShowSearchPanel();
        string trouble = answer == "1" ? "" : answer == "" ? said.Text : "Online save error: " + answer;
        if (answer == "1") Log.Info("Online save successfull!");
        else Log.Error("Online save error: " + answer);
        yield return Start(LoadFullPlayer(player));
        said.Text = trouble != "" ? trouble : said.Text;
    }
}
