/*
 * Puts roles on mounts and takes them off again. Every change goes through Seat, which stores the
 * mount, announces it and recalculates, whereupon AddBoosts supplies the speed. Requests to get on
 * are checked here, with ownership asked of MountFeature, which also keeps the default mount.
 * Skills, death and maps without riding lead to Dismount.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>Getting on and off. One rides in town and open country only, and not while one fights.</summary>
public sealed partial class RidingFeature : Feature
{
    private const int RidingFunction = 222;

    private MountFeature Mounts => Server.Get<MountFeature>();

    public override void AddLooks(Role role, PlayerAttribute record) => record.horseID = role.Mount;

    public override void AddBoosts(Role role, Sheet sheet)
    {
        if (role.Mount != 0) sheet.AddRate(Stat.Speed, Tables["srv_Mount"].Find("id", role.Mount)?.Int("speed") ?? 0);
    }

    public void Dismount(Role role) => Seat(role, 0);

    /// <summary>
    /// Checks nothing but whether the mount changes, so callers decide if riding is allowed.
    /// Dismounting one who is on foot announces nothing, which lets the event handlers call it
    /// freely. Mount has to be set before the recalculation, because AddBoosts reads it.
    /// </summary>
    internal void Seat(Role role, int mount)
    {
        if (role.Mount == mount) return;

        role.Mount = mount;
        role.Announce((AttributeCode.Mount, mount));
        Attributes.Recalculate(role, SheetReason.Silent);
    }

    /// <summary>
    /// Also false for a role that is on no line, and on any line with rules of its own.
    /// </summary>
    private static bool AllowsRiding(Role role) => role.Line is { Rules: null, Map.IsOpenCountry: true };

    private static bool IsFreeToMount(Role role) => !role.IsDead && !role.IsFighting && role.CanMove;

    [Handles(SessionState.InWorld, Type = MountOperation.GetOn, By = nameof(ReqRideMountMessage.UsedType))]
    private void OnGetOn(Player player, ReqRideMountMessage request)
    {
        // The first check that fails picks the text the player sees. Asking for the mount already
        // ridden passes them all and does nothing.
        if (!Mounts.Owns(player, request.MountID)) player.Tell(MountText.NotOwned);
        else if (!AllowsRiding(player)) player.Tell(MountText.NotHere);
        else if (player.Form is not null) player.Tell(MountText.NotAsHero);
        else if (!IsFreeToMount(player) || player.Track.IsInAir) player.Tell(MountText.NotNow);
        else if (player.Mount != request.MountID) Seat(player, request.MountID);
    }

    [Handles(SessionState.Playing, Type = MountOperation.GetOff, By = nameof(ReqRideMountMessage.UsedType))]
    private void OnGetOff(Player player, ReqRideMountMessage request) => Dismount(player);

    [Handles(SessionState.Playing, Type = MountOperation.MakeDefault, By = nameof(ReqRideMountMessage.UsedType))]
    private void OnChoose(Player player, ReqRideMountMessage request)
    {
        // Choosing while riding also swaps the mount underneath, without the checks for getting
        // on.
        if (Mounts.Owns(player, request.MountID)) Mounts.Choose(player, request.MountID);
        else player.Tell(MountText.NotOwned);
    }

    // The client opens riding when the first egg is spent, and its word of that may have been lost with the connection.
    [On]
    private static void OnEntering(Entering entering)
    {
        Character character = entering.Player.Character;
        if (character.Stable.Advance is not null) ProgressFeature.Open(character, [RidingFunction]);
    }

    [On]
    private void OnEnteringMap(EnteringMap entering)
    {
        // One answer serves both the entry sent along and the dismount, so the two cannot
        // disagree.
        entering.Entry.noRide = !AllowsRiding(entering.Player);
        if (entering.Entry.noRide) Dismount(entering.Player);
    }

    [On]
    private void OnSkillUsed(SkillUsed used)
    {
        if (used.Caster is Role role) Dismount(role);
    }

    [On]
    private void OnKilled(Killed killed)
    {
        if (killed.Victim is Role role) Dismount(role);
    }
}
