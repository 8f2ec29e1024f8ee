using System.Collections;

namespace Kel;

/// <summary>Announces the waiting functions one by one. Each icon flies to its button, and only then is its function unlocked.</summary>
public sealed class UINewFunction : Window
{
    private const int SkillShowType = 2;
    private const int MenuShowType = 3;
    private const string MenuButton = "btn_bMainMenu";
    private const int NewFunctionText = 831371;
    private const int NewSkillText = 831380;
    private const float FadeSeconds = 0.25f;
    private const float ShownSeconds = 2;
    private const float FlightSeconds = 0.7f;

    private Widget _card = null!; // bound in Init
    private Sprite _icon = null!;
    private Vector3 _iconHome;
    private bool _isAnnouncing;

    public override bool Init()
    {
        _card = Find<Widget>("Card");
        _icon = Find<Sprite>("FlyIcon");
        _iconHome = _icon.Object.LocalPosition;
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (!_isAnnouncing) StartRoutine(AnnounceAll());
    }

    public override void OnDisable()
    {
        _isAnnouncing = false;
        Motions.Kill(_card);
        Motions.Kill(_icon);
        Motions.Kill(_icon.Object);

        // Whoever has closed the window early must not leave its functions locked. A return to the login has emptied the queue.
        if (Global.Instance.UpdateNewFunctionID.Count > 0) Background.NextFrame(UnlockUnannounced);
    }

    private static void Unlock(int id)
    {
        DataManager.Instance.SendFunctionValues(id);
        if (FunctionLimitTemplateData.FindTemplate(id) is { } function) DataManager.Instance.CheckOrder(function);
        DelegateManager.NewFunctionEnd?.Invoke(id);
        UIManager.Instance.SetCurFunctionBtnEffect(id);
    }

    private static SceneObject? TargetOf(FunctionLimitTemplate function) => function.ShowType == MenuShowType
        ? UIManager.Instance.GetUIRoot().FindBelow(MenuButton)
        : UIManager.Instance.FindFunctionButton(function.functionID);

    private void UnlockUnannounced()
    {
        while (!_isAnnouncing && Global.Instance.UpdateNewFunctionID.TryDequeue(out int id)) Unlock(id);
    }

    private IEnumerator AnnounceAll()
    {
        _isAnnouncing = true;
        Queue<int> waiting = Global.Instance.UpdateNewFunctionID;
        while (waiting.TryPeek(out int id))
        {
            if (FunctionLimitTemplateData.GetTemplate(id) is { } function) yield return Announce(function);
            Unlock(waiting.Dequeue());
        }

        Close(showLastWindow: false);
    }

    private IEnumerator Announce(FunctionLimitTemplate function)
    {
        Fill(function);
        (_card.Alpha, _icon.Alpha) = (0, 1);
        (_icon.Object.LocalPosition, _icon.Object.LocalScale) = (_iconHome, Vector3.One);
        Motions.Fade(_card, 1, FadeSeconds);
        _icon.PlayerUIEffect("L_UI_jiesuo");
        yield return Yielders.WaitForSeconds(ShownSeconds);

        Motions.Fade(_card, 0, FadeSeconds);
        if (TargetOf(function) is { Parent.IsShown: true } button)
        {
            Motions.Move(_icon.Object, button.Position, FlightSeconds);
            Motions.Scale(_icon.Object, new Vector3(0.6f), FlightSeconds);
            yield return Yielders.WaitForSeconds(FlightSeconds);
        }

        Motions.Fade(_icon, 0, FadeSeconds);
        yield return Yielders.WaitForSeconds(FadeSeconds + FrameLoop.DrivenStep);
    }

    private void Fill(FunctionLimitTemplate function)
    {
        bool isSkill = function.ShowType == SkillShowType;
        _icon.SpriteName = Helper.Instance.GetSKillIconNameByOcc(function.IconName);
        Find<Sprite>("Card/title").SpriteName = isSkill ? "xinjinengjiesuo" : "jiesuoxingongneng";
        Find<Label>("Card/funame").Text = FunctionLimitTemplateData.GetFuncName(function, Player.MainPlayer.Job) ?? "";
        Find<Label>("Card/fudesc").Text =
            LanguageTemplateData.GetString(function.FunTipID != 0 ? function.FunTipID : isSkill ? NewSkillText : NewFunctionText);
    }
}
