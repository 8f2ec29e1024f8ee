/*
 * Decides whether an object can be selected or hurt and whether it counts as an enemy. Selecting
 * and hurting both require it to be alive and active in the scene; hostility is judged apart from
 * that.
 */
namespace Kel;

public partial class MapObject
{
    private const int SelectionRing = 2005;

    private bool IsPresent => IsAlive && Object.Exists() && Object.ActiveSelf;

    public virtual bool CanBeSelect(MapObject? selectObjcet)
    {
        if (selectObjcet == this) return false;
        if (DungeonManager.Instance.CurrentType == DungeonType.BATTLE && BattleGroundManager.Instance.IsMyTeammate(ID))
            return false;

        return IsPresent;
    }

    public virtual bool CanBeSelect(Player player) => CanBeSelect(selectObjcet: null);

    public virtual bool CanBeHurt() => IsPresent;

    public virtual bool IsEnemy(MapObject target)
    {
        if (target.ID == ID) return false;
        // A side in a camp battle overrides the PK mode. Outside one, an object without a team or
        // a target without a guild finds no ally in those modes, and PEACE falls to the default,
        // true.
        if (FightGroup is 1 or 2) return target.FightGroup != FightGroup;

        return PkStateType switch
        {
            PkStateType.TEAM => TeamID <= 0 || target.TeamID != TeamID,
            PkStateType.CAMP => target.FactionID != FactionID,
            PkStateType.GUILD_MODE => target.GuildID == 0 || target.GuildID != GuildID,
            _ => true,
        };
    }

    /// <summary>The effect of the ring under it while it is selected.</summary>
    public virtual int GetSelectEffectID() => SelectionRing;

    public virtual void OnClick()
    {
    }
}
