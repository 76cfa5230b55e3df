namespace Zimoweave;

/// <summary>Blocks the screen with a loading sign while a request is running.</summary>
public static class BlockingRequest
{
    public static Steps Run(Func<WebServiceController, Steps> request)
    {
        var web = WebServiceController.Instance;
        bool hasEnded = false;
        // Most answers come at once. The screen would only flicker.
        ZimoSceneManager.Instance.PopBlockLoader(true, darkAfter: .2f);
        web.Request(request(web), () =>
        {
            hasEnded = true;
            ZimoSceneManager.Instance.PopBlockLoader(false);  // also when the caller has been removed meanwhile
        });
        while (!hasEnded) yield return null;
    }

    /// <summary>
    /// Tries to reach the server again, at the player's wish. The loading sign stays for at least half a second, so
    /// that the attempt can be seen.
    /// </summary>
    /// <param name="patience">How long to wait for the answer, in seconds.</param>
    /// <param name="next">A request that follows under the same loading sign.</param>
    public static Steps TryAgain(float patience = 1.5f, Func<WebServiceController, Steps>? next = null) =>
        Run(web => Reconnect(web, patience, next));

    private static Steps Reconnect(WebServiceController web, float patience, Func<WebServiceController, Steps>? next)
    {
        double deadline = App.Current.RealTime + patience;
        bool hasAnswered = false;
        web.Request(web.CheckDatabaseAvailability(), () => hasAnswered = true);
        yield return Engine.Wait.RealSeconds(.5f);
        yield return Engine.Wait.Until(() => hasAnswered || App.Current.RealTime > deadline);
        if (next != null) yield return web.Start(next(web));
    }
}
