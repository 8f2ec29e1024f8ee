using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>
    /// The character has yet to come through the film on the ferry, which begins anew whenever it enters the game.
    /// </summary>
    public bool IsInOpening { get; set; }
}

/// <summary>How much of the first minutes a new role goes through.</summary>
public enum Welcome
{
    /// <summary>The character stands on the public ferry, and has seen all guides and greetings.</summary>
    Plain,

    /// <summary>The same place, but the guides are still to come.</summary>
    Guided,
    Film,
}

/// <summary>Takes a new role to a ferry of its own, serves the film there, and brings it to the town.</summary>
public sealed class NewcomerFeature : Feature
{
    private const int GreetingFunction = 200;
    internal const int LastFerryQuest = 1001003;

    private Welcome _welcome;

    // Tests and scripts are about other things, unless they ask for it.
    public override void Start() => _welcome = Server.Options.Driven ? Welcome.Plain : Welcome.Film;

    [On]
    private void OnCreated(Created created)
    {
        Character role = created.Character;
        if (role.IsBot) return;

        role.IsInOpening = _welcome == Welcome.Film;
        if (_welcome != Welcome.Plain) return;

        role.GuidesDone.AddRange(Tables["NoviceGuideTemplate"].Select(guide => guide.Int("GroupId")));
        role.OpenedFunctions.Add(GreetingFunction);
    }

    [On(Order.Late)]
    private void OnEntered(Entered entered)
    {
        Player player = entered.Player;
        if (player.Line?.Rules is OpeningRules && !player.Character.IsInOpening) World.LeaveInstance(player);
        if (!player.Character.IsInOpening
            || World.OpenInstance(WorldFeature.NewcomerMap, new OpeningRules()) is not { } ferry) return;

        World.Enter(player, ferry);

        // However the film ends, the way out of the instance leads to the town.
        player.Character.MapId = WorldFeature.TownMap;
        player.Character.Position = Vector3.Zero;
    }

    [On]
    private void OnLeftInstance(LeftInstance left)
    {
        // Who logs out is on no line, and who reconnects on a new ferry.
        if (left is not { Instance.Rules: OpeningRules, Role: Player { Line: { Rules: not OpeningRules } } player })
            return;

        player.Character.IsInOpening = false;
        Server.Get<QuestFeature>().CompleteThrough(player, LastFerryQuest);
    }

    // The last ones of a film may arrive while the town loads.
    [Handles(SessionState.Playing)]
    private static void OnControl(Player player, ReqContrlRoleMessage request)
    {
        if (!player.HasLoadedMap || (player.Line?.Rules as OpeningRules)?.TryFollow(player, request) == true) return;

        player.Session!.Complain(((IMessage)request).Id, "no film allows that now");
    }

    [ConsoleCommand("newcomers", "sets what roles made from now on begin with: film, guided (no film) or plain (no guides either)")]
    private void SetWelcome(Welcome welcome) => _welcome = welcome;
}
