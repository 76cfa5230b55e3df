/*
 * Builds a column of test buttons that play hatching, care and growth out of turn or take all the
 * pet's hearts, using the popup's own animation steps.
 */
namespace Zimoweave;

// Buttons for testers, so that they needn't wait for a day to pass.
public sealed partial class RavudadePopup
{
    /// <summary>
    /// Care buttons skip the task check in CareFor; age buttons swap only the picture and leave
    /// Data.Age alone.
    /// </summary>
    private Node SetUpDebugButtons() => new()
    {
        Anchor = Place.Left, Offset = new(20, 0), Layout = Layout.Column(10), Children =
        [
            MakeTestButton("Hatch", () => StartAnimation(room.Hatch())),
            .. Enum.GetValues<Care>().Select(care =>
                MakeTestButton($"{care}", () => StartAnimation(HandlePetBehaviour(care)))),
            .. Enum.GetValues<PetAge>().Select(age =>
                MakeTestButton($"{age}", () => room.ReplacePet(new Pet(Event.PetType, age, PetRoom.PetSize)))),
            MakeTestButton("Lose life", () =>
            {
                Data.petLives = 0;
                Pet.Die();
                Close();
            }),
        ],
    };

    /// <summary>
    /// IsBusy is read at the tap, so the button works again once an animation has ended.
    /// </summary>
    private ZimoButton MakeTestButton(string label, Action tap) => new()
    {
        Name = label, Height = 64, Padding = (18, 0), Radius = 18, Fill = Palette.Glass,
        Children = [new Label(label) { FontSize = 28, IsPlainText = true }],
        OnTap = () => { if (!IsBusy) tap(); },
    };
}
