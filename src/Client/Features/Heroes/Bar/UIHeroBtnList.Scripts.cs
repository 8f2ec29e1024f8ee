namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIHeroBtnList
{
    public int GetCanEquipNum() => heroTransBtnDic.Values.Count(button => !button.GetLock() && !button.GetEquip());
}
