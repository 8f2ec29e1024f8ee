namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class ItemQuestList
{
    private const float Pitch = 73.6f;

    public void Hide()
    {
        quest = null;
        Object.SetActiveScale(false);
    }

    public void SetTf(int index) => Object.LocalPosition = new Vector3(0, -Pitch * index, 0);
}

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIQuestDetail
{
    public void SetCurData(Quest? quest)
    {
        if (quest is not null) InitCurData(quest);
    }
}
