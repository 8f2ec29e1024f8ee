/*
 * Plays the remarks of the group in the static id, one by one. Open only resets the window and
 * raises a flag; the next Update starts Tell, which delays, waits for a free main screen, shows
 * each line and closes the window at the end.
 */
using System.Collections;

namespace Kel;

/// <summary>Remarks from the side, one after another, while play goes on.</summary>
public sealed class UITriggerCase : WindowSingleton<UITriggerCase>
{
    private const float SecondsWorthSaying = 8;

    private SceneObject Notice => field ??= Find("Notice");
    private Sprite Speaker => field ??= Find<Sprite>("Notice/Image/boss");
    private Label NameLabel => field ??= Find<Label>("Notice/Lb_Name");
    private Label Text => field ??= Find<Label>("Notice/Lb_Text");
    private bool _awaitsShowing;

    /// <summary>The group of lines that the next opening plays.</summary>
    public static int id { get; set; }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Ends a Tell left from an earlier opening, so that two groups never write to the same
        // labels.
        StopAllRoutines();
        Notice.SetActive(false);
        _awaitsShowing = true;
    }

    /// <summary>
    /// Between remarks the notice is hidden, so the open window claims no attention then.
    /// </summary>
    public override bool HasAttentionFrom(SceneObject? asking) => Notice.IsShown;

    public override void Update()
    {
        if (!_awaitsShowing) return;

        _awaitsShowing = false;
        // A null result becomes an empty list, and Tell then closes the window at once.
        StartRoutine(Tell(TriggerCaseTemplateData.GetTriggerCases(id) ?? []));
    }

    public override void Clear() => Close(showLastWindow: false);

    private IEnumerator Tell(List<TriggerCaseTemplate> lines)
    {
        foreach (TriggerCaseTemplate line in lines)
        {
            Notice.SetActive(false);
            // Table times are in milliseconds: 1500 waits 1.5 seconds.
            yield return Yielders.WaitForSeconds(line.q_delay_time / 1000f);

            // A remark on what is happening comes too late after it, and what follows would answer nothing.
            double over = Time.Now + SecondsWorthSaying;
            while (Attention.IsMainScreenTakenFrom(Urgency.Aside)) yield return null;
            // A screen taken for 9 seconds drops this line and the rest of the group.
            if (Time.Now > over) break;

            Speaker.SpriteName = line.q_trigger_icon;
            NameLabel.Text = LanguageTemplateData.GetString(line.q_trigger_name);
            Text.Text = LanguageTemplateData.GetString(line.q_trigger_language);
            SoundManager.Instance.Play2DSound(line.q_trigger_voice);
            Notice.SetActive(true);
            yield return Yielders.WaitForSeconds(line.q_life_span / 1000f);
        }

        Close(showLastWindow: false);
    }
}
