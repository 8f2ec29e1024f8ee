/*
 * Decides the daily draw on the server. A request must pass the level check and then the daily
 * count before a weighted stick is rolled and stored and its gift given. Accepted or refused, it
 * ends in Show, which sends the client its current state, as happens on entering and at the start
 * of a day.
 */
using com.proto;

namespace Kel.LocalServer;

public enum FortuneText
{
    LevelTooLow = 1300001,
    /// <summary>
    /// Counts on from LevelTooLow to 1300002, the number the client uses for the same text.
    /// </summary>
    DrawnToday,
}

public sealed partial class Character
{
    public DailyCount FortunesDrawn { get; init; } = new();

    /// <summary>The stick that it drew last.</summary>
    public int Fortune { get; set; }
}

/// <summary>Once a day a character draws a bamboo stick, which tells its fortune and brings a small gift.</summary>
public sealed class FortuneFeature : Feature
{
    public const int Flag = 400;

    private const int Function = 3000;
    private const int BestStick = 1;
    private const int BestStickLink = 100;
    private const int PerDay = 1;

    [Handles(SessionState.Playing)]
    private void OnDraw(Player player, ReqDrawFortuneMessage request)
    {
        int level = Server.OpeningLevel(Function);
        if (player.Level < level) player.Tell(FortuneText.LevelTooLow, level);
        else if (!player.Character.FortunesDrawn.TryUse(Calendar, PerDay)) player.Tell(FortuneText.DrawnToday);
        else
        {
            TableRow stick = Dice.Weighted(Tables["FortuneTemplate"]);
            player.Character.Fortune = stick.Int("id");
            Bag.Give(player, Amount.ParseBound(stick.Text("gift")), Reason.Gift);
            if (player.Character.Fortune == BestStick) TellAll(player);
        }

        Show(player);
    }

    private void TellAll(Player player) =>
        ChatFeature.Deliver(ChatFeature.Link(Protos_ChatType.SYSTEM, BestStickLink, target: null, [player.Name]), Server.Players);

    private void Show(Character character)
    {
        // Fortune still holds the last stick on a new day, so the count decides: 0 >= 1 is false,
        // which lights the red point and sends 0.
        bool hasDrawn = character.FortunesDrawn.Today(Calendar) >= PerDay;
        character.SetRedPoint(Flag, !hasDrawn);
        character.Send(new ResFortuneMessage { fortune = hasDrawn ? character.Fortune : 0 });
    }

    [On]
    private void OnEntered(Entered entered) => Show(entered.Player);

    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Player player in Server.Players) Show(player);
    }
}
