using System.Collections;

namespace Kel;

/// <summary>
/// Announces the waiting functions one by one. Each icon flies to its button, and only then is its function unlocked.
/// One routine plays them all, so that no wait of one showing reaches into the next.
/// </summary>
public sealed class UINewFunction : Window
{
    private const int TopRightShowType = 1;
    private const int SkillShowType = 2;
    private const int MenuShowType = 3;
    private const string MenuButton = "btn_bMainMenu";
    private const float FadeSeconds = 0.25f;
    private const float waitTime = 2;
    private const float flyTime = 1;
    private const float LandedScale = 0.7f;

    private Widget Card => field ??= Find<Widget>("BtnAction/Bg");
    private Sprite Icon => field ??= Find<Sprite>("FlyObj/FlyIcon");
    private SceneObject FlyObj => field ??= Find("FlyObj");
    private Vector3 _iconHome;
    private bool isShow;
    private bool _hasPausedTasks;

    private enum ShowcaseText
    {
        NewFunction = 831371,
        BeforeName = 831372,
        NewSkill = 831380,
    }

    private static bool MustWait => Attention.IsTakenFrom(Urgency.Showcase);

    public override bool Init()
    {
        _iconHome = FlyObj.LocalPosition;
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (!isShow) StartRoutine(AnnounceAll());
    }

    public override void OnDisable()
    {
        isShow = false;
        Motions.Kill(Card);

        // The guide of the last function has begun by now, and ends the pause itself.
        if (_hasPausedTasks && !NoviceGuideManager.Instance.IsOnGuiding) Player.MainPlayer.PauseAI(false);
        _hasPausedTasks = false;

        // Whoever has closed the window early must not leave its functions locked. A return to the login
        // has emptied the queue.
        if (Global.Instance.UpdateNewFunctionID.Count > 0) Background.NextFrame(UnlockUnannounced);
    }

    private static void OnEnd(int id)
    {
        DataManager.Instance.SendFunctionValues(id);
        if (FunctionLimitTemplateData.FindTemplate(id) is { } function) DataManager.Instance.CheckOrder(function);
        DelegateManager.NewFunctionEnd?.Invoke(id);
        UIManager.Instance.SetCurFunctionBtnEffect(id);
    }

    private static SceneObject? TargetOf(FunctionLimitTemplate function) => function.ShowType switch
    {
        MenuShowType => UIManager.Instance.GetUIRoot().FindBelow(MenuButton),
        TopRightShowType or SkillShowType => UIManager.Instance.FindFunctionButton(function.functionID),
        _ => null,
    };

    private void UnlockUnannounced()
    {
        while (!isShow && Global.Instance.UpdateNewFunctionID.TryDequeue(out int id)) OnEnd(id);
    }

    private IEnumerator AnnounceAll()
    {
        isShow = true;
        Queue<int> waiting = Global.Instance.UpdateNewFunctionID;
        while (waiting.TryPeek(out int id))
        {
            if (FunctionLimitTemplateData.FindTemplate(id) is { } function) yield return Announce(function);
            else Log.Error($"功能开启配置没有取到：{id}");
            OnEnd(waiting.Dequeue());
        }

        Close(showLastWindow: false);
    }

    private IEnumerator Announce(FunctionLimitTemplate function)
    {
        // The talk of the next quest may arrive a moment after the function. Then the card is shown anew.
        do yield return ShowCard(function);
        while (MustWait);

        Motions.Fade(Card, 0, FadeSeconds);
        yield return Yielders.WaitForSeconds(FadeSeconds);
        if (TargetOf(function) is { Parent.IsShown: true } button)
            yield return DoFly(button);
    }

    private IEnumerator ShowCard(FunctionLimitTemplate function)
    {
        Motions.Kill(Card);
        Card.Alpha = 0;
        FlyObj.SetActive(false);
        while (MustWait || WindowEffectCenter.Instance is { ShowsWords: true }) yield return null;

        if (SceneManager.Instance is { IsMainScene: true, IsInInstance: false })
        {
            _hasPausedTasks = true;
            Player.MainPlayer.PauseAI(true);
        }

        if (function.ShowType == TopRightShowType && !UIManager.Instance.IsShowTopRight)
            WindowMain.Instance?.OnShowRightBtnClick();
        Fill(function);
        Motions.Fade(Card, 1, FadeSeconds);
        for (double end = Time.Now + waitTime; Time.Now < end && !MustWait;) yield return null;
    }

    // The button's place is read in every frame, since its row may still be unfolding.
    private IEnumerator DoFly(SceneObject button)
    {
        Icon.PlayerUIEffect(
            "E_icon_tail", static tail => tail.Get<UISortParticle>()?.infrontOfMe = true, clearAll: true);
        Vector3 start = FlyObj.Position;
        for (float flown = 0; flown < flyTime && button.Exists(); flown += Time.DeltaTime)
        {
            float share = Maths.SmoothStep(0, 1, flown / flyTime);
            FlyObj.Position = Vector3.Lerp(start, button.Position, share);
            FlyObj.LocalScale = new Vector3(Maths.Lerp(1, LandedScale, share));
            yield return null;
        }
    }

    private void Fill(FunctionLimitTemplate function)
    {
        bool isSkill = function.ShowType == SkillShowType;
        string name = FunctionLimitTemplateData.GetFuncName(function, Player.MainPlayer.Job) ?? "";
        Find<Sprite>("BtnAction/Bg/bg/title").SpriteName = isSkill ? "xinjinengjiesuo" : "jiesuoxingongneng";
        Find<Label>("BtnAction/Bg/bg/funame").Text = isSkill ? name : ShowcaseText.BeforeName.Format() + name;
        Find<Label>("BtnAction/Bg/bg/fudesc").Text = (isSkill ? ShowcaseText.NewSkill : ShowcaseText.NewFunction).Format();

        FlyObj.LocalPosition = _iconHome;
        FlyObj.LocalScale = Vector3.One;
        FlyObj.SetActive(true);
        Icon.SpriteName = Helper.Instance.GetSKillIconNameByOcc(function.IconName);
        Icon.PlayerUIEffect("L_UI_jiesuo", clearAll: true);
    }
}
