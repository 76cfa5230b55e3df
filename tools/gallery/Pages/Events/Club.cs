namespace Zimoweave.Gallery;

/// <summary>The box office and its tickets, without a club.</summary>
public sealed class Club : Page
{
    private static readonly string[] names = ["Hello!", "Cinema", "Toolbox", "Paint box"];

    public Club()
    {
        Play("club box office", host => { Open(host); host.Run(1.2f); });
        foreach (float seconds in new[] { .25f, .8f })
            Play($"club stub is torn {seconds:0.0}", host =>
            {
                var tickets = Open(host);
                host.Run(1);
                foreach (var ticket in tickets) ticket.Start(ticket.Tear());
                host.Run(seconds);
            });
    }

    private static List<ClubTicket> Open(HeadlessHost host)
    {
        host.App.Root.Add(new ClubFoyer());
        host.App.Root.Add(new BoxOffice { Anchor = Place.Top, Offset = new(0, 70) });
        List<ClubTicket> tickets = [];
        foreach (var design in Enum.GetValues<TicketDesign>())
        {
            int i = (int)design;
            var ticket = host.App.Root.Add(new ClubTicket(design, stubs: 3 + i * 2, torn: i)
            {
                Anchor = Place.Top, Offset = new(0, 860 + i * 372),
            });
            ticket.Words.Add(new Label(names[i]) { FontSize = 64, Anchor = Place.TopLeft, Offset = new(10, 10) });
            tickets.Add(ticket);
        }
        return tickets;
    }
}
