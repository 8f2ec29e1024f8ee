/*
 * Runs a catch in two steps. A beaten monster is replaced, after a delay, by a weak one of the
 * same model at the same place, and a touch on that one removes it and counts towards the
 * objective. Both steps ask IsCatching, since objectives may change in between.
 */
namespace Kel.LocalServer;

// A monster that is to be caught has to be beaten first. It then comes to for a while, dazed, and
// whoever clicks it has caught it.
public sealed partial class QuestFeature
{
    private const int StunBuff = 10401;
    private const int ComesToAfter = 1500;
    private const int DazedMilliseconds = 30_000;

    private static bool IsCatching(Character character, int monster) =>
        OpenObjectives(character).Any(objective => objective.Goal == Goal.Catch && objective.Key == monster);

    [On]
    private void OnBeaten(Killed killed)
    {
        if (killed is not { Killer: Player killer, Victim: Monster { MonsterType: MonsterType.MONSTER, Line: { } line } beaten }) return;
        // One sharer with an open objective is enough to bring the monster back.
        if (!TeamFeature.Sharers(killer, beaten.Position).Any(player => IsCatching(player, beaten.ModelId))) return;

        Server.After(ComesToAfter, () =>
        {
            // The line may have closed during the delay.
            if (line.IsClosed || World.MakeMonster(beaten.ModelId, beaten.Position, MonsterType.WEAK) is not { } dazed)
                return;

            beaten.Line?.Remove(beaten);
            dazed.Yaw = beaten.Yaw;
            dazed.GoneAt = Server.Now + DazedMilliseconds;
            dazed.IsProofAgainst = static _ => true;
            // Lasts as long as the monster stays, so it doesn't wake before it goes.
            Server.Get<BuffFeature>().Add(dazed, StunBuff, milliseconds: DazedMilliseconds);
            line.Add(dazed);
        });
    }

    [On]
    private void OnCaught(Touched touched)
    {
        (Player player, Monster dazed) = touched;
        if (touched.IsAnswered || dazed.MonsterType != MonsterType.WEAK || !NpcFeature.IsNear(player, dazed)) return;

        // Left standing for others who may still need it.
        if (!IsCatching(player, dazed.ModelId))
        {
            player.Tell(QuestText.NoUseNow);
            return;
        }

        // Removed before counting, so that one monster serves one catch.
        dazed.Line!.Remove(dazed);
        Count(player, Goal.Catch, dazed.ModelId);
    }
}
