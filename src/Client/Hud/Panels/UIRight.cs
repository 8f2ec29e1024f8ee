/*
 * Shows the boss's anger on maps of type AngryBoss, and opens and closes the activity strip
 * together with itself. UpdateAngryUI reads the current map and value afresh on opening and on
 * each MapEntered; other code can call it when the value changes.
 */
namespace Kel;

/// <summary>The right edge: the anger on a boss's map, and with it the strip of activities.</summary>
public sealed class UIRight : UIController
{
    private const int AngerText = 830586;

    private SceneObject angryObj => field ??= Find("angry");
    private Label angryLable => field ??= Find<Label>("angry/value");

    public override void Open(params object?[] args)
    {
        base.Open(args);
        UpdateAngryUI();
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_ActivityNewTip);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_ActivityNewTip, showLastWindow: false);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // A click on the anger explains it in a message, or does nothing while there is no message
        // window.
        if (name == "angry")
            WindowMessageTips.Instance?.ShowMessageTip(LanguageTemplateData.GetString(AngerText), isAutoHight: true);
    }

    [On]
    private void OnMapEntered(MapEntered _) => UpdateAngryUI();

    public void UpdateAngryUI()
    {
        bool isAngerMap = SceneManager.Instance.msgScene.mapType == (int)MapType.AngryBoss;
        angryObj.SetActiveScale(isAngerMap);
        // Off such a map the value is hidden, so its lookup is skipped.
        if (!isAngerMap) return;

        int type = BossTemplateData.GetBossTypeByScene(SceneManager.Instance.CurMapModelID);
        angryLable.Text = NumberTexts.Plain(GameObjectManager.Instance.GetBossAngerValue(type));
    }
}
