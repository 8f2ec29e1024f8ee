/*
 * Leads players into open battles. Both handlers look up a kind and pass it to Enter, which tells
 * the player the first reason against entry or has FindOrOpen supply a battle and Admit place the
 * player in it. The kinds are read from the tables at the start, while the list of battles changes
 * only as players enter. Wounds come in by a separate event and go to the battle on whose line the
 * victim stands.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// The way into the camp battle, TianYi and the melee. Each pays a character once in a round of its hours.
/// </summary>
public sealed class OpenBattleFeature : Feature
{
    private const int ToCampBattle = 10;
    private const int TianYi = 12;

    private readonly List<OpenBattle> _battles = [];
    /// <summary>
    /// Battles are matched to their kind by reference, so these instances must stay the same while
    /// battles run.
    /// </summary>
    private List<OpenBattleKind> _kinds = [];

    public override void Start() =>
        _kinds = [.. Tables["srv_OpenBattle"].Select(row => new OpenBattleKind(row, Tables))];

    /// <summary>
    /// A missing battlefield row yields null and so the camp battle. Every id other than TianYi
    /// becomes a melee, so a further sort of battle needs its own arm.
    /// </summary>
    private static OpenBattle RulesOf(OpenBattleKind kind) => kind.Battlefield?.Int("q_id") switch
    {
        null => new CampBattle(kind),
        TianYi => new TianYiBattle(kind),
        _ => new MeleeBattle(kind),
    };

    [Handles(SessionState.InWorld, Type = ToCampBattle)]
    private void OnCampBattle(Player player, ReqTransmitMessage request) =>
        Enter(player, _kinds.Find(kind => kind.Battlefield is null));

    [Handles(SessionState.InWorld)]
    private void OnEnter(Player player, ReqEnterBattleMessage request) =>
        Enter(player, _kinds.Find(kind => kind.Battlefield?.Int("q_id") == request.battleId));

    private void Enter(Player player, OpenBattleKind? kind)
    {
        if (kind is null) player.Tell(TravelText.CannotTravelThere);
        else if (player.Level < kind.Level) player.Tell(OpenBattleText.LevelTooLow, kind.Level);
        else if (!kind.Hours.IsOpen(Calendar))
        {
            // Rounds up to whole minutes: exactly one minute left gives 1, and one tick more gives
            // 2.
            player.Tell(OpenBattleText.Closed, (kind.Hours.OpensAt(Calendar) - Server.Now - 1) / Calendar.Minute + 1);
        }
        else if (Refusal(player, kind) is { } refusal) player.Tell(refusal);
        else if (FindOrOpen(kind) is { } battle) battle.Admit(player);
        else player.Tell(TravelText.CannotTravelThere);
    }

    private Enum? Refusal(Player player, OpenBattleKind kind)
    {
        if (kind.Battlefield is null && player.Character.Faction == 0) return OpenBattleText.NoCamp;
        if (player.Line!.Rules is not (null or HallRules)) return OpenBattleText.Busy;
        // The round is noted on payment, not on entry, so whoever left without points may enter
        // again in the same round.
        if (player.Character.OpenBattleRounds.GetValueOrDefault(kind.Activity) >= kind.Hours.Round(Calendar))
            return OpenBattleText.AlreadyFought;
        if (kind.Hours.ClosesAt(Calendar) - Server.Now < OpenBattle.ShortestStay) return OpenBattleText.Closing;

        return Server.Get<TravelFeature>().Hindrance(player);
    }

    private OpenBattle? FindOrOpen(OpenBattleKind kind)
    {
        _battles.RemoveAll(battle => battle.Line.IsClosed);
        if (_battles.Find(battle => battle.Kind == kind && battle.HasRoom) is { } running) return running;

        OpenBattle fresh = RulesOf(kind);
        // Listed only once its instance has opened, because the search above reads the Line of
        // each battle.
        if (World.OpenInstance(kind.Map, fresh) is null) return null;

        _battles.Add(fresh);
        return fresh;
    }

    [On]
    private static void OnWounded(Wounded wounded)
    {
        if (wounded.Victim.Line?.Rules is OpenBattle { AllowsFighting: true } battle
            && battle.CombatantOf(wounded.Attacker) is { } attacker)
        {
            battle.OnWounded(attacker, wounded);
        }
    }
}
