namespace Kel;

public sealed partial class UIManager
{
    /// <param name="bgType">There is one battleground, whatever a link asks for.</param>
    public bool OpenBattleGroundInfoUI(int bgType = 1)
    {
        BattleGroundManager.Instance.BattleType = 1;
        return OpenWindow(UI_ID_ENUM.UIBattleGroundInfo);
    }

    [OpensLink(UI_ID_ENUM.UIBattleGroundInfo)]
    private bool OpenBattleLink(Link _) => OpenBattleGroundInfoUI();
}
