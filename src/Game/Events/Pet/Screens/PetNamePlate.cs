namespace Zimoweave;

/// <summary>The plate with the pet's hearts and its name. The player can touch the name to change it.</summary>
public sealed class PetNamePlate : Box
{
    private const int MaxNameLength = 16;
    private readonly Icon[] hearts = [.. Enumerable.Range(0, RavudadePlayerData.MaxLives)
        .Select(_ => new Icon("red-heart", 58))];

    private bool wasWriting;

    public TextBox NameField { get; }

    /// <param name="onNamed">Called with the name when the player stops writing, for whatever reason.</param>
    public PetNamePlate(Action<string> onNamed)
    {
        Width = 680;
        Padding = new(22, 0, 8, 0);
        Layout = Layout.Row(6);
        this.MakePill(116);
        NameField = new TextBox(placeholder: Text.LiveOps("ravudade_name_me"))
        {
            Name = "name", Width = Length.Fill, Height = 100, Fill = null, Padding = (20, 0),
            MaxLength = MaxNameLength, OnDone = onNamed,
        };
        Children =
            [.. hearts, NameField, new RoundButton("pencil", NameField.Focus, 96) { Name = "rename", Shadow = 0 }];
    }

    /// <summary>Clears the default name when the player begins to write.</summary>
    protected override void Update(float delta)
    {
        if (NameField.IsFocused && !wasWriting && NameField.Text == RavudadePlayerData.NoName) NameField.Text = "";
        wasWriting = NameField.IsFocused;
    }

    public int Lives
    {
        set
        {
            foreach (var (i, heart) in hearts.Index())
            {
                string iconName = i < value ? "red-heart" : "grey-heart";
                if (heart.IconName == iconName) continue;
                heart.IconName = iconName;
                if (IsVisible) heart.Pulse(.4f, growth: .3f, swings: 2);
            }
        }
    }
}
