namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial class RoleHUDHead
{
    /// <summary>Whether that player's mode of fighting lets him attack here.</summary>
    public virtual bool Bpk(RoleObject player) => player.PkStateType switch
    {
        PkStateType.PEACE => false,
        PkStateType.TEAM => !DataManager.Instance.TeamHaveMember(player.ID),
        PkStateType.GUILD_MODE => player == Player.MainPlayer || player.myTrade.tradeID != Player.MainPlayer.myTrade.tradeID,
        _ => true,
    };
}
