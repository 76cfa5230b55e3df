/*
 * Pairs three written rules with an animation that plays a ticket's whole life, using the real
 * ticket and its TearStub.
 */
namespace Zimoweave;

/// <summary>Explains the club. An animation shows how a stub of the ticket is torn off day after day.</summary>
public sealed class ZimoClubInfoPopup() : EventInfoPopup(EventName.ZimoClubEarlyBirdBundle, width: 960)
{
    protected override Node[] MakeExplanation() =>
    [
        new PictureWindow(380, new ClubFoyer(), new Days()) { ContentAnchor = Place.Center },
        MakeRule("admission-tickets", "zimo_club_info_ticket"), MakeRule("shovel", "zimo_club_info_free"),
        MakeRule("stopwatch", "zimo_club_info_refill"),
    ];

    private sealed class Days : Replay
    {
        /// <summary>
        /// One stub is torn in each round of the loop, so the row is empty at the end.
        /// </summary>
        private const int StubCount = 7;

        protected override Steps Show()
        {
            var ticket = Add(new PaperTicket(TicketDesign.Intro, StubCount) { Scale = .8f });
            var gifts = ticket.TextArea.Add(new Node { Layout = Layout.Row(24) });
            foreach (string gift in new[] { "shovel", "rocket", "clapper-board" }) gifts.Add(new Icon(gift, 150));
            for (int day = 0; day < StubCount; day++)
            {
                yield return Wait.Seconds(1.1f);
                // Waits for the tearing only, so the gifts pulse while the stub is still falling.
                yield return ticket.Start(ticket.TearStub());
                gifts.Pulse(.4f, growth: .12f, swings: 2);
            }
            // Leaves the last stub time to fall before the show ends.
            yield return Wait.Seconds(1);
        }
    }
}
