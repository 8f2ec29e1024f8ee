namespace Kel.LocalServer;

/// <summary>
/// An old couple of the town celebrates its wedding again every evening, so that a player who is alone on the server is invited
/// to one, too.
/// </summary>
public sealed class TownWeddingFeature : Feature
{
    private const int Intimacy = 1314;

    [On(Order.Last)]
    private void OnStarted(Started _) => Book();

    [On(Order.Last)]
    private void OnDayBegan(DayBegan _) => Book();

    private void Book()
    {
        foreach (TableRow row in Tables["srv_TownWedding"])
        {
            // In an old save a player may bear that name.
            if (Roster.Named(row.Text("groom")) is not { IsBot: true } groom || Roster.Named(row.Text("bride")) is not { IsBot: true } bride)
                continue;

            groom.Friends.TryAdd(bride.Id, Intimacy);
            bride.Friends.TryAdd(groom.Id, Intimacy);
            Server.Get<BookingFeature>().Repeat(Server.Get<MarriageFeature>().Join(groom, bride), row.Text("period"));
        }
    }
}
