namespace Zimoweave;

/// <summary>Waits for the server behind a veil.</summary>
public static class ServerTalk
{
    public static Steps Wait(Func<WebServiceController, Steps> request)
    {
        var web = WebServiceController.Instance;
        bool over = false;
        ZimoSceneManager.Instance.PopBlockLoader(true);
        web.Request(request(web), () =>
        {
            over = true;
            ZimoSceneManager.Instance.PopBlockLoader(false);            // also when whoever asked has gone
        });
        while (!over) yield return null;
    }

    /// <summary>Another try without a network, for as long as it takes to see that it is made.</summary>
    public static Steps TryAgain() => Wait(Look);

    private static Steps Look(WebServiceController web)
    {
        yield return web.Start(web.CheckDatabaseAvailability());
        yield return Engine.Wait.Seconds(.4f);
    }
}
