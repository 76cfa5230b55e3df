namespace Zimoweave;

/// <summary>Blocks the screen with a loading sign while a request is running.</summary>
public static class BlockingRequest
{
    public static Steps Run(Func<WebServiceController, Steps> request)
    {
        var web = WebServiceController.Instance;
        bool over = false;
        ZimoSceneManager.Instance.PopBlockLoader(true);
        web.Request(request(web), () =>
        {
            over = true;
            ZimoSceneManager.Instance.PopBlockLoader(false);  // also when the caller has been removed meanwhile
        });
        while (!over) yield return null;
    }

    /// <summary>
    /// Tries to reach the server again, at the player's wish. The loading sign stays for at least half a second, so
    /// that the attempt can be seen.
    /// </summary>
    /// <param name="patience">How long to wait for the answer, in seconds.</param>
    public static Steps TryAgain(float patience = 1.5f) => Run(web => Reconnect(web, patience));

    private static Steps Reconnect(WebServiceController web, float patience)
    {
        double late = App.Current.RealTime + patience;
        bool answered = false;
        web.Request(web.CheckDatabaseAvailability(), () => answered = true);
        yield return Engine.Wait.RealSeconds(.5f);
        yield return Engine.Wait.Until(() => answered || App.Current.RealTime > late);
    }
}
