/*
 * Counts free teleports per day against q_shoes of the character's VIP row, and sends what is left
 * after each use, on entering, when the VIP level or trial changes, and when a day begins.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    public DailyCount FreeShoes { get; set; } = new();
}

/// <summary>The teleports that cost a VIP no shoe. The question before a teleport says how many are left.</summary>
public sealed class FreeShoeFeature : Feature
{
    private const int NotCounted = -1;

    public bool TryUse(Character character)
    {
        int daily = DailyOf(character);
        // A quota of -1 skips the counter, so such uses leave no trace in FreeShoes.
        if (daily != NotCounted && !character.FreeShoes.TryUse(Calendar, daily)) return false;

        SendLeft(character);
        return true;
    }

    private int DailyOf(Character character) => Server.Get<VipFeature>().Privileges(character).Int("q_shoes");

    private void SendLeft(Character character)
    {
        // A quota of 0 sends nothing. The floor matters when a quota shrinks: 5 used and a new
        // quota of 3 gives 0, not -2.
        if (DailyOf(character) is not 0 and int daily)
            character.Send(new ResViptransmitMessage
            {
                times = daily == NotCounted ? NotCounted : (int)Math.Max(0, daily - character.FreeShoes.Today(Calendar)),
            });
    }

    [On]
    private void OnEntered(Entered entered) => SendLeft(entered.Player);

    [On]
    private void OnVipRaised(VipRaised raised) => SendLeft(raised.Character);

    [On]
    private void OnTrialChanged(VipTrialChanged changed) => SendLeft(changed.Character);

    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Player player in Server.Players) SendLeft(player);
    }
}
