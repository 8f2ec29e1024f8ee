namespace Kel;

/// <summary>The left edge: the trackers, and the count of hits in a row.</summary>
public sealed partial class UILeft : UIController
{
    public UIQuestTrackNew? uiQuestTrack;

    private ComboShow Combo => field ??= Find<ComboShow>("Combo");

    public override bool Init()
    {
        uiQuestTrack = Object.GetBelow<UIQuestTrackNew>(includeInactive: true);
        BindMap();
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        uiQuestTrack?.Open();
        FollowMap(true);
        UpdateChapterBaseUI();
        ChageUIShowUI(update: false);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        FollowMap(false);
    }

    public override void OnDestroy()
    {
        DelegateManager.SetLeftTaskPanelEnable -= SetTaskPanelEnable;
        FollowMap(false);
        base.OnDestroy();
    }

    public void UpdateComboShow() => Combo.UpdateCombo();
}
