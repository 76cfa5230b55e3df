using System.Net;
using System.Net.Sockets;
using System.Text;
using Newtonsoft.Json.Linq;

public sealed class AnalyticsFileTests : AnalyticsTestBase
{
    /// <summary>The number of events that are kept for the collector. Older ones are dropped.</summary>
    private const int MaxWaitingEvents = 5000;

    private static string MakeEvent(int number) => $$"""{"event":"{{number}}","text":"{{new string('x', 990)}}"}""";

    [Fact]
    public void The_analytics_file_stays_below_two_megabytes_and_keeps_the_latest_events()
    {
        var file = AnalyticsFile.Open();
        for (int i = 0; i < 5000; i++)
        {
            file.Send(AnalyticsService.tracker, "", MakeEvent(i));
            if (i % 500 == 499) _ = file.RecentEvents;  // reading this writes everything that waits to the file
        }
        string[] lines = file.RecentEvents.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        Assert.InRange(new FileInfo(file.FilePath).Length, 1 << 20, 2 << 20);
        Assert.Equal(Enumerable.Range(5000 - lines.Length, lines.Length),
            lines.Select(line => (int)JObject.Parse(line)["event"]!));
        file.Forget(AnalyticsService.tracker);
        Assert.False(File.Exists(file.FilePath));
    }

    [Fact]
    public void Events_that_the_collector_refused_are_sent_again_after_a_restart()
    {
        using var collector = new Collector();
        // without encryption others could read the events on their way
        Assert.False(AnalyticsFile.Open().SendTo("http://elsewhere.example/"));
        Assert.True(AnalyticsFile.Open().SendTo(collector.Address));
        for (int i = 0; i < MaxWaitingEvents + 100; i++)
            App.Get<AnalyticsFile>().Send(AnalyticsService.collector, "", MakeEvent(i));
        Assert.True(collector.WaitUntil(it => it.Calls > 0));
        QuitAndRestart();
        collector.IsBroken = false;
        AnalyticsFile.Open().SendTo(collector.Address);
        App.Get<AnalyticsFile>().Send(AnalyticsService.collector, "", """{"event":"last","text":"ä"}""");
        Assert.True(collector.WaitUntil(it => it.Events is [.., "last"]));
        // With "last", 101 events were too many, so 0 to 100 were dropped. A late call of the first game may have
        // brought some of them nevertheless. Therefore this counts from the end.
        Assert.Equal("101", collector.Events[^MaxWaitingEvents]);
        Assert.All(collector.Batches, batch => Assert.True(batch is { Events: <= 100, Bytes: <= 52_000 }));
        Assert.True(collector.WaitUntil(_ => !File.Exists(Path.Combine(App.DataFolder, "collector.jsonl"))));
    }

    /// <summary>
    /// A local server that stands in for the analytics collector. While it is broken, it refuses every call. When it
    /// works, it keeps the events.
    /// </summary>
    private sealed class Collector : IDisposable
    {
        private readonly HttpListener listener = new();
        public readonly List<(int Events, int Bytes)> Batches = [];
        public readonly List<string> Events = [];
        public bool IsBroken = true;
        public int Calls;
        public string Address { get; }

        public Collector()
        {
            using var portFinder = new TcpListener(IPAddress.Loopback, 0);
            portFinder.Start();
            Address = $"http://127.0.0.1:{((IPEndPoint)portFinder.LocalEndpoint).Port}/";
            portFinder.Stop();
            listener.Prefixes.Add(Address);
            listener.Start();
            Task.Run(AnswerCalls);
        }

        private async Task AnswerCalls()
        {
            while (listener.IsListening)
            {
                try { await Answer(await listener.GetContextAsync()); }
                // the game has stopped waiting for the answer
                catch (Exception e) when (e is IOException or HttpListenerException) { }
            }
        }

        private async Task Answer(HttpListenerContext call)
        {
            string text = await new StreamReader(call.Request.InputStream).ReadToEndAsync();
            bool isRefused;
            lock (Events)
            {
                Calls++;
                isRefused = IsBroken;
                if (!isRefused)
                {
                    var all = JArray.Parse(text);
                    Batches.Add((all.Count, Encoding.UTF8.GetByteCount(text)));
                    Events.AddRange(all.Select(one => (string)one["event"]!).Except(Events).ToArray());
                }
            }
            call.Response.StatusCode = isRefused ? 503 : 200;
            call.Response.Close();
        }

        /// <summary>
        /// Waits until the condition holds. The time limit is long because a busy machine is slow, and a call that took
        /// too long is repeated.
        /// </summary>
        public bool WaitUntil(Func<Collector, bool> test) => SpinWait.SpinUntil(() =>
        {
            _ = App.Get<AnalyticsFile>().RecentEvents;  // makes the file send everything that waits
            Thread.Sleep(5);
            lock (Events) return test(this);
        }, 300_000);

        public void Dispose() => listener.Close();
    }
}
