namespace Kel;

/// <summary>A chest. It is gone the moment that it has been emptied, and its menu with it.</summary>
public sealed class Box : FixedMonster
{
    public override void OnDeath(float time)
    {
        base.OnDeath(time);
        CloseOwnMenu();

        // The record that killed it is still being applied.
        Object.SetActive(false);
        DelayDestroy(0);
    }

    public override void OnModelDestroy(SceneObject? old)
    {
        base.OnModelDestroy(old);
        CloseOwnMenu();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        CloseOwnMenu();
    }

    private void CloseOwnMenu()
    {
        bool isOwn = QuestManager.Instance.Exists() && QuestManager.Instance.SelectObjectMenuMessage?.mapObjectID == ID;
        if (isOwn) UIManager.Instance.CloseWindow(UI_ID_ENUM.UINPCTalk);
    }
}
