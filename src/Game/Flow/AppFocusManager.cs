using System.Globalization;

namespace Zimoweave;

/// <summary>
/// Raises events when the game's window loses or gets the focus, and remembers when it last lost the focus.
/// </summary>
public sealed class AppFocusManager : PersistentSingleton<AppFocusManager>
{
    private const string LastFocusLostKey = "ZimoLastTimeUtcOnFocusLost";

    public readonly Signal<bool> onAppFocusChanged = new();
    public readonly Signal onAppFocusBack = new(), onAppFocusLost = new(), onAppQuit = new();

    protected override void OnInstanceSet()
    {
        Listen(App.Current.FocusChanged, OnFocus);
        Listen(App.Current.Quitting, () =>
        {
            onAppQuit.Raise();
            SetLastTimeUtcOnFocusLost();
        });
    }

    private void OnFocus(bool hasFocus)
    {
        onAppFocusChanged.Raise(hasFocus);
        if (hasFocus)
        {
            onAppFocusBack.Raise();
            return;
        }
        onAppFocusLost.Raise();
        SetLastTimeUtcOnFocusLost();
    }

    /// <summary>
    /// Returns when the game was last left, or the earliest possible date if it never was. If the saved value is
    /// damaged, returns the current time.
    /// </summary>
    public static DateTime GetLastTimeUtcOnFocusLost()
    {
        string saved = Preferences.Current.GetString(LastFocusLostKey, "0");
        bool isValid = long.TryParse(saved, out long ticks) && ticks >= 0 && ticks <= DateTime.MaxValue.Ticks;
        return isValid ? new DateTime(ticks, DateTimeKind.Utc) : Util.DateUtcNow;
    }

    public static void SetLastTimeUtcOnFocusLost()
    {
        Preferences.Current.Set(LastFocusLostKey, Util.DateUtcNow.Ticks.ToString(CultureInfo.InvariantCulture));
        Preferences.Current.CommitSoon();
    }
}
