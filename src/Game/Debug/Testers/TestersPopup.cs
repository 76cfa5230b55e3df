/*
 * Turns the rows of the LIVEOPS page into buttons and text boxes; a tap or a submitted text runs
 * the row's action and then closes the popup.
 */
namespace Zimoweave;

/// <summary>A page of rows for who tries the game out. Players never see it.</summary>
[NotBuiltYet("the other pages, and the way here while one plays")]
public sealed class TestersPopup : PopupBase
{
    private readonly TestersPage page = new TestersPages().LiveOps;

    protected override Node Build() => new PopupCard(page.Title)
    {
        Children = [.. page.Rows.Select(Row)],
    };

    private Node Row(TestersRow row)
    {
        // The action still gets an argument, an empty string, which rows made with
        // TestersPage.Button ignore.
        if (!row.Asks) return new BigButton(row.Label, () => Act("")) { Name = row.Label };
        return new TextBox(placeholder: row.Label) { Name = row.Label, Width = Length.Fill, OnSubmit = Act };

        void Act(string typed)
        {
            Log.Guard(() => row.Do(typed), row.Label);
            Close();
        }
    }
}
