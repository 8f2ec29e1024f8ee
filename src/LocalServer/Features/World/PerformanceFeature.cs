/*
 * Groups the rows by monster model at start, then answers each wound of a living monster with the
 * rows whose health mark that blow has crossed.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Lets monsters speak, roar and glow as their health falls past the marks of <c>srv_Performance</c>.
/// </summary>
public sealed class PerformanceFeature : Feature
{
    private ILookup<int, TableRow> _byMonster = null!;

    public override void Start() => _byMonster = Tables["srv_Performance"].ToLookup(row => row.Int("monster"));

    [On]
    private void OnWounded(Wounded wounded)
    {
        if (wounded.Victim is not Monster { IsDead: false } monster) return;

        foreach (TableRow row in _byMonster[monster.ModelId])
        {
            long mark = monster.MaxHp * row.Int("health") / 100;
            // With 1000 MaxHp and health 50 the mark is 500: a blow of 100 that leaves 450 plays
            // the row, the next that leaves 350 does not.
            if (monster.Hp >= mark || monster.Hp + wounded.Damage < mark) continue;

            monster.SendToViewers(new ResMonsterPlayMessage
            {
                id = monster.Id,
                dialogID = row.Int("words"),
                soundID = row.Text("sound"),
                animationID = row.Int("action"),
                effectID = row.Int("effect"),
            });
        }
    }
}
