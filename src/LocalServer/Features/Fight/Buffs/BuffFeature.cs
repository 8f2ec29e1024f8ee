/*
 * Keeps timed buffs on fighters, from the moment one is put on until it runs out, is taken off or
 * is cleansed. Start reads the kinds from a table. Add attaches a buff, announces it and applies
 * its effects, Tick then drives pulses and expiry, and Remove undoes what Add did. A role's
 * attributes are rebuilt from its current buffs, while other fighters have them added to and
 * subtracted from their sheet. Lasting buffs are also noted on the character, from which they are
 * attached again on entering.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>When each buff ends that outlasts a visit.</summary>
    public Dictionary<int, long> LastingBuffs { get; set; } = [];
}

/// <summary>Buffs: boosts, burns, healing over time, and what stuns, roots or slows.</summary>
public sealed class BuffFeature : Feature
{
    private const int PulseEvery = 1000;

    private readonly Dictionary<int, BuffKind> _kinds = [];
    /// <summary>
    /// Whom Tick must visit: Attach adds a fighter once, and only Tick drops it, so a fighter may
    /// stay here briefly with no buffs left.
    /// </summary>
    private readonly List<Fighter> _bearers = [];

    private enum Change { Added = 1, Renewed = 2, Removed = 3 }

    public override void Start()
    {
        foreach (TableRow row in Tables["BuffTemplate"]) _kinds.TryAdd(row.Int("q_buff_id"), new BuffKind(row));
    }

    /// <summary>
    /// Puts a buff on, or begins its time anew; that of a lasting one is added on. False for an unknown buff, for the
    /// dead, and for what would hold a boss.
    /// </summary>
    /// <param name="milliseconds">In place of its row's; 0 or less is for ever.</param>
    public bool Add(Fighter bearer, int buffId, Fighter? source = null, long? milliseconds = null)
    {
        if (!_kinds.TryGetValue(buffId, out BuffKind? kind) || bearer.IsDead) return false;
        if (bearer is Monster { IsBoss: true } && (kind.Stuns || kind.Roots)) return false;

        long duration = milliseconds ?? kind.Duration;
        Buff? held = bearer.Buffs.Find(other => other.Kind == kind);
        Buff buff = held ?? Attach(bearer, kind);
        buff.Source = source;
        // With 10 s left, 60 s more makes a lasting buff end in 70 s, any other in 60 s. Endless
        // is below any current time, so a timed renewal of an endless buff counts from now.
        buff.EndsAt = duration <= 0 ? Buff.Endless : Math.Max(Server.Now, kind.Lasts ? buff.EndsAt : 0) + duration;
        if (kind.Lasts && bearer is Role role) role.Character.LastingBuffs[buffId] = buff.EndsAt;

        Announce(bearer, buff, held is null ? Change.Added : Change.Renewed);
        // Not on renewal: a monster's sheet would gain the attributes twice, while Remove
        // subtracts them once.
        if (held is null) Apply(bearer, kind, times: 1);
        return true;
    }

    public void Remove(Fighter bearer, int buffId)
    {
        if (bearer.Buffs.Find(buff => buff.Kind.Id == buffId) is not { } held) return;

        // Must come before Apply, since AddBoosts reads this list for a role's sheet.
        bearer.Buffs.Remove(held);
        (bearer as Role)?.Character.LastingBuffs.Remove(buffId);
        Announce(bearer, held, Change.Removed);
        Apply(bearer, held.Kind, times: -1);
    }

    /// <summary>Takes off all but the lasting ones.</summary>
    public void Cleanse(Fighter bearer)
    {
        // FindAll gives a separate list, so Remove may shrink the bearer's own meanwhile.
        foreach (Buff buff in bearer.Buffs.FindAll(buff => !buff.Kind.Lasts)) Remove(bearer, buff.Kind.Id);
    }

    public override void AddBoosts(Role role, Sheet sheet)
    {
        foreach (Buff buff in role.Buffs) sheet.Add(buff.Kind.Attributes);
    }

    public override void AddLooks(Role role, PlayerAttribute record) =>
        record.buffs.AddRange(role.Buffs.Select(buff => buff.Describe()));

    public override void Tick()
    {
        // From the end, since a pulse may kill, and a death may bring buffs to others.
        for (int i = _bearers.Count - 1; i >= 0; i--)
        {
            Fighter bearer = _bearers[i];
            // One run may remove several buffs, as when a pulse kills. If five shrink to two at j
            // = 4, the next index is 1.
            for (int j = bearer.Buffs.Count - 1; j >= 0; j = Math.Min(j, bearer.Buffs.Count) - 1)
                Run(bearer, bearer.Buffs[j]);
            // A player object that its character no longer uses is dropped even with buffs left,
            // which ends its pulses.
            if (bearer.Buffs.Count == 0 || (bearer is Player player && player.Character.Role != player))
                _bearers.RemoveAt(i);
        }
    }

    private static void Announce(Fighter bearer, Buff buff, Change change) => bearer.SendToViewers(new ResBuffChangeMessage
    {
        buffInfo = { new BuffInfo { type = (int)change, personId = bearer.Id, sourceId = buff.Source?.Id ?? 0, buff = buff.Describe() } },
    });

    private Buff Attach(Fighter bearer, BuffKind kind)
    {
        // The first pulse comes a second after attaching, and a renewal does not put it off.
        var buff = new Buff(kind) { NextPulseAt = Server.Uptime + PulseEvery };
        bearer.Buffs.Add(buff);
        if (!_bearers.Contains(bearer)) _bearers.Add(bearer);
        return buff;
    }

    private void Run(Fighter bearer, Buff buff)
    {
        BuffKind kind = buff.Kind;
        if (kind.Force > 0 && Server.Uptime >= buff.NextPulseAt && !bearer.IsDead)
        {
            // Counted from the due time, not from now, so late ticks do not stretch the rhythm.
            buff.NextPulseAt += PulseEvery;
            Pulse(bearer, kind, buff.Source ?? bearer);
        }

        // Checked after the pulse, so one due in the same tick still lands. If that pulse killed
        // and the buff was cleansed, Remove finds nothing.
        if (buff.EndsAt != Buff.Endless && Server.Now >= buff.EndsAt) Remove(bearer, kind.Id);
    }

    private void Pulse(Fighter bearer, BuffKind kind, Fighter source)
    {
        Hit hit = kind.IsHelpful
            ? new Hit(HitKind.Heal, Math.Min((long)(Damage.AttackOf(source) * kind.Force), bearer.MaxHp - bearer.Hp))
            : new Hit(HitKind.Magic, Damage.Steady(source, bearer, kind.Force));
        if (hit.Value <= 0) return;

        CastFeature.ShowHit(source, kind.Id, bearer, hit);
        // Without an attacker, the wound angers no monster and puts nobody into a fighting stance.
        if (kind.IsHelpful) Combat.Heal(bearer, hit.Value);
        else Combat.Hurt(source != bearer && source.Line == bearer.Line ? source : null, bearer, hit.Value);
    }

    /// <param name="times">1 as it comes, -1 as it goes.</param>
    private void Apply(Fighter bearer, BuffKind kind, int times)
    {
        if (kind.Attributes != "") ApplyAttributes(bearer, kind, times);
        if (bearer.IsDead || !(kind.Stuns || kind.Roots)) return;

        if (kind.Stuns) CastFeature.BreakChant(bearer);
        bearer.Halt();
        bearer.AnnounceState();
    }

    private void ApplyAttributes(Fighter bearer, BuffKind kind, int times)
    {
        if (bearer is Role role)
        {
            Attributes.Recalculate(role, SheetReason.Silent);
            return;
        }

        Sheet sheet = bearer.Sheet;
        int speed = bearer.Speed;
        sheet.Add(kind.Attributes, times);
        bearer.Sheet = sheet;
        if (bearer.Speed != speed) bearer.Announce((AttributeCode.Speed, bearer.Speed));
    }

    [On(Order.Early)]
    private void OnEntering(Entering entering)
    {
        Player player = entering.Player;
        foreach ((int id, long endsAt) in player.Character.LastingBuffs.ToList())
        {
            // End times are Unix time, so buffs run out during absence too.
            if (!_kinds.TryGetValue(id, out BuffKind? kind) || (endsAt != Buff.Endless && endsAt <= Server.Now))
            {
                player.Character.LastingBuffs.Remove(id);
            }
            else if (!player.Buffs.Exists(buff => buff.Kind == kind)) Attach(player, kind).EndsAt = endsAt;
        }
    }

    [On(Order.First)]
    private void OnKilled(Killed killed) => Cleanse(killed.Victim);

    // A client drops all buffs at a death.
    [On]
    private static void OnRevived(Revived revived)
    {
        foreach (Buff buff in revived.Role.Buffs) Announce(revived.Role, buff, Change.Added);
    }

    [ConsoleCommand("buff", "puts a buff on a player, for its own time or for so many seconds (-1: for ever)")]
    private void Give(Player player, int id, int seconds = 0)
    {
        // 0 keeps the row's own time, 5 gives 5000 ms, and -1 becomes -1000, which Add treats as
        // endless.
        if (!Add(player, id, milliseconds: seconds == 0 ? null : seconds * 1000L))
            throw new ConsoleException($"The buff {id} cannot be given.");
    }
}
