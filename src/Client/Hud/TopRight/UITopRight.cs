namespace Kel;

public sealed partial class UITopRight : UIController
{
    public void OnSetTopRightButList(bool active) { }
    public void UpdateButtons() { }
    public void ShowMiniMap() { }
    public void UpdateLineUI() { }
    public void SetTopRightRootScale(Vector3 scale) { }
    public void SetBattleScorePanle(bool active) { }
    public void SetAutoFight(bool on) { }
}
