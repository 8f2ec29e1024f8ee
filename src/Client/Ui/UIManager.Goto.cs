namespace Kel;

// Links: a window id and a text that says which page, as tables and the server give them. False when a
// link leads nowhere.
public sealed partial class UIManager
{
    private const int NotOpenText = 1060130;

    private KeyedHandlers Links => field ??= new KeyedHandlers([this]);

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

        return Links.Find<Link>(q_uiID) is { } open ? open(new Link(id, q_ui_subType, goodsID)) : OpenWindow(id);
    }

    /// <summary>Follows a row of the go-to table: to a window, or to a place.</summary>
    public bool GeneralGotoConfig(uint id, int goodsID = 0)
    {
        if (UIGeneralGotoTemplateData.GetTemplate(id) is not { } row || TellIfLocked(row.q_funcID)) return false;

        return row.q_uiID == 0 ? TravelTo(row.q_position) : CommonGotoConfig(row.q_uiID, row.q_ui_subType, goodsID);
    }

    /// <summary>
    /// True when the function that a link needs is still locked; the player is then told what unlocks it.
    /// </summary>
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
}
