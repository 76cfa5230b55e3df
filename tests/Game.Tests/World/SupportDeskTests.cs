/*
 * Plays the support staff by sending calls to the test's server, and the help service by a small
 * substitute that reports three unread messages. A gift waits on the server until the game starts
 * again and is then added to the player's coins.
 */
using Newtonsoft.Json;

/// <summary>The server's answers to the support desk, and the way of a gift to the player.</summary>
public sealed class SupportDeskTests : WorldTestBase
{
    private string CallSupport(string call, params (string, string)[] body) => World.HandleRequest("support/" + call,
        JsonConvert.SerializeObject(body.ToDictionary(b => b.Item1, b => b.Item2)))!;

    private string GiveCoins(string key, int coins) =>
        CallSupport("giveCustomRewards", ("token", key), ("id", Player.UniqueID!),
        ("rewards", $$"""[{ "type": 10, "amount": {{coins}}, "descriptionData": null }]"""));

    private sealed class Desk : ISupportDesk
    {
        public ZimoSupportEventsListener? Listener;

        public void SetListener(ZimoSupportEventsListener listener) => Listener = listener;
        public void Login(IReadOnlyDictionary<string, string> user) { }
        public void RequestUnreadCount()
        {
            var answer = new Dictionary<string, object> { ["count"] = 3 };
            // Hands the count over through the thread pool and waits for it, so the report is
            // complete before this method returns and one frame is enough to show the badge.
            Task.Run(() => Listener!.HandleSupportEvent("receivedUnreadMessageCount", answer)).Wait();
        }
        public void ShowConversation(IReadOnlyDictionary<string, object> config) { }
        public void ShowFAQs(IReadOnlyDictionary<string, object> config) { }
    }

    [Fact]
    public void An_unread_support_answer_shows_a_badge_until_it_is_read()
    {
        ExternalServices.Instance.SupportDesk = new Desk();
        SupportDeskManager.Instance.Init();
        var badge = App.Root.Add(new SupportNotifBadge());
        Host.Step();
        Assert.True(badge.Active);
        // No frame runs between this call and the assertion, so opening the desk must hide the
        // badge at once.
        SupportDeskManager.Instance.OpenSupportDesk();
        Assert.False(badge.Active);
    }

    [Fact]
    public void Support_gifts_need_the_key_and_each_one_is_given_once()
    {
        StartOnMap(12);
        Assert.Contains("\"Success\"", CallSupport("loadFullPlayer", ("id", Player.UniqueID!)));
        Assert.Contains("Unknown", CallSupport("loadFullPlayer", ("id", "somebody")));
        Assert.NotEqual("1", GiveCoins("", 50));  // nobody has set a key
        World.SupportKey = "secret";
        Assert.NotEqual("1", GiveCoins("guess", 50));
        int coins = Coins;
        for (int gift = 1; gift <= 2; gift++)
        {
            Assert.Equal("1", GiveCoins("secret", 50));
            // refused, because the first gift still waits
            Assert.NotEqual("1", GiveCoins("secret", 50));
            Assert.Contains("rewards", CallSupport("loadFullPlayer", ("id", Player.UniqueID!)));
            Restart();
            CloseMapPopups();
            // Restart has opened a new server through StartOnMap, so the key is set again before
            // the next gift.
            World.SupportKey = "secret";
            // The coins must be 50 above the start after the first round and 100 after the second.
            // A refused repeat that was paid all the same would already give 100 in the first.
            Assert.Equal(coins + 50 * gift, Coins);
        }
        // the last change of the player's coins
        Assert.Contains("lastUpdate", CallSupport("loadFullPlayer", ("id", Player.UniqueID!)));
    }
}
