using com.proto;

namespace Kel;

// Chat, friends, mail and teams.
public sealed partial class DelegateManager
{
    public static Action<Goods>? AddGoods;
    public static Action<int>? ClickChatEmpression;
    public static Action<Chat_ResChatMessage>? OnChatResponse;
    public static Action<Protos_ChatType>? OnChatTypeChange;
    public static Action<long>? OnPrivateChatMsg;

    public static Action? OnFoodOfLoveDungeonInfo;
    public static Action<bool>? UpdateRelationList;
    public static Action<List<RelationObject>>? UpdateSearchList;
    public static Action<RelationTable>? UpdateApplyList;
    public static Action? OnMailListChange;
    public static Action<long, int>? OnMailChange;

    public static Action? OnReturnOrganizationList;
    public static Action<bool>? OnCreateTeamOrChangeTarget;
    public static Action? OnTeamDissolution;
    public static Action<long>? OnTeamMemberMsgChange;
    public static Action<long>? OnTeamRefreshUI;
    public static Action<RelationObject>? OnTeamAddNewMember;
    public static Action<long>? OnTeamMemberGetOut;
    public static Action? OnHavePlayerApplyFor;
    public static Action<List<PlayerSnap>>? OnTeamApplyForList;
    public static Action<bool>? OnTeamDungeonsConfirm;
    public static Action? OnTeamDungeonsFailConfirm;
    public static Action<bool>? OnUserTeamMatchingChange;

    public static Action? UpdateBroadcastTipsCount;
    public static Action<bool>? OnHaveNewMail;
}
