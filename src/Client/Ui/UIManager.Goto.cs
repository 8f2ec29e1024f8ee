using com.proto;

namespace Kel;

// Links: a window id and a text that says which page, as tables and the server give them. False when a link leads nowhere.
public sealed partial class UIManager
{
    private const int AuctionFunction = 43;
    private const int GuildSkillActivity = 4;
    private const int NotOpenText = 1060130;

    /// <param name="idAndExtrainfo">As "id" or "id|page".</param>
    public bool CommonGotoConfig(string idAndExtrainfo)
    {
        string[] fields = idAndExtrainfo.Split('|');
        return int.TryParse(fields[0], out int id) && CommonGotoConfig(id, fields.ElementAtOrDefault(1) ?? "");
    }

    public bool CommonGotoConfig(int q_uiID, string q_ui_subType, int goodsID = 0)
    {
        var id = (UI_ID_ENUM)q_uiID;
        if (IsClosedByOperator(id)) return false;

        var page = new LinkPage(q_ui_subType);
        return id switch
        {
            UI_ID_ENUM.UICharacter when page[0] == (int)ECharaType.ECT_SHOP => AskForShop(ShopType.MyShop, isSkip: true),
            UI_ID_ENUM.UICharacter => OpenCharacterUI(Player.MainPlayer, (ECharaType)(page[0] ?? 0), page[1] ?? 0, goodsID),
            UI_ID_ENUM.UI_Mall => AskForShop((ShopType?)page[0] ?? ShopType.Shop, isSkip: page[0] is not (null or 1 or 2)),
            UI_ID_ENUM.UI_Shop => AskForShop(ShopType.MyShop, isSkip: true),
            UI_ID_ENUM.UIMount => OpenMountUI((MountUIType?)page[0] ?? MountUIType.ADVANCE),
            UI_ID_ENUM.UIDungeon => OpenDungeonMainUI((DungeonListType?)page[0] ?? DungeonListType.PERSONAL, page[1] ?? 0),
            UI_ID_ENUM.UIRechargeWelfare => OpenRechargeWelfare(page[0]),
            UI_ID_ENUM.UIAuctionHouse => DataManager.Instance.FunctionCanUse(AuctionFunction)
                && OpenAuctionHouseUI(AuctionHouseUIType.BuyUI, LanguageTemplateData.GetString(page[0] ?? 0)),
            UI_ID_ENUM.UIClansmanBattle or UI_ID_ENUM.UI_DiscoveringTreasures => OpenWindow(id, page[0] ?? 0),
            UI_ID_ENUM.UI_Welfare when page[0] is { } tab => OpenWindow(id, (UIWelfare.ActivityType)tab),
            UI_ID_ENUM.UIClansmanSkill => AskForGuildSkills(),
            UI_ID_ENUM.UIBattleGroundInfo => OpenBattleGroundInfoUI(),
            UI_ID_ENUM.UIRune => OpenRuneUI((RuneUiType?)page[0] ?? RuneUiType.INLAY),
            UI_ID_ENUM.UIFoodOfLove => OpenFoodOfLoveUI((FoodOfLoveUiType?)page[0] ?? FoodOfLoveUiType.INFO),
            UI_ID_ENUM.UIMarriage => OpenMarriageUI((MarriageUiType?)page[0] ?? MarriageUiType.MARRIAGEOPTION),
            UI_ID_ENUM.UI_Forge => OpenForgeUI((EForgeType)(page[0] ?? 0), page[1] ?? 0),
            UI_ID_ENUM.UI_ActivityNew => OpenWindow(id, page.Numbers(most: 2)),
            UI_ID_ENUM.UI_Artifact => OpenArtifact(page),
            UI_ID_ENUM.UI_Compose => OpenWindow(id, page.Numbers(most: 6)),
            UI_ID_ENUM.UIWorship => AskForWorship(),
            _ => OpenWindow(id),
        };
    }

    /// <summary>Follows a row of the go-to table: to a window, or to a place.</summary>
    public bool GeneralGotoConfig(uint id, int goodsID = 0)
    {
        if (UIGeneralGotoTemplateData.GetTemplate(id) is not { } row || TellIfLocked(row.q_funcID)) return false;

        return row.q_uiID == 0 ? TravelTo(row.q_position) : CommonGotoConfig(row.q_uiID, row.q_ui_subType, goodsID);
    }

    /// <summary>True when the function that a link needs is still locked; the player is then told what unlocks it.</summary>
    public static bool TellIfLocked(int function)
    {
        if (function == 0 || DataManager.Instance.FunctionCanUse(function)) return false;

        UINormalTips.ShowNormalTip(FunctionLimitTemplateData.FindTemplate(function) is { TipID1: not 0 and int tip } ? tip : NotOpenText);
        return true;
    }

    /// <summary>For a link that the player has clicked: one that leads nowhere says so.</summary>
    public static void TellIfRefused(bool followed)
    {
        if (!followed) UINormalTips.ShowNormalTip(NotOpenText);
    }

    /// <param name="place">As "map,x,z".</param>
    private static bool TravelTo(string place)
    {
        if (place.Split(',').Length != 3) return false;

        Vector3 numbers = place.ParseVector3();
        Player.MainPlayer.RunTo((int)numbers.X, new Vector3(numbers.Y, 0, numbers.Z));
        return true;
    }

    // The answers to these three open the window.
    private static bool AskForShop(ShopType type, bool isSkip)
    {
        new ReqShopDataMessage { shopType = type, isSkip = isSkip }.Send();
        return true;
    }

    private static bool AskForGuildSkills()
    {
        MsgManager.Instance.ReqUnionClickActivityMessage(ActivityType.UNIONSKILL, GuildSkillActivity);
        return true;
    }

    private static bool AskForWorship()
    {
        MsgManager.Instance.SendReqGetAdoreInfoMessage();
        return true;
    }

    private bool OpenRechargeWelfare(int? page)
    {
        UIRechargeWelfare.defaultType = page ?? UIRechargeWelfare.defaultType;
        return OpenWindow(UI_ID_ENUM.UIRechargeWelfare);
    }

    private bool OpenArtifact(LinkPage page)
    {
        object[] args = page.Numbers(most: 3);
        if (args is [_, int kind, ..]) args[1] = (EArtifactUIType)kind;
        return OpenWindow(UI_ID_ENUM.UI_Artifact, args);
    }

    /// <summary>The numbers of a link's page text, which are separated by ":" or ",".</summary>
    private readonly struct LinkPage(string text)
    {
        private readonly string[] _fields = text.Split(':', ',');

        public int? this[int index] => int.TryParse(_fields.ElementAtOrDefault(index), out int number) ? number : null;

        /// <summary>Up to the first field that is no number.</summary>
        public object[] Numbers(int most) =>
            [.. _fields.Take(most).TakeWhile(field => int.TryParse(field, out _)).Select(field => (object)int.Parse(field))];
    }
}
