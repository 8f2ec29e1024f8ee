namespace Kel;

/// <summary>The tracker in the main window's left panel, which a dungeon or a wedding feast takes over.</summary>
public sealed class UIQuestTrackNew : UIController
{
    public UIDungeonLeft? uiDungeon;
    public UIMarrying? uiMarring;

    public override bool Init()
    {
        uiDungeon = Object.GetBelow<UIDungeonLeft>(includeInactive: true);
        uiMarring = Object.GetBelow<UIMarrying>(includeInactive: true);
        return base.Init();
    }

    public void OpenMarringUI(bool open) => uiMarring?.SetActive(open);
}
