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

    /// <summary>Another try without a network: one sees that it is made. A silent server isn't waited for.</summary>
    /// <param name="patience">So many seconds are left for the answer, if what follows needs it.</param>
    public static Steps TryAgain(float patience = 1.5f) => Wait(web => Look(web, patience));

    private static Steps Look(WebServiceController web, float patience)
    {
        double late = App.Current.RealTime + patience;
        bool answered = false;
        web.Request(web.CheckDatabaseAvailability(), () => answered = true);
        yield return Engine.Wait.RealSeconds(.5f);
        yield return Engine.Wait.Until(() => answered || App.Current.RealTime > late);
    }
}
