/*
 * Runs the window's three pages: main artifacts, illusions and fashions. Open or a button leads to
 * ChangeUI, which sets eType, builds the kind buttons and lets ChooseKind set curType and ask the
 * server. Main artifacts and fashions share ReqArtifactMessage, while illusions use the meta
 * request; the answers are checked against eType and curType before they are drawn. ShowPiece
 * records the piece on display in artifactTemplate, which the wear, activate, star and feed
 * buttons act on. Listen and Clear are a pair that adds and removes the message handlers.
 */
using com.proto;

namespace Kel;

/// <summary>
/// Wings, weapon and treasure with their levels, their illusions, and the fashions. It asks the server at every choice of a kind.
/// </summary>
[Undrawn("equipmentBtn")]
public sealed partial class UIArtifact : WindowSingleton<UIArtifact>
{
    /// <summary>
    /// SetStatus checks its argument as a range from the first to the last of these, so they must
    /// stay consecutive.
    /// </summary>
    private const int NotActivated = 1, NotWorn = 2, Worn = 3;
    private const int PutOn = 1, TakeOff = 2;
    private const int Activate = 1;
    private const int FirstIllusionFunction = 304, KindsWithIllusions = 3;
    private const float LongestWait = 2;
    private const int KindCaptionWidth = 24;

    /// <summary>
    /// Each page needs a row here, since InstantiateBtn and InitUI index it directly; Open turns
    /// away pages that have none.
    /// </summary>
    private static readonly Dictionary<EArtifactUIType, (string Title, string KindButton)> Pages = new()
    {
        [EArtifactUIType.EAUT_Artifact] = ("shenqi", "ArtifactBtnItem"),
        [EArtifactUIType.EAUT_Fantastic] = ("shenqihuanhua", "FantasticBtnItem"),
        [EArtifactUIType.EAUT_Fashion] = ("waiguan", "FashionBtnItem"),
    };

    private GridLayout Kinds => field ??= Find<GridLayout>("BtnList");
    private Sprite TitleSprite => field ??= Find<Sprite>("frame/title");
    private SceneObject Stage => field ??= Find("content/model");
    private ModelView Model => field ??= Find<ModelView>("content/model/modelPos");
    private Label NameLabel => field ??= Find<Label>("content/model/name");
    private SceneObject IllusionButton => field ??= Find("content/btn/line/fantasticBtn");
    private SceneObject ElixirButton => field ??= Find("content/btn/line/elixirBtn");
    private Widget Effects => field ??= Find<Widget>("content/effectWidiget");
    private EArtifactUIType eType = EArtifactUIType.EAUT_Artifact;
    private int curType = 1;
    private bool isInitMsg;
    /// <summary>
    /// Written by SetStatus alone; the feed buttons and UpdateEquipState rely on it.
    /// </summary>
    private bool _isOwned;

    /// <summary>The piece that is shown.</summary>
    public ArtifactTemplate? artifactTemplate { get; private set; }

    private static Player Me => Player.MainPlayer;

    /// <summary>
    /// Kinds 1 to 3 map to functions 304 to 306, so kind 2 gives 305; other kinds give 0.
    /// </summary>
    private int IllusionFunction => curType is >= 1 and <= KindsWithIllusions ? FirstIllusionFunction + curType - 1 : 0;

    public override bool Init()
    {
        BindCollection();
        Listen();
        return base.Init();
    }

    /// <param name="args">The kind, the page, and the material of the entry to choose.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Clear may have removed the handlers since Init, so they are added again here; isInitMsg
        // makes the call do nothing otherwise.
        Listen();
        this.ShowCurrencies(UI_ID_ENUM.UI_Artifact, new Vector3(0, 346, 0));
        // The page may come boxed as the enum or as its int, and the cast unboxes either.
        // Arguments of another shape, or an unknown page, leave the present page and kind in
        // place.
        if (args is [int kind, EArtifactUIType or int, .. var rest] && Pages.ContainsKey((EArtifactUIType)args[1]!))
        {
            curType = kind;
            eType = (EArtifactUIType)args[1]!;
            // Without this, the row chosen on the former page could be chosen again on the new
            // one.
            selectFantasticObj = null;
            if (rest is [int material, ..]) defaultID = material;
        }

        ChangeUI(eType);
    }

    /// <summary>Another window has hidden it meanwhile, and the model has gone back to its pool.</summary>
    public override void Show(params object?[] args)
    {
        base.Show(args);
        if (artifactTemplate is not null) ShowPiece(artifactTemplate);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        UIManager.Instance.HideCurrencyUI();
        base.Close(showLastWindow, hideBySelf);
        Helper.Instance.ClearGridChild(Kinds.Object, "item");
        ForgetFood();
        // A request may still be unanswered, and its wait mustn't outlast the window.
        WindowWaitServer.HideWaitUI();
    }

    /// <summary>
    /// Takes back what Listen added and resets isInitMsg, without which a later Open would register
    /// nothing. The records are static and would outlive the window, so they are emptied too.
    /// </summary>
    public override void Clear()
    {
        NetManager.RemoveOn<ResArtifactMessage>(ResArtifactMessage);
        NetManager.RemoveOn<ResArtifactMetaMessage>(ResArtifactMetaMessage);
        DelegateManager.ArtifactMetaOperAction -= ResArtifactMetaOperMessage;
        curType = 1;
        isInitMsg = false;
        artifacDatas.Clear();
    }

    public override void OnDestroy()
    {
        Clear();
        base.OnDestroy();
    }

    public void UpdateEquipState()
    {
        if (artifactTemplate is not { } piece || !_isOwned) return;

        // A player without ArtifactData makes the comparison false, which counts as not worn.
        SetStatus(Me.ArtifactData?.Exists(worn => worn.modelId == piece.q_id) == true ? Worn : NotWorn);
    }

    public void SetStatus(int state)
    {
        if (state is < NotActivated or > Worn) return;

        _isOwned = state != NotActivated;
        Stage.Find("state").SetActiveScale(state == NotActivated);
        Stage.Find("equipBtn").SetActiveScale(state == NotWorn);
        Stage.Find("unEquipBtn").SetActiveScale(state == Worn);
        if (!_isOwned) return;

        // Wearing one piece takes the mark off another, so all entries work out their worn state
        // anew.
        foreach (UIArtifactItem entry in Entries) entry.UpdateUI();
    }

    public void ShowUIModel(int modelId) => Model.Show(ModelTemplateData.GetModelName(modelId), EModelUIType.EMUIT_Artifact);

    public void ShowBtnCheck(SceneObject chosen)
    {
        foreach (SceneObject button in Kinds.Object.Children) button.Get<UICommonItem>()!.spriteList[0].SetActiveScale(button == chosen);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Kind buttons are known by their parent, not their names, and are handled before the
        // switch. Dropping the chosen row makes the new kind's list start from its first entry,
        // unless defaultID names one.
        if (obj is not null && obj.Parent == Kinds.Object)
        {
            selectFantasticObj = null;
            ChooseKind(obj);
            return;
        }

        // Some buttons carry the kind behind their names, for their red points.
        switch (name.TrimEnd("0123456789".ToCharArray()))
        {
            // Trailing digits are gone by now, so fantasticBtn1 and fantasticBtn2 both arrive
            // here.
            case "fantasticBtn": OpenIllusions(); break;
            case "elixirBtn": UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Elixir, curType); break;
            case "upLevelBtn": Feed(FeedOnce); break;
            case "upLevelsBtn": Feed(FeedMany); break;
            case "equipBtn": Wear(PutOn); break;
            case "unEquipBtn": Wear(TakeOff); break;
            case "equipmentBtn": ArtifactText.NotOpenYet.Toast(); break;
            case "closeBtn": Close(); break;
            case "returnBtn": ChangeUI(EArtifactUIType.EAUT_Artifact); break;
            case "fantasticItem" when obj is not null: OnClickFantasticItem(obj); break;
            case "activeBtn": OnClickActiveBtn(); break;
            case "upStarBtn": OnClickUpStarBtn(); break;
            case "wardrobeBtn": UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_HouseCabint, FashionManager.Instance.treLevel); break;
        }
    }

    /// <summary>
    /// An unknown page or kind gives an empty sequence, so callers need no null check.
    /// </summary>
    private static IEnumerable<ArtifactTemplate> RowsOf(EArtifactUIType page, int kind) =>
        ArtifactTemplateData.artifactDic.GetValueOrDefault(page)?.GetValueOrDefault(kind)?.Values ?? Enumerable.Empty<ArtifactTemplate>();

    private void Listen()
    {
        // A second registration would have each answer handled twice.
        if (isInitMsg) return;

        isInitMsg = true;
        NetManager.On<ResArtifactMessage>(ResArtifactMessage);
        NetManager.On<ResArtifactMetaMessage>(ResArtifactMetaMessage);
        DelegateManager.ArtifactMetaOperAction += ResArtifactMetaOperMessage;
    }

    private void OpenIllusions()
    {
        if (DataManager.Instance._FunctionCanUse(IllusionFunction, haveTip: true)) ChangeUI(EArtifactUIType.EAUT_Fantastic);
    }

    private void ChangeUI(EArtifactUIType page)
    {
        // Must be set first: the buttons, the request sent by ChooseKind and the layout in InitUI
        // all depend on it.
        eType = page;
        if (InstantiateBtn() is { } button) ChooseKind(button);
        InitUI();
    }

    /// <summary>Makes a button for each kind of the page, and gives that of the present kind, or else the first.</summary>
    private SceneObject? InstantiateBtn()
    {
        SceneObject buttons = Kinds.Object;
        // One row stands for each kind. A kind listed with no rows would make First throw, while a
        // page missing from the table gives no buttons.
        ArtifactTemplate[] firsts =
            [.. ArtifactTemplateData.artifactDic.GetValueOrDefault(eType)?.Values.Select(rows => rows.Values.First()) ?? []];
        foreach ((int place, ArtifactTemplate first) in firsts.Index())
        {
            UICommonItem button = Helper.Instance.Instatiate(buttons, buttons.Children[0], place).Get<UICommonItem>()!;
            button.Object.Name = $"{Pages[eType].KindButton}{first.q_type}";
            // ChooseKind reads this id back to find the kind of the button pressed.
            button.SetIndex(first.q_id);
            foreach (Label caption in button.labelList)
            {
                caption.Width = KindCaptionWidth;
                caption.Text = LanguageTemplateData.GetString(first.q_type_name);
            }
        }

        // Buttons left over from a page with more kinds lose their kind names before the grid is
        // cut down to the present count.
        foreach (SceneObject unused in buttons.Children.Skip(firsts.Length)) unused.Name = "item";
        Helper.Instance.ClearGridChild(buttons, firsts.Length);
        Kinds.Arrange();
        // FindIndex gives -1 when the page lacks the present kind, as may happen with kind 4 after
        // the fashions; the first button is then taken.
        return firsts.Length == 0 ? null : buttons.Children[Math.Max(0, Array.FindIndex(firsts, first => first.q_type == curType))];
    }

    private void InitUI()
    {
        bool isLevelPage = eType == EArtifactUIType.EAUT_Artifact;
        bool isFashion = eType == EArtifactUIType.EAUT_Fashion;
        TitleSprite.ShowFitted(Pages[eType].Title);
        Stage.LocalPosition = new Vector3(isLevelPage ? -184 : -106, 0, 0);
        Find("frame/returnBtn").SetActiveScale(eType == EArtifactUIType.EAUT_Fantastic);
        Find("content/btn/line").SetActiveScale(isLevelPage);
        Find("content/model/wardrobeBtn").SetActiveScale(isFashion);
        Find("content/artifact").SetActiveScale(isLevelPage);
        Find("content/artifactFantastic").SetActiveScale(!isLevelPage);
        NameLabel.SetActiveScale(!isFashion);
        // What follows lays out the details pane that only illusions and fashions show. A fashion
        // has its name inside that pane, in place of the one at the model.
        if (isLevelPage) return;

        RightName.SetActiveScale(isFashion);
        Collection.Find("fantasticInfo/top")!.LocalPosition = new Vector3(-35, isFashion ? 181 : 227, 0);
        StarAttributes.Object.GetAbove<ClipPanel>()!.BaseRegion = isFashion ? new Vector4(0, 15, 418, 140) : new Vector4(0, 0, 418, 170);
    }

    private void ChooseKind(SceneObject button)
    {
        if (ArtifactTemplateData.GetTemplate(button.Get<UICommonItem>()!.Index) is not { } first) return;

        // Set before the request goes out, because the answer is accepted only if it matches this
        // kind.
        curType = first.q_type;
        ShowBtnCheck(button);
        if (eType == EArtifactUIType.EAUT_Artifact) OnClickBtnItemEvent(first);
        else if (eType == EArtifactUIType.EAUT_Fantastic) OnClickFantasticBtnItemEvent();
        else OnClickFashionBtnItemEvent();
    }

    private void OnClickFantasticBtnItemEvent() => ReqArtifactMetaMessage(curType);

    private void OnClickFashionBtnItemEvent() => ReqArtifactMessage(curType);

    private void ReqArtifactMessage(int kind)
    {
        new ReqArtifactMessage { type = kind }.SendAndWait(LongestWait);
    }

    private void ResArtifactMessage(ResArtifactMessage msg)
    {
        // The wait ends before the check, so that a late answer for another page still lifts it.
        WindowWaitServer.HideWaitUI();
        // An empty list passes, and so does a record whose id has no template row.
        if (!msg.artifact.TrueForAll(IsOfThisPage)) return;

        // Fashions take the whole list, the main page just its first record; an empty list there
        // means that the kind isn't owned.
        if (eType == EArtifactUIType.EAUT_Fashion) Store(msg.artifact);
        else if (eType == EArtifactUIType.EAUT_Artifact && msg.artifact is [var main, ..]) ShowArtifactInfo(main, isUpdate: false);
        else if (eType == EArtifactUIType.EAUT_Artifact) ShowUnowned();
    }

    /// <summary>False for an answer that comes after the player has turned to another page or kind.</summary>
    private bool IsOfThisPage(Artifact record) =>
        ArtifactTemplateData.FindTemplate(record.id) is not { } row || (row.s_type == (int)eType && row.q_type == curType);

    private void ShowPiece(ArtifactTemplate piece)
    {
        // Remembered so that Show can draw the model again and the buttons know which piece they
        // act on.
        artifactTemplate = piece;
        ShowUIModel(piece.GetModleID(Me.Job, Me.Gender));
        NameLabel.Text = LanguageTemplateData.GetString(piece.GetNameID(Me.Job));
    }

    private void Wear(int wearType)
    {
        // The piece's own page goes along, because MsgManager looks up the main artifact for an
        // illusion and sends nothing if there is none.
        if (artifactTemplate is { } piece) MsgManager.Instance.ReqArtifactWearMessage(wearType, curType, piece.q_id, piece.s_type);
    }
}
