using com.proto;

namespace Kel;

/// <summary>The player's guild as the server last sent it. A reply replaces its list or record whole.</summary>
public sealed class ClansmanManager : Singleton<ClansmanManager>
{
    /// <summary>The <c>lastTime</c> of a member who is in the game.</summary>
    public const long Online = -1;

    public ClansmanUIType UiTypeWhenMainShow;
    public List<UnionEntity> ClansmanList = [];
    public bool isDisplayFactionListOnly = true;

    /// <summary>
    /// Known only once the guild window has asked. Elsewhere read the player's
    /// <see cref="AnimalObject.UnionHeadName"/>.
    /// </summary>
    public bool IsMainPlayerJoined;

    public int CreateUnionMinLevel;

    /// <summary>As "item:count".</summary>
    public string CreateUnionMoney = "";

    public int UnionNameLen;
    public UnionEntity? MyUnionInfo;

    /// <summary>Without it the player has no rights.</summary>
    public UnionMember? MyInfo;

    public List<ApplyInfo> AuditList = [];
    public List<UnionMember> MemberList = [];
    public bool isDisplayOfflineMember = true;
    public List<UnionManor> ManorWarLis = [];

    /// <summary>The last condition for admitting that was sent was the empty one.</summary>
    public bool isCleanAutoCondition;

    public void ReqEnterClansmanStation()
    {
        Player.MainPlayer.AiTaskContainer.StopAllAI();
        MsgManager.Instance.ReqUnionBaseMessage(UnionBase.INTOUNIONMAP);
    }

    public void SetRoleHeadClansmanInfo(long playerId, GuildBaseInfo? guildInfo) =>
        GameObjectManager.Instance.GetMapObject<AnimalObject>(playerId)?.SetUnionBaseInfo(guildInfo);

    /// <summary>Of another guild than the player's, on a manor's field.</summary>
    internal static bool IsRivalInWar(MapObject role) => role is RoleObject
        && role.FightGroup != 0
        && role.GuildID != Player.MainPlayer.GuildID
        && !role.IsMainRole() && UIClansmanBattle.RowOf(SceneManager.Instance.CurMapModelID) is not null;

    /// <summary>Whether the player can be carried to the hall or to a manor.</summary>
    internal static Readiness SettingOut =>
        Player.MainPlayer.Attribute.husongtask != 0 ? Readiness.Not(GuildText.NotWhileEscorting)
        : IsInHall ? Readiness.Ready : DungeonManager.Outside;

    internal long Funds => MyUnionInfo?.unionResource?.moneyNum ?? 0;

    internal static bool IsInHall =>
        MapTemplateData.FindTemplate(SceneManager.Instance.CurMapModelID)?.s_type == (int)MapType.PARTY;

    /// <summary>True, with a word to the player, when an escort keeps it from being carried anywhere.</summary>
    internal static bool IsHeldByEscort()
    {
        bool isEscorting = Player.MainPlayer.Attribute.husongtask != 0;
        if (isEscorting) GuildText.NotWhileEscorting.Toast();
        return isEscorting;
    }
}
