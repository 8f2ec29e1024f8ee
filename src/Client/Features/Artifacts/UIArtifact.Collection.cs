/*
 * Lists the illusions or fashions of the present kind, shows the chosen one with its stars,
 * attributes and cost, and sends the requests to activate it or raise its star. A server list
 * passes through Store into artifacDatas and on to ShowArtifactFantasticUI, which draws the
 * entries and picks one through OnClickFantasticItem. A single changed record comes in through
 * ResArtifactMetaOperMessage and renews its own entry. The page and kind in eType and curType
 * select the rows, so they must be set before a list is stored, and BindCollection must run before
 * SetStarUI can light anything.
 */
using com.proto;

namespace Kel;

// The pages of illusions and of fashions: pieces that are activated and then gain stars.
public sealed partial class UIArtifact
{
    internal const int FashionKind = 4;
    private const int RaiseStar = 2;
    private const int StarsOfAGrade = 10;

    /// <summary>The illusions or fashions that the server has listed last, by id.</summary>
    public static readonly Dictionary<int, Artifact> artifacDatas = [];

    private SceneObject Collection => field ??= Find("content/artifactFantastic");
    private GridLayout EntryGrid => field ??= Find<GridLayout>("content/artifactFantastic/infoList/Panel/Grid");
    private GridLayout StarAttributes => field ??= Find<GridLayout>("content/artifactFantastic/fantasticInfo/top/attInfo/Panel/attGrid");
    private SceneObject Activation => field ??= Find("content/artifactFantastic/fantasticInfo/bottom/active");
    private SceneObject StarBlock => field ??= Find("content/artifactFantastic/fantasticInfo/bottom/upstar");
    private Label RightName => field ??= Find<Label>("content/artifactFantastic/fantasticInfo/name");
    private Label Grade => field ??= Find<Label>("content/model/name/gradLabel");
    private List<SceneObject> starList = [];
    private SceneObject? selectFantasticObj;
    private UIArtifactItem? selectArtifactItem;

    /// <summary>The star material of the entry that is chosen first; 0 for none.</summary>
    private int defaultID;

    /// <summary>
    /// Rows without data are left out, so callers can use aftData! without a check of their own.
    /// </summary>
    private IEnumerable<UIArtifactItem> Entries =>
        EntryGrid.Object.Children
            .Where(entry => entry.ActiveSelf)
            .Select(entry => entry.Get<UIArtifactItem>()!)
            .Where(entry => entry.aftData is not null);

    public static int GetArtifactCount() => artifacDatas.Count;

    /// <summary>The star materials in the bag of the fashions that can gain no more.</summary>
    /// <param name="records">The player's fashions. Whoever asks brings them, since this window may never have been open.</param>
    public static List<Goods> GetResolveFashionDebird(List<Artifact> records) =>
    [
        .. RowsOf(EArtifactUIType.EAUT_Fashion, FashionKind)
            .Where(fashion => records.Exists(record => record.id == fashion.q_id && record.star == fashion.q_maxStar))
            .SelectMany(fashion => Me.GetGoodList(fashion.q_starUpCost)),
    ];

    public void ShowArtifactFantasticUI(Dictionary<int, Artifact> records)
    {
        // Pieces with q_show 0 get no row. A piece without a record is given null and is drawn as
        // not owned.
        EntryGrid.ShowRows([.. RowsOf(eType, curType).Where(piece => piece.q_show != 0)],
            (entry, piece) => entry.Get<UIArtifactItem>()!.SetData(piece, records.GetValueOrDefault(piece.q_id)));
        if (Entries.FirstOrDefault() is not { } first) return;

        // A material in defaultID outranks the former choice; with 0, the row object chosen before
        // is taken again. If neither matches, the list scrolls back and the first entry is chosen.
        UIArtifactItem? wanted =
            Entries.FirstOrDefault(entry => defaultID != 0 ? entry.aftData!.q_starUpCost == defaultID : entry.Object == selectFantasticObj);
        if (wanted is null) EntryGrid.ScrollToStart();
        OnClickFantasticItem((wanted ?? first).Object);
    }

    public void OnClickFantasticItem(SceneObject chosen)
    {
        foreach (UIArtifactItem entry in Entries) entry.SetCheck(entry.Object == chosen);
        // Set before ShowArtifactFantastic, because SetStarUI and SetUpStarConsume read this field
        // and not the entry passed to them.
        selectArtifactItem = chosen.Get<UIArtifactItem>()!;
        selectFantasticObj = chosen;
        ShowArtifactFantastic(selectArtifactItem, isUpdate: false);
    }

    public void ShowArtifactFantastic(UIArtifactItem entry, bool isUpdate)
    {
        if (entry.aftData is not { } piece) return;

        Artifact? record = entry.artifactNet;
        int star = record?.star ?? 0;
        SetStarUI(star);
        // An unowned piece has star 0, which has no attributes to show, so star 1 is previewed
        // instead.
        ShowArtifactFantasticAttribute(piece.q_attribute, piece.q_type, Math.Max(star, 1), showAdd: record is not null);
        if (record is null) SetActiveConsume(entry);
        else SetUpStarConsume();

        StarBlock.SetActiveScale(record is not null);
        Activation.SetActiveScale(record is null);
        SetStatus(record is null ? NotActivated : record.on ? Worn : NotWorn);
        // Star 23 gives grade 2 and star 3; up to star 10 the label stays empty.
        Grade.Text = star > StarsOfAGrade ? ArtifactText.Grade.Format(star / StarsOfAGrade, star % StarsOfAGrade) : "";
        // A record at star 1 without exp plays nothing here; for that star the exhibition is
        // opened by ResArtifactMetaOperMessage.
        if (isUpdate && record is { star: > 1 } or { exp: > 0 }) Effects.PlayerUIEffect("E_UI_shengxin_chenggong", clearAll: true);

        // Must come before RightName is composed, since it writes the NameLabel text that
        // RightName copies, even where NameLabel itself is hidden.
        ShowPiece(piece);
        RightName.Text = $"[321404FF]{NameLabel.Text}[-][EE6314FF]{Grade.Text}[-]";
    }

    /// <param name="level">The star.</param>
    /// <param name="showAdd">It is owned. Or else that star is what comes next.</param>
    public void ShowArtifactFantasticAttribute(string attributes, int kind, int level, bool showAdd)
    {
        // Kind 2 at star 3 reads row 2003, and the next star is row 2004. When no such row
        // follows, the list of gains is empty.
        ArtifactStarTemplate? star = ArtifactStarTemplateData.GetTemplate(Math.Max(level, 1) + kind * RowsOfAKind);
        List<AddonInfo> present = AttributesAt(star);
        SceneObject block = Collection.Find("fantasticInfo/top")!;
        if (showAdd) ShowAttributes(block, present, AttributesAt(star is null ? null : ArtifactStarTemplateData.FindTemplate(star.q_id + 1)));
        else ShowAttributes(block, [], present);

        List<AddonInfo> AttributesAt(ArtifactStarTemplate? row) => row is null ? [] : DataManager.Instance.GetAddonInfoList(attributes)
            .ConvertAll(addon =>
            {
                // The row grants a percentage of the piece's full value, rounded down: 255 at 30
                // percent gives 76.
                int share = (int)(addon.max * row.q_attributePer / 100);
                return new AddonInfo(addon.type, share, share);
            });
    }

    public void SetStarUI(int star)
    {
        // Each grade lights the places afresh: star 10 lights ten, star 11 lights one and star 20
        // lights ten again. Places stay visible up to q_maxStar, so star 3 of 5 shows three lit
        // and two empty.
        int lit = star <= 0 ? 0 : (star - 1) % StarsOfAGrade + 1;
        int places = Math.Max(lit, selectArtifactItem?.aftData?.q_maxStar ?? 0);
        foreach ((int place, SceneObject mark) in starList.Index())
        {
            mark.SetActiveScale(place < lit);
            mark.Parent.SetActiveScale(place < places);
        }
    }

    public void SetActiveConsume(UIArtifactItem entry)
    {
        if (entry.aftData is not { } piece) return;

        // Only the first material is displayed, while the button's readiness is tested against the
        // whole of q_cosume.
        if (Amount.Of(piece.q_cosume) is [var cost, ..]) ShowCost(Activation, cost.ItemId, cost.Count);
        Activation.Write("getway", LanguageTemplateData.GetString(piece.q_getWay));
        Activation.Find("activeBtn")!.Offer(() => Readiness.Holding(piece.q_cosume));
    }

    public void SetUpStarConsume()
    {
        if (selectArtifactItem is not { aftData: { } piece, artifactNet: not null } entry) return;

        ShowCost(StarBlock, piece.q_starUpCost, entry.StarCost);
        StarBlock.Find("upStarBtn").SetActiveScale(entry.StarCost > 0);
        StarBlock.Find("upStarBtn")!.Offer(() => Readiness.Holding(piece.q_starUpCost, entry.StarCost));
    }

    public void ReqArtifactMetaMessage(int kind)
    {
        new ReqArtifactMetaMessage { artType = kind, artId = MainIdOf(kind) }.SendAndWait(LongestWait);
    }

    /// <summary>
    /// An illusion is sent with the main artifact of its kind as artId; a fashion stands for
    /// itself, so both ids are equal.
    /// </summary>
    public void ReqArtifactMetaOperMessage(int type, int id) =>
        new ReqArtifactMetaOperMessage
        {
            type = type,
            artId = eType == EArtifactUIType.EAUT_Fantastic ? MainIdOf(curType) : id,
            artType = curType,
            id = id,
        }.Send();

    public void ResArtifactMetaMessage(ResArtifactMetaMessage msg)
    {
        // The wait ends even for an answer that is then dropped as belonging to another page or
        // kind. An empty list passes the test and shows all pieces as not owned.
        WindowWaitServer.HideWaitUI();
        if (eType == EArtifactUIType.EAUT_Fantastic && msg.artifactMeta.TrueForAll(IsOfThisPage)) Store(msg.artifactMeta);
    }

    public void ResArtifactMetaOperMessage(ResArtifactMetaOperMessage msg)
    {
        // The elixir window hears the same delegate and reads artifactDrugs from it, so a message
        // without artifactMeta is ignored here.
        if (selectArtifactItem is null || msg.artifactMeta is not { } record) return;

        artifacDatas[record.id] = record;
        if (IsOfThisPage(record) && Entries.FirstOrDefault(entry => entry.aftData!.q_id == record.id) is { } changed)
        {
            changed.SetData(changed.aftData!, record);
            // SetData has just taken the check mark away, so it is restored if this is the chosen
            // entry.
            changed.SetCheck(changed == selectArtifactItem);
            if (changed == selectArtifactItem) ShowArtifactFantastic(changed, isUpdate: true);
        }

        if (record.star <= 1) UIManager.Instance.OpenExhibitionUI(EEXhibitionType.EET_Fashion, record.id);
    }

    internal static int MainIdOf(int kind) => DataManager.Instance.GetArtifactData(kind)?.q_id ?? 0;

    /// <param name="needed">0 at the highest star.</param>
    private static void ShowCost(SceneObject block, int goodsId, long needed)
    {
        block.Part<UIGoodsItem>("consume").SetData(goodsId, 1);
        long held = Me.GetGoodsNum(goodsId);
        Slider bar = block.Part<Slider>("progress/slider");
        // Zero is tested first to avoid a division by it and shows a full bar. Holding 5 of 20
        // gives 0.25, and a surplus is capped at 1 though the text still reads 30/20.
        bar.Value = needed == 0 ? 1 : Math.Min(1, (float)held / needed);
        bar.Find<Label>("value").Text = needed == 0 ? ArtifactText.TopStar.Format() : $"{held}/{needed}";
    }

    private void BindCollection()
    {
        starList = [.. StarBlock.Find("starGrid")!.Children.Select(place => place.Find("star")!)];
    }

    private void Store(List<Artifact> records)
    {
        artifacDatas.Clear();
        foreach (Artifact record in records) artifacDatas[record.id] = record;
        ShowArtifactFantasticUI(artifacDatas);
    }

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void FollowBag()
    {
        if (eType == EArtifactUIType.EAUT_Artifact) return;

        // Just one of the two costs is redrawn, since SetUpStarConsume returns by itself for a
        // piece that isn't owned.
        if (selectArtifactItem is { artifactNet: null } unowned) SetActiveConsume(unowned);
        SetUpStarConsume();
    }

    private void OnClickActiveBtn()
    {
        if (artifactTemplate is not { } piece) return;

        // Illusions are activated by the meta request, fashions by the same request that feeds
        // main artifacts, with no cost item named.
        if (eType == EArtifactUIType.EAUT_Fantastic) ReqArtifactMetaOperMessage(Activate, piece.q_id);
        else if (eType == EArtifactUIType.EAUT_Fashion)
        {
            MsgManager.Instance.ReqArtifactOperMessage(Activate, piece.q_id, costId: 0, curType);
        }
    }

    private void OnClickUpStarBtn()
    {
        if (artifactTemplate is { } piece) ReqArtifactMetaOperMessage(RaiseStar, piece.q_id);
    }
}
