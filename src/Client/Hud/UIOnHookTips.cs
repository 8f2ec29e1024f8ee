namespace Kel;

/// <summary>Says what the player is doing by itself.</summary>
public sealed class UIOnHookTips : WindowSingleton<UIOnHookTips>
{
    private const int FindingPathText = 1110044;
    private const int FightingText = 1110045;

    private SceneObject _notice = null!;
    private Label _label = null!;

    public override bool Init()
    {
        _notice = Find("Notice");
        _label = Find<Label>("Notice/Label");
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        WindowMain.Instance?.SetparentMain(Object, MainSubPanel.UIBottom);
        base.Open(args);
    }

    public override void Clear() => SetAutoIcon(AutoState.None);

    public void SetAutoIcon(int state)
    {
        _notice.SetActiveScale(AutoState.IsOnHook(state));
        _label.Text = LanguageTemplateData.GetString(state == AutoState.Fight ? FightingText : FindingPathText);
    }
}
