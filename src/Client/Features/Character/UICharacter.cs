using System.Collections;

namespace Kel;

/// <summary>What the character window's back button would leave.</summary>
public enum EReturnType
{
    ERT_DetailInfo = 0,
    ERT_Packback = 1,
    ERT_CharaInfo = 2,
}

/// <summary>One character, the player's own or another's, and the host of the pages in <see cref="CharacterPage"/>.</summary>
[Undrawn("Btn_Currency")]
public sealed partial class UICharacter : WindowSingleton<UICharacter>
{
    private const string Area = "UI_CharacterEquip";
    private const float FigureScale = 178;
    private const float StanceDelay = 0.1f;

    private static readonly Vector3 CurrencyPlace = new(0, 346, 0);
    private static readonly Vector3 FigureFeet = new(0, -166, 0);

    public static EReturnType curUItype;

    /// <summary>Whom it shows; null while it is closed.</summary>
    public RoleObject? role;

    private Label Label_name => field ??= Find<Label>($"{Area}/PlayerName");
    private Label Label_fight => field ??= Find<Label>($"{Area}/fight/fightValue");
    private ModelView Stage => field ??= Find<ModelView>($"{Area}/UIRole");
    private StrongBuf UI_StrongInlayBuf => field ??= Find<StrongBuf>(nameof(UI_StrongInlayBuf));
    private StarBuf UI_StarInlayBuf => field ??= Find<StarBuf>(nameof(UI_StarInlayBuf));
    private StoneBuf UI_StoneInlayBuf => field ??= Find<StoneBuf>(nameof(UI_StoneInlayBuf));

    public bool bShow { get; private set; }

    public RoleObject? roleObject => Stage.Figure;

    // The title window hides it, and changes the strength.
    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        BindSlots();
        Find($"{Area}/LbVip").SetActiveScale(!GameApp.HidesSensitiveUI);
        return base.Init();
    }

    /// <param name="args">The role, the page, and the sub-type and the kind of the item that the bag is to point at.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [var shown, ECharaType page, ..])
        {
            role = shown as RoleObject;
            openType = page;
        }

        if (args is [_, _, int type, int id, ..])
        {
            goodsType = type;
            goodsID = id;
        }

        if (!role.Exists()) role = Player.MainPlayer;

        bShow = true;
        ClosePopups();
        InitBaseData(role);
        InitialUI(role.IsMainRole());
        this.ShowCurrencies(UI_ID_ENUM.UICharacter, CurrencyPlace);
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        if (role is { } shown) ShowFigures(shown);
        if (roleObject is null) ShowCharactorModel();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // Before the base, so that nothing hosted is taken for the window to return to.
        if (bShow)
        {
            UIManager.Instance.HideCurrencyUI();
            ClosePopups();
            ClosePages();
        }

        bShow = false;
        role = null;
        goodsType = 0;
        goodsID = 0;
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Update()
    {
        // The next look at a player replaces the record of the last.
        if (bShow && !role.Exists()) Close();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (role is null) return;

        switch (name)
        {
            case "Btn_CloseMenu": Close(); break;
            case "Btn_BackMenu": GoBack(); break;
            case "title": ShowTitleUI(); break;
            case "Btn_Currency": PanelOf(CharacterPage.All[0])?.Close(); break;
            case "Btn_BuffInfo": UI_StrongInlayBuf.SetData(role); break;
            case "Btn_StarInfo": UI_StarInlayBuf.SetData(role); break;
            case "Btn_StoneInfo": UI_StoneInlayBuf.SetData(role); break;
            case var _ when name.Contains(SlotPrefix): EuqipClick(name); break;
            default: ClickTab(name); break;
        }
    }

    public void ReName(string newName)
    {
        if (role == Player.MainPlayer) Label_name.Text = newName;
    }

    [Hears(nameof(DelegateManager.UpdateCharacterUIFightValue))]
    public void UpdataFight(long fight)
    {
        if (role == Player.MainPlayer) Label_fight.Text = $"{fight}";
    }

    // The forge and the recharge open above this window.
    [Hears(nameof(DelegateManager.StrengthUp))]
    private void OnStrengthened(bool changed, int kind) => OnRaised();

    [Hears(nameof(DelegateManager.OnVipLevelExpChange))]
    private void OnRaised()
    {
        if (role is { } shown) ShowFigures(shown);
    }

    /// <summary>A player has left the game. If it is the shown one, the window keeps its last record and says so.</summary>
    public void OnLeft(RoleObject player)
    {
        if (role != player) return;

        ShowPresence();
        UINormalTips.ShowNormalTip(CharacterText.HasLeft.Format(Markup.Escape(player.DisName)));
    }

    public void ShowCharactorModel()
    {
        if (!role.Exists() || !Stage.Object.IsShown) return;

        Stage.ShowRole(role.Attribute, FigureFeet, FigureScale, figure =>
        {
            figure.WeaponData = role.WeaponData;
            StartRoutine(TakeStance());
        });
    }

    public void UpdeateModelShow()
    {
        if (roleObject is { } figure) figure.WeaponData = role?.WeaponData;
        else ShowCharactorModel();
    }

    private IEnumerator TakeStance() => Helper.DelayToInvokeDo(() =>
    {
        if (roleObject is { Job: (int)EOCCUPATION.OC_WARRIOR, CurStatusBase: { } status }) status.CrossFade(ActionID.SHOW_STAND, 0.05f);
    }, StanceDelay);

    private void InitBaseData(RoleObject shown)
    {
        foreach (EquipPos pos in _slots.Keys) EquipEquipment(pos);
        Label_name.Text = shown.DisName;
        ShowFigures(shown);
        Find<Label>($"{Area}/PlayerId").Text = $"{CharacterText.Id.Format()}{shown.ID}";
        Find($"{Area}/title").SetActiveScale(shown.IsMainRole());
        ShowPresence();
        Stage.Clear();
    }

    /// <summary>What a title, the forge or the recharge may have raised, to which this window leads.</summary>
    private void ShowFigures(RoleObject shown)
    {
        Label_fight.Text = $"{shown.BaseAbility.Fight}";
        Find<Label>($"{Area}/LbVip").Text = $"VIP{shown.VipLevel}";
        Find<Label>($"{Area}/Btn_BuffInfo/Label_Level").Text =
            CharacterText.StrengthButton.Format(Helper.Instance.GetAllEquipStrongLv(shown));
    }

    private void ShowPresence() => Find($"{Area}/Offline").SetActive(role is { isOnLine: false } && !role.IsMainRole());

    private void ClosePopups()
    {
        foreach (Window popup in (ReadOnlySpan<Window>)[UI_StrongInlayBuf, UI_StarInlayBuf, UI_StoneInlayBuf]) popup.Close();
    }

    private void GoBack()
    {
        if (curUItype == EReturnType.ERT_DetailInfo) return;

        Close();
        WindowMain.Instance?.SetSubPanelActive(true, MainSubPanel.UIFountionBtnList);
    }
}
