/*
 * Holds the item rows and turns their packed text into values that other code can use. Init works
 * on one row alone and rebuilds its suit lists from that row's strings, while OnFinished walks the
 * whole table to fill additionIndex and the static name index. GetAttackValue depends on
 * OnFinished, because it totals additionIndex, which starts out empty. An item is found by q_id
 * through the inherited lookup, as PayGood does, or by q_name through nameGoods.
 */
namespace Kel;

/// <summary>A kind of item.</summary>
[ConfigStructAttr]
public sealed class GoodsTemplate : ITemplate<int>
{
    private const int ScriptsPerKind = 1_000_000;

    public int q_plmax;
    [Holds(CellShapes.Addons)] public string s_attributeindex = "";
    public int q_id;
    /// <summary>
    /// Key of nameGoods, so it has to be unique in the table. DisplayName does not use it but looks
    /// up c_displayname.
    /// </summary>
    public string q_name = "";
    [NameId] public int c_displayname;
    public int q_heroexp;
    public string q_pmhtype = "";
    public string q_acutiontype2 = "";
    public string q_acutiontype1 = "";
    public string q_record = "";
    public long q_existtime;
    public int s_type;
    public int s_subType;
    public int s_functionType;
    public int s_functionId;
    public int s_scriptid;
    public int q_UseType;
    public int q_taozhuang;
    [TextId] public int q_describe;
    [TextId] public int q_description;
    [Holds("Sprite")] public string c_icon = "";
    public string c_iconshowlight = "";
    public string c_usebutton = "";
    public string q_successful = "";
    public string q_failure = "";
    public string c_outputway = "";
    public int c_From;
    public int s_overlay;
    [Holds("Effect")] public int dropEffectID;
    public byte s_quality;
    public int q_canmagc;
    public byte q_bNotInlay;
    public int q_Goodlevel;
    public byte s_level;
    public byte s_job;
    public byte c_sex;
    [Holds("Model")] public int c_dropmodelid;
    [Holds("Model")] public int c_artModelid;
    public int c_artModelid01;
    public byte q_resolve;
    public int q_Equiptype;
    public byte q_strengthen;
    public byte s_sell;
    public int s_sellPrice;
    public int s_batchUse;
    public byte q_bMake;
    public byte q_compound;
    public byte q_bLorder;
    public int q_ModelidMale;
    public int q_ModelidFemale;
    public int q_MakeGoodsIndex;
    public int q_MakeGoodsIndex2;
    public int q_InlayCost;
    public int q_UnInlayGold;
    public int q_ComposeGold;
    public int q_TransformGold;
    public int q_UpLevelID;
    public int q_UpLevelGold;
    public int q_effect_id;
    public int s_discard;
    public int q_leixingshijian;
    public int q_goodusecd;
    public int s_Viplevel;
    public int s_notice;
    public int s_canshow;
    public int q_random_hole;
    public string q_hole_set = "";
    public int q_bselfshowlight;
    public int q_magccostmoney;
    public int q_magccoststuff;
    public int q_goodstimes;
    public int s_taskId;
    public int q_use;
    public int q_equip;
    [TextId] public int s_display_type;
    [Holds("Mount")] public int q_mount_id;
    public int q_mount_times;
    public int c_backpack_display;
    public int s_steps;
    public int q_realmLevel;
    public int s_stars;
    public string q_skill_id = "";
    public string s_starsattribute = "";
    public string s_starsperattribute = "";
    public int q_showeffect;
    public int q_holenum;
    public int q_auctionType;
    public int q_maxPrice;
    public int q_DefaultPrice;
    public int q_minPrice;
    public int q_moneyType;
    public bool q_quickuse;
    [Holds("BuffId_int")] public string q_buff_id = "";
    [Holds("text:int;...")] public string q_suittype = "";
    public string q_suitcost = "";
    public int q_floor;
    public int q_intimacy;

    /// <summary>
    /// Parsed from s_attributeindex by GoodsTemplateData.OnFinished, not by Init.
    /// </summary>
    public Dictionary<EGOODS_ADDON_PRO, AddonInfo> additionIndex = [];
    public List<int> suitTypeList = [];
    public Dictionary<int, string> suitcostList = [];

    public int GetKey() => q_id;

    public string DisplayName => LanguageTemplateData.GetString(c_displayname);

    /// <summary>The table counts types from 1, the code from 0.</summary>
    public int Type => s_type - 1;

    /// <summary>
    /// The remainder drops the millions of s_scriptid: 3000012 gives 12.
    /// </summary>
    public int q_hot => s_scriptid % ScriptsPerKind;

    public int buffID => BuffField(0);

    public int buffLv => BuffField(1);

    /// <summary>The fight power of the item's own attributes, rounded down.</summary>
    public int GetAttackValue(int occtype) => (int)AddonInfo.TotalAtckValue(additionIndex, occtype);

    /// <summary>
    /// With q_suittype "1:3;1:5" and q_suitcost "1:10_1:20", suitTypeList becomes [3, 5] and
    /// suitcostList {3: "10", 5: "20"}. Both are built anew, so a repeated call leaves nothing
    /// stale.
    /// </summary>
    public void Init()
    {
        suitTypeList = [.. PackedText.Entries(q_suittype, ';', ':').Select(fields => int.Parse(fields[1]))];
        suitcostList = [];
        // Costs belong to suits by position, and Zip stops at the shorter side, so surplus suits
        // get no cost and surplus costs are dropped.
        foreach ((int suit, string entry) in suitTypeList.Zip(q_suitcost.Split('_')))
        {
            // An entry without ':' is skipped but still uses up its suit's position. If a suit
            // number repeats, the later cost wins.
            if (entry.Split(':') is [_, var cost, ..]) suitcostList[suit] = cost;
        }
    }

    /// <summary>
    /// "1201_3" gives buff 1201 at level 3. Text with fewer than two fields gives 0 for both, even
    /// if it holds an id; a field that is read but is no number throws.
    /// </summary>
    private int BuffField(int index) => q_buff_id.Split('_') is { Length: >= 2 } fields ? int.Parse(fields[index]) : 0;
}

public sealed class GoodsTemplateData : TemplateDict<int, GoodsTemplate>
{
    public static readonly Dictionary<string, GoodsTemplate> nameGoods = [];

    /// <summary>By the item's internal name.</summary>
    public static GoodsTemplate? GetTemplate(string entry) => nameGoods.GetValueOrDefault(entry);

    public override void OnFinished()
    {
        // Without this, a second load would find the old names still present, report them as
        // duplicates and keep the old rows.
        Clear();
        foreach (GoodsTemplate row in Rows)
        {
            row.additionIndex = AddonInfo.AnalyticAddon(row.s_attributeindex);
            // The first row keeps a repeated name. Later ones are logged and can still be found by
            // q_id.
            if (!nameGoods.TryAdd(row.q_name, row)) Log.Error($"物品名重复  {row.q_name}");
        }
    }

    /// <summary>
    /// OnFinished calls this just before it walks Rows, so it must leave the rows alone.
    /// </summary>
    public override void Clear() => nameGoods.Clear();
}
