using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    private const int StepsWorthTheWay = 5;

    /// <summary>Every flag behind a red dot that has ever been lit, and whether it is now.</summary>
    public SortedDictionary<int, bool> RedPoints { get; set; } = [];

    /// <summary>
    /// Lights or puts out a flag of <c>RedPointTemplate</c>, also while the player is away. Only a change is sent.
    /// </summary>
    public void SetRedPoint(int flag, bool isLit)
    {
        if (RedPoints.GetValueOrDefault(flag) == isLit) return;

        RedPoints[flag] = isLit;
        if (Player is { KnowsRedPoints: true } player) player.Send(RedPointFeature.Describe(this, [flag]));
    }

    /// <summary>
    /// For what can be paid for again and again. The dot comes when that is worth the way, and goes when nothing is
    /// left to do, so that a few coins of every fight don't light it.
    /// </summary>
    /// <returns>Whether it is lit.</returns>
    public bool SetGrowthDot(int flag, long steps)
    {
        bool isLit = steps >= (RedPoints.GetValueOrDefault(flag) ? 1 : StepsWorthTheWay);
        SetRedPoint(flag, isLit);
        return isLit;
    }
}

public sealed partial class Player
{
    internal bool KnowsRedPoints { get; set; }
}

/// <summary>Tells a client that enters which red dots are lit.</summary>
public sealed class RedPointFeature : Feature
{
    internal static ResClickUpdatesMessage Describe(Character character, IEnumerable<int> flags)
    {
        var message = new ResClickUpdatesMessage();
        message.updates.AddRange(flags.Select(flag => new updates { index = flag, update = character.RedPoints.GetValueOrDefault(flag) }));
        return message;
    }

    [On(Order.First)]
    private static void OnEntering(Entering entering) => entering.Player.KnowsRedPoints = false;

    // The dark ones too: after a reconnect the client still holds those that have gone out meanwhile.
    [On(Order.Late)]
    private void OnEntered(Entered entered)
    {
        Character character = entered.Player.Character;
        int[] listed = [.. Tables["RedPointTemplate"].Select(row => row.Int("serBtnId")).Where(flag => flag >= 0)];
        foreach ((int flag, bool isLit) in character.RedPoints)
        {
            if (isLit && !listed.Contains(flag))
                Log.Fault($"No button of RedPointTemplate has the flag {flag}, which is lit.");
        }

        entered.Player.KnowsRedPoints = true;
        entered.Player.Send(Describe(character, listed.Union(character.RedPoints.Keys)));
    }

    [ConsoleCommand("redpoint", "lights a flag behind a red dot, or with 0 puts it out")]
    private static void Light(Player player, int flag, int lit = 1) => player.Character.SetRedPoint(flag, lit != 0);
}
