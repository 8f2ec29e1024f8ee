using System.Collections;

namespace Kel;

/// <summary>Remarks from the side, one after another, while play goes on.</summary>
public sealed class UITriggerCase : WindowSingleton<UITriggerCase>
{
    private SceneObject _notice = null!; // bound in Init
    private Sprite _speaker = null!;
    private Label _name = null!;
    private Label _text = null!;
    private SceneObject? _hiddenTip;
    private bool _awaitsShowing;

    /// <summary>The group of lines that the next opening plays.</summary>
    public static int id { get; set; }

    public bool IsSpeaking => _notice is { IsShown: true };

    public override bool Init()
    {
        (_notice, _speaker) = (Find("Notice"), Find<Sprite>("Notice/Image/boss"));
        (_name, _text) = (Find<Label>("Notice/Lb_Name"), Find<Label>("Notice/Lb_Text"));
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        StopAllRoutines();
        _notice.SetActive(false);
        _awaitsShowing = true;
    }

    public override void Update()
    {
        // The remark takes the place of the tip of the automatic modes.
        if (UIOnHookTips.Instance is { Object.ActiveSelf: true } tip) (_hiddenTip = tip.Object).SetActive(false);
        if (!_awaitsShowing) return;

        _awaitsShowing = false;
        StartRoutine(Tell(TriggerCaseTemplateData.GetTriggerCases(id) ?? []));
    }

    public override void OnDisable()
    {
        if (_hiddenTip.Exists()) _hiddenTip.SetActive(true);
        _hiddenTip = null;
    }

    public override void Clear() => Close(showLastWindow: false);

    private IEnumerator Tell(List<TriggerCaseTemplate> lines)
    {
        foreach (TriggerCaseTemplate line in lines)
        {
            _notice.SetActive(false);
            yield return Yielders.WaitForSeconds(line.q_delay_time / 1000f);
            while (Attention.IsMainScreenTakenFrom(Urgency.Aside)) yield return null;

            _speaker.SpriteName = line.q_trigger_icon;
            _name.Text = LanguageTemplateData.GetString(line.q_trigger_name);
            _text.Text = LanguageTemplateData.GetString(line.q_trigger_language);
            SoundManager.Instance.Play2DSound(line.q_trigger_voice);
            _notice.SetActive(true);
            yield return Yielders.WaitForSeconds(line.q_life_span / 1000f);
        }

        Close(showLastWindow: false);
    }
}
