using com.proto;

namespace Kel.LocalServer;

public enum NpcText
{
    TooFar = 1120020,
}

/// <summary>One thing that a player can answer an NPC, and what then happens.</summary>
public sealed record NpcChoice(MenuChoice Row, Action Chosen);

/// <summary>
/// A player has come up to an NPC. A listener adds rows to its menu, or shows a page of its own and says so.
/// </summary>
public sealed record Greeting(Player Player, Monster Npc, List<NpcChoice> Rows) : IHappening
{
    public bool IsAnswered { get; set; }
}

public sealed partial class Player
{
    /// <summary>
    /// What was last put before it. A client echoes whole choices, of which we believe only which one it was.
    /// </summary>
    internal (Monster Npc, IReadOnlyList<NpcChoice> Choices)? Menu { get; set; }
}

/// <summary>
/// The menus of NPCs and other objects. A row of <c>srv_NpcMenu</c> leads to the
/// <see cref="NpcFunctionAttribute"/> of its function.
/// </summary>
public sealed class NpcFeature : Feature
{
    private const float Reach = 10;
    private const int FunctionRow = 2;
    private const int GatherRow = 9;
    private const int GatherMilliseconds = 1500;
    private const int GatherLeeway = 500;

    public static bool IsNear(Player player, Monster npc) =>
        !player.IsDead && npc.Line == player.Line && player.Position.FlatDistanceTo(npc.Position) <= Reach;

    /// <summary>The next choice of the player is looked up among these, once.</summary>
    public static void Await(Player player, Monster npc, params IReadOnlyList<NpcChoice> choices) =>
        player.Menu = (npc, choices);

    public static void Show(Player player, Monster npc, ResMapObjectMenuMessage page, params IReadOnlyList<NpcChoice> choices)
    {
        Await(player, npc, choices);
        page.mapObjectID = npc.Id;
        page.menuChoices.AddRange(choices.Select(choice => choice.Row));
        player.Send(page);
    }

    /// <summary>False when no such choice was offered.</summary>
    public static bool Choose(Player player, MenuChoice? echo)
    {
        if (echo is null || player.Menu is not var (npc, choices)) return false;

        NpcChoice? choice =
            choices.FirstOrDefault(own => (own.Row.type, own.Row.function, own.Row.modelID) == (echo.type, echo.function, echo.modelID));
        if (choice is null) return false;

        player.Menu = null;
        if (IsNear(player, npc)) choice.Chosen();
        else player.Tell(NpcText.TooFar);
        return true;
    }

    /// <summary>
    /// Shows the player a bar that fills, and acts when it has: not for one who answers early, or has gone away.
    /// </summary>
    public void Gather(Player player, Monster thing, Enum caption, Action gathered)
    {
        long due = Server.Uptime + GatherMilliseconds - GatherLeeway;
        var row = new MenuChoice { type = GatherRow, modelID = thing.ModelId, labelID = ServerTexts.IdOf(caption) };
        AwaitAnswer();
        player.Send(new ResProgressBarMessage { menuChoice = row, countDown = GatherMilliseconds });

        void AwaitAnswer() => Await(player, thing, new NpcChoice(row, Answer));

        // An early answer is that of a bar which a second tap has just begun anew.
        void Answer()
        {
            if (Server.Uptime >= due) gathered();
            else AwaitAnswer();
        }
    }

    [On]
    private void OnTouched(Touched touched)
    {
        (Player player, Monster npc) = touched;

        // A client also reports the click with which a walk to the NPC begins.
        if (!npc.IsNpc || !IsNear(player, npc)) return;

        var greeting = new Greeting(player, npc, [.. FunctionsOf(player, npc)]);
        Server.Raise(greeting);
        if (!greeting.IsAnswered) Show(player, npc, new ResMapObjectMenuMessage(), greeting.Rows);
    }

    [Handles(SessionState.InWorld)]
    private static void OnChoice(Player player, ReqMenuChoiceMessage request) => Choose(player, request.MenuChoice);

    private IEnumerable<NpcChoice> FunctionsOf(Player player, Monster npc)
    {
        foreach (TableRow row in Tables["srv_NpcMenu"].Where(row => row.Int("npc") == npc.ModelId))
        {
            int function = row.Int("function");
            int value = row.Int("value");
            if (Server.HandlerOf<NpcCall>(function) is not { } serve) continue;

            var choice = new MenuChoice
            {
                type = FunctionRow,
                function = $"{function}",
                modelID = value,
                labelID = row.Int("label"),
                icon = row.Text("icon"),
            };
            yield return new NpcChoice(choice, () => serve(new NpcCall(player, npc, value)));
        }
    }
}
