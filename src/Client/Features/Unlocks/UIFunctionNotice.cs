/*
 * Previews the function whose order follows the role's functionId, with icon, texts and model.
 * Open installs ShowNextFunctionNotice as the UpdateFunciotnNotice callback, through which
 * DataManager refreshes the corner when the order moves on; OnDestroy takes it out again. A click
 * opens the tip for the id kept in curIndex. Models arrive through a callback, and cModelid tells
 * which one is still wanted.
 */
namespace Kel;

/// <summary>The corner of the main screen that tells which function unlocks next.</summary>
public sealed class UIFunctionNotice : UIController
{
    private const int NoticeFunction = 200;
    private const int SkillShowType = 2;
    private const int NoModel = -1;

    private SceneObject Content => field ??= Find("Content");
    private Widget Attention => field ??= Find<Widget>("Content/Attention");
    private SceneObject ModelRoot => field ??= Find("Content/ModelSpin/ModelRoot");
    private int curIndex;
    private int cModelid = NoModel;

    /// <summary>
    /// A functionId of 4 gives 5; without a selected role it gives 1.
    /// </summary>
    private static int NextOrder => (GameApp.Account.SelectPlayer?.functionId ?? 0) + 1;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Assigned, not added, so opening again doesn't make one call refresh the corner twice. A
        // handler set before is replaced.
        DelegateManager.UpdateFunciotnNotice = ShowNextFunctionNotice;
        Faults.Guard("预告功能数据异常！！", () => ShowNextFunctionNotice(NextOrder - 1));
    }

    public override void OnDestroy()
    {
        // Removes only this instance's handler; if another notice has taken the place since, that
        // one stays.
        DelegateManager.UpdateFunciotnNotice -= ShowNextFunctionNotice;
        base.OnDestroy();
    }

    /// <param name="order">Not believed: the role's record decides.</param>
    public void ShowNextFunctionNotice(int order) => Faults.Guard("功能预告没有配置！", () =>
    {
        DataManager data = DataManager.Instance;
        // The last condition empties the corner once the role has passed the highest order in the
        // table.
        bool shows = DungeonManager.Instance.CurrentType == 0
            && data.FunctionCanUse(NoticeFunction)
            && FunctionLimitTemplateData.HasOrder(NextOrder);
        Content.SetActive(shows);
        if (!shows) return;

        // The flag lives in DataManager, so further refreshes don't replay the highlight.
        // CheckOrder resets it when the order moves on.
        if (!data.bClickedEffect) Attention.PlayerUIEffect(UIEventSend.NewFunctionEffect, clearAll: true);
        data.bClickedEffect = true;
        SetFunctionData(FunctionLimitTemplateData.GetFunction(NextOrder));
    });

    public override void _OnClick(string name, SceneObject? obj)
    {
        WidgetEffects.Clear(Attention.Object);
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
        Find<Sprite>(isSkill ? "Content/SkillIcon" : "Content/CommonIcon").SpriteName =
            Helper.Instance.GetSKillIconNameByOcc(function.IconName);
        Find<Label>("Content/DesLabel").Text = LanguageTemplateData.GetString(function.TipID);
        Find<Label>("Content/DesLabel2").Text = LanguageTemplateData.GetString(function.FunTipID_top);
        Find<Label>("Content/TitleLabel").Text = FunctionLimitTemplateData.GetFuncName(function, job) ?? "";
        ShowModel(FunctionLimitTemplateData.GetModelID(function, job));
    }

    private void ShowModel(int model)
    {
        Find("Content/ModelSpin").SetActive(model != 0);
        // A model already standing there is kept. One that was requested but hasn't arrived leaves
        // the root empty, so it is requested again, and the callback turns the surplus figure
        // away.
        if (model == 0 || (model == cModelid && ModelRoot.ChildCount > 0)) return;

        // Set before the request, because the callback compares against it.
        cModelid = model;
        Helper.Instance.SetModelSizePos(
            ModelRoot, ModelTemplateData.GetModelName(model), EModelUIType.EMUIT_FunctionNotice);
        // The old figure must go first, since the callback refuses a root that has children.
        ModelRoot.DestroyChildsPool(destroyAllChildren: true);
        ModelManager.Instance.CreateModel(model, figure =>
        {
            // A figure may come too late: if 7 was requested and then 9, the 7 no longer matches
            // cModelid. It also goes back to the pool if the corner is gone or an earlier figure
            // fills the root.
            if (model != cModelid || !this.Exists() || ModelRoot.ChildCount > 0)
            {
                figure.BackPool();
                return;
            }

            figure.SetParentWithLayer(ModelRoot);
            figure.SetLayerRecursively(Layers.UI);
        });
    }
}
