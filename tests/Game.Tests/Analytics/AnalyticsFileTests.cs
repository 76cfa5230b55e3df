using System.Net;
using System.Net.Sockets;
using System.Text;
using Newtonsoft.Json.Linq;
using Zimoweave.LocalServices;

public sealed class AnalyticsFileTests : AnalyticsTest
{
    private static string LineOf(int number) => $$"""{"event":"{{number}}","text":"{{new string('x', 990)}}"}""";

    [Fact]
    public void The_analytics_file_stays_below_two_megabytes_and_keeps_the_latest_events()
    {
        var file = AnalyticsFile.Open();
        for (int i = 0; i < 5000; i++)
        {
            file.Send(AnalyticsService.tracker, "", LineOf(i));
            if (i % 500 == 499) _ = file.RecentEvents;  // reading `Told` writes everything that waits to the file
        }
        string[] lines = file.RecentEvents.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        Assert.InRange(new FileInfo(file.FilePath).Length, 1 << 20, 2 << 20);
        Assert.Equal(Enumerable.Range(5000 - lines.Length, lines.Length),
            lines.Select(one => (int)JObject.Parse(one)["event"]!));
        file.Forget(AnalyticsService.tracker);
        Assert.False(File.Exists(file.FilePath));
    }

    /// <summary>
    /// A local server that stands in for the analytics collector. While it is broken it refuses every call; otherwise
    /// it keeps the events.
    /// </summary>
    private sealed class Collector : IDisposable
    {
        private readonly HttpListener door = new();
        public readonly List<(int Events, int Bytes)> Batches = [];
        public readonly List<string> Events = [];
        public bool IsBroken = true;
        public int Calls;
        public string Address { get; }

        public Collector()
        {
            using var free = new TcpListener(IPAddress.Loopback, 0);
            free.Start();
            Address = $"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}/";
            free.Stop();
            door.Prefixes.Add(Address);
            door.Start();
            Task.Run(Answer);
        }

        private async Task Answer()
        {
            while (door.IsListening)
            {
                try { await Answer(await door.GetContextAsync()); }
                // the game has stopped waiting for the answer
                catch (Exception e) when (e is IOException or HttpListenerException) { }
            }
        }

        private async Task Answer(HttpListenerContext call)
        {
            string text = await new StreamReader(call.Request.InputStream).ReadToEndAsync();
            bool refuses;
            lock (Events)
            {
                Calls++;
                if (!(refuses = IsBroken))
                {
                    var all = JArray.Parse(text);
                    Batches.Add((all.Count, Encoding.UTF8.GetByteCount(text)));
                    Events.AddRange(all.Select(one => (string)one["event"]!).Except(Events).ToArray());
                }
            }
            call.Response.StatusCode = refuses ? 503 : 200;
            call.Response.Close();
        }

        /// <summary>
        /// Waits until the condition holds. The time limit is long because a busy machine is slow, and a call that took
        /// too long is repeated.
        /// </summary>
        public bool Has(Func<Collector, bool> test) => SpinWait.SpinUntil(() =>
        {
            _ = App.Get<AnalyticsFile>().RecentEvents;  // makes the file send everything that waits
            Thread.Sleep(5);
            lock (Events) return test(this);
        }, 300_000);
        public void Dispose() => door.Close();
    }

    [Fact]
    public void Events_that_the_collector_refused_are_sent_again_after_a_restart()
    {
        using var collector = new Collector();
        // without encryption others could read the events on their way
        Assert.False(AnalyticsFile.Open().SendTo("http://elsewhere.example/"));
        Assert.True(AnalyticsFile.Open().SendTo(collector.Address));
        for (int i = 0; i < 5100; i++) App.Get<AnalyticsFile>().Send(AnalyticsService.collector, "", LineOf(i));
        Assert.True(collector.Has(it => it.Calls > 0));
        QuitAndRestart();
        collector.IsBroken = false;
        AnalyticsFile.Open().SendTo(collector.Address);
        App.Get<AnalyticsFile>().Send(AnalyticsService.collector, "", """{"event":"last","text":"ä"}""");
        Assert.True(collector.Has(it => it.Events is [.., "last"]));
        // a late call of the first game may have brought events before these
        Assert.Equal("101", collector.Events[^5000]);
        Assert.All(collector.Batches, batch => Assert.True(batch is { Events: <= 100, Bytes: <= 52_000 }));
        Assert.True(collector.Has(_ => !File.Exists(Path.Combine(App.DataFolder, "collector.jsonl"))));
    }
}
