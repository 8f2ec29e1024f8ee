namespace Kel;

/// <summary>The player's own corner: portrait, PK mode, buffs and the experience pearl.</summary>
[Undrawn("chapter")]
public sealed partial class UITopLeft : UIController
{
    private const string PkButton = "Btn_ShowChoseModel";
    private const string Pearl = "ExperiencePearl";
    private const int PkFunction = 20;
    private const int PearlFull = 2;

    public UIPlayerInfo headui => field ??= Find<UIPlayerInfo>("HeadUI");

    private SceneObject pkBtn => field ??= Find(PkButton);
    private Label pkstatelab => field ??= Find<Label>($"{PkButton}/Label");
    private UIBuff buffObj => field ??= Find<UIBuff>("buff");
    private SceneObject experPearlObj => field ??= Find(Pearl);
    private Slider experPearlSlider => field ??= Find<Slider>($"{Pearl}/experP");
    private Sprite experPearIconSprite => field ??= Find<Sprite>($"{Pearl}/experP/icon");
    private Goods? equipExpPearData;
    private PkStateType _shownMode;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        buffObj.SetBuffRole(Player.MainPlayer);
        DelegateManager.UpdateUIPlayerInfoFightValue ??= headui.UpdateFightValueLabel;
        DelegateManager.PKstatechange = changePKstate;
        changePKstate(0);
        ExperiencePearlUI();
        ShowPKBtnIfUnlocked();
        headui.InitMain();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        DelegateManager.UpdateUIPlayerInfoFightValue -= headui.UpdateFightValueLabel;
    }

    public override void OnDestroy()
    {
        DelegateManager.UpdateUIPlayerInfoFightValue -= headui.UpdateFightValueLabel;
        DelegateManager.PKstatechange -= changePKstate;
        base.OnDestroy();
    }

    // After a reconnect the mode comes with the role's record.
    public override void Update()
    {
        if (_shownMode != Player.MainPlayer.PkStateType) changePKstate(0);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == PkButton) UIManager.Instance.OpenWindow(UI_ID_ENUM.UIPkChange);
        else if (name == "chapter") UIManager.Instance.OpenWindow(UI_ID_ENUM.UIChapter);
        else if (name == Pearl && equipExpPearData is not null)
            UIManager.Instance.ShowGoodsTips(equipExpPearData, ShowType.SHOW_MAIN_UI);
    }

    public void UpdateHpBar() => headui.UpdateHpBar();

    public void ChangeLevel() => headui.UpdateLevel();

    public void changePKstate(int state)
    {
        _shownMode = Player.MainPlayer.PkStateType;
        pkstatelab.Text = PKStateTemplateData.GetPKColor((int)_shownMode);
    }

    /// <summary>Not by its scale, which is the battles' to set.</summary>
    public void ShowPKBtn(bool show) => pkBtn.SetActive(show);

    public void ShowPKBtnIfUnlocked() => ShowPKBtn(DataManager.Instance.FunctionCanUse(PkFunction));

    public void SetShowPKBtnScale(Vector3 scale) => pkBtn.LocalScale = scale;

    /// <summary>Shows or hides what a film for new players goes without.</summary>
    public void FilmUITop(bool show)
    {
        if (show) ShowPKBtnIfUnlocked();
        else ShowPKBtn(false);
        headui.AllowVip(show);
    }

    public void ExperiencePearlUI()
    {
        equipExpPearData = Player.MainPlayer.GetEquip(EquipPos.EXP_BEAD);
        experPearlObj.SetActiveScale(equipExpPearData is not null);
        if (equipExpPearData is null) return;

        UpdateExperiencePearlValue();
        bool isFull = equipExpPearData is { GoodsBaseInfo.q_Equiptype: (int)EquipPos.EXP_BEAD, ExperiencePearState: PearlFull };
        if (isFull) experPearIconSprite.PlayerUIEffect(GlobalConfigTemplateData.GetStr("mainUIExpEffect"));
        else experPearIconSprite.Object.DestroyChildsPool(true);
    }

    public void UpdateExperiencePearlValue()
    {
        if (equipExpPearData?.GoodsBaseInfo is not { } row) return;

        experPearlSlider.Value = row.q_heroexp > 0
            ? (float)Math.Min(equipExpPearData.ExperiencePearlExp, row.q_heroexp) / row.q_heroexp
            : 0;
    }
}
