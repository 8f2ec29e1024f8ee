namespace Kel;

public sealed partial class UITopLeft : UIController
{
    public void UpdateHpBar() { }
    public void ChangeLevel() { }
    public void SetShowPKBtnScale(Vector3 scale) { }
}
