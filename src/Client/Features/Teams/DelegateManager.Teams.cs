/*
 * Declares the callbacks that carry team news to the windows; UITeamConfirm, for one, raises
 * OnTeamDungeonsFailConfirm and hears OnTeamDungeonsConfirm. A field is null while nobody has
 * subscribed, so it is invoked with a null check.
 */
using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action? OnReturnOrganizationList;
    public static Action<bool>? OnCreateTeamOrChangeTarget;
    public static Action? OnTeamDissolution;
    public static Action<long>? OnTeamMemberMsgChange;
    public static Action<long>? OnTeamRefreshUI;
    public static Action<RelationObject>? OnTeamAddNewMember;
    public static Action<long>? OnTeamMemberGetOut;
    public static Action<List<PlayerSnap>>? OnTeamApplyForList;
    public static Action<bool>? OnTeamDungeonsConfirm;
    public static Action? OnTeamDungeonsFailConfirm;
    public static Action<bool>? OnUserTeamMatchingChange;
    public static Action<bool>? UpdateLeaderStaet;
}
