namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UITopRight
{
    /// <summary>Buttons whose names begin so belong to the list, and end when they leave it.</summary>
    private const string OwnedPrefix = "Btn_Act_";

    /// <summary>In server time.</summary>
    public long BattleEndTime => BattleScorePanel.EndTime;

    public SceneObject? checkActive(string name) => listActive.Find(button => button.Name == name);

    public void ClearAllTopRight()
    {
        foreach (SceneObject button in listActive.FindAll(IsOwned))
        {
            listActive.Remove(button);
            button.Destroy();
        }
    }

    public void DelActiveInList(SceneObject button)
    {
        int index = listActive.FindIndex(listed => listed.Name == button.Name);
        if (index < 0) return;

        listActive.RemoveAt(index);
        PlaceActivities(from: index);
        if (IsOwned(button)) button.Destroy();
    }

    private static bool IsOwned(SceneObject button) => button.Name.StartsWith(OwnedPrefix, StringComparison.Ordinal);

    /// <summary>Ignored: the map's kind and the folding decide which way out is shown.</summary>
    public void SetLeaveDungeonBtnActive(bool active) { }

    /// <inheritdoc cref="SetLeaveDungeonBtnActive"/>
    public void SetExitStationBtnActive(bool active) { }
}
