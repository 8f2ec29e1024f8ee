namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial class GameBaseObject
{
    public virtual void HideAllModel(bool hide) => HideModel(hide);
}
