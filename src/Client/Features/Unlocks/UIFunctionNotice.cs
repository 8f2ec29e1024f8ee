namespace Kel;

/// <summary>The corner of the main screen that tells which function unlocks next.</summary>
public sealed class UIFunctionNotice : UIController
{
    private const int NoticeFunction = 200;
    private const int SkillShowType = 2;
    private const int NoModel = -1;

    private SceneObject _content = null!; // bound in Init
    private Widget _attention = null!;
    private SceneObject _modelRoot = null!;
    private int curIndex;
    private int cModelid = NoModel;

    private static int NextOrder => (GameApp.Account.SelectPlayer?.functionId ?? 0) + 1;

    public override bool Init()
    {
        (_content, _attention, _modelRoot) = (Find("Content"), Find<Widget>("Content/Attention"), Find("Content/ModelSpin/ModelRoot"));
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        DelegateManager.UpdateFunciotnNotice = ShowNextFunctionNotice;
        Faults.Guard("预告功能数据异常！！", () => ShowNextFunctionNotice(NextOrder - 1));
    }

    public override void OnDestroy()
    {
        DelegateManager.UpdateFunciotnNotice -= ShowNextFunctionNotice;
        base.OnDestroy();
    }

    /// <param name="order">Not believed: the role's record decides.</param>
    public void ShowNextFunctionNotice(int order) => Faults.Guard("功能预告没有配置！", () =>
    {
        DataManager data = DataManager.Instance;
        bool shows = DungeonManager.Instance.CurrentType == 0 && data.FunctionCanUse(NoticeFunction) && FunctionLimitTemplateData.HasOrder(NextOrder);
        _content.SetActive(shows);
        if (!shows) return;

        if (!data.bClickedEffect) _attention.PlayerUIEffect(UIEventSend.NewFunctionEffect, clearAll: true);
        data.bClickedEffect = true;
        SetFunctionData(FunctionLimitTemplateData.GetFunction(NextOrder));
    });

    public override void _OnClick(string name, SceneObject? obj)
    {
        WidgetEffects.Clear(_attention.Object);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIFunctionNoticeTip, curIndex);
    }

    private void SetFunctionData(int id)
    {
        curIndex = id;
        if (FunctionLimitTemplateData.FindTemplate(id) is not { } function) return;

        int job = Player.MainPlayer.Job;
        bool isSkill = function.ShowType == SkillShowType;
        Find("Content/SkillIcon").SetActive(isSkill);
        Find("Content/CommonIcon").SetActive(!isSkill);
        Find<Sprite>(isSkill ? "Content/SkillIcon" : "Content/CommonIcon").SpriteName = Helper.Instance.GetSKillIconNameByOcc(function.IconName);
        Find<Label>("Content/DesLabel").Text = LanguageTemplateData.GetString(function.TipID);
        Find<Label>("Content/DesLabel2").Text = LanguageTemplateData.GetString(function.FunTipID_top);
        Find<Label>("Content/TitleLabel").Text = FunctionLimitTemplateData.GetFuncName(function, job) ?? "";
        ShowModel(FunctionLimitTemplateData.GetModelID(function, job));
    }

    private void ShowModel(int model)
    {
        Find("Content/ModelSpin").SetActive(model != 0);
        if (model == 0 || (model == cModelid && _modelRoot.ChildCount > 0)) return;

        cModelid = model;
        Helper.Instance.SetModelSizePos(_modelRoot, ModelTemplateData.GetModelName(model), EModelUIType.EMUIT_FunctionNotice);
        _modelRoot.DestroyChildsPool(destroyAllChildren: true);
        ModelManager.Instance.CreateModel(model, figure =>
        {
            if (model != cModelid || !_modelRoot.Exists() || _modelRoot.ChildCount > 0)
            {
                figure.BackPool();
                return;
            }

            figure.SetParentWithLayer(_modelRoot);
            figure.SetLayerRecursively(Layers.UI);
        });
    }
}
