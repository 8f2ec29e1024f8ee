/*
 * Shows an escort's rewards on arrival and hands its quest in. Open finds the template by the
 * finishing quest's id, and UpdateUI draws from it and from the number of escorts left. A click on
 * either button sends the hand-in before the window closes, and only then may btn_ok lead on to
 * the escort activity.
 */
namespace Kel;

/// <summary>At an escort's end. Both buttons hand it in; one also leads back for the next.</summary>
public sealed class UIEscortConfirm : Window
{
    internal const int EscortActivity = 1026;

    private EscortTemplate? templateData;

    /// <param name="args">The id of the escort's quest.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Anything but an int as first argument gives null: no rewards are shown, and a click logs
        // an error in place of handing in.
        templateData = args is [int quest, ..] ? EscortTemplateData.GetTemplateByFinishQuestID(quest) : null;
        UpdateUI();
    }

    public void UpdateUI()
    {
        int left = GameObjectManager.Instance.EscortsLeft;
        UIEscort.ShowRewards(Find("goodsGrid"), templateData);
        Find<Label>("Label_desc1").Text = QuestText.EscortArrived.Format(UIEscort.IsDoubleTime ? "[ffe400]200%[-]" : "[00ff00]100%[-]");
        Find<Label>("Label_desc2").Text = left > 0 ? QuestText.EscortAgain.Format(left) : "";
        Find("Grid/btn_ok").SetActiveScale(left > 0);
        // With escorts left, the two buttons mirror each other: btn_ok at x 100 puts this one at
        // -100. With none left, btn_ok is hidden and this one moves to the centre.
        Find("Grid/btn_canel").LocalPosition = left > 0 ? -Find("Grid/btn_ok").LocalPosition : default;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name is not ("btn_ok" or "btn_canel")) return;

        if (templateData is null) Log.Error($"{UIEscort.DataFault}no such escort");
        else
        {
            MsgManager.Instance.SendMenuQuest(
                new() { modelID = templateData.q_deliverquest, id = UIEscort.NpcId(templateData.q_delivernpc) });
        }

        Close();
        if (name == "btn_ok") TakeActive();
    }

    /// <summary>Leads to where escorts begin.</summary>
    public void TakeActive() => Activities.TakePart(ActivityTemplateData.FindTemplate(EscortActivity));
}
