namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIQuestTrackNew
{
    public void showDungeonLeft(bool show) => Turn(show ? PanelType.DungeonPanel : PanelType.TaskPanel);

    public void OpenMarringUI(bool open) => Turn(open ? PanelType.Marring : PanelType.TaskPanel);

    public void ShowTianYiBattleLeft() => ShowPanel(PanelType.TianYiBattle, isBoss: false);

    public void ShowLuanDOuBattleLeft() => ShowPanel(PanelType.LuanDouBattle, isBoss: false);

    public void moveGoIn() => Slide(away: true);

    /// <summary>Slides back onto the screen, with a fresh list.</summary>
    public void SetQuestTrackOut()
    {
        if (Object.IsActiveSelf()) moveGoOut();
        showQuest();
    }

    /// <summary>Lets the list alone come in from the left.</summary>
    public void PanelMove()
    {
        const float Distance = 519;
        RePositonPanel();
        SceneObject list = Find("UIS");
        Motions.Kill(list);
        list.LocalPosition = _listAt - Vector3.UnitX * Distance;
        Motions.MoveLocal(list, _listAt, SlideSeconds);
    }

    public void ResetLeftQuest() => MsgManager.Instance.SendQuestNotGet(QuestAskType.QUEST_COUNT);
}
