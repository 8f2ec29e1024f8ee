namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial class MonsterHUDHead
{
    public virtual void NoneQuestIcon()
    {
        EnsureInit();
        uiNpcIcon.SpriteName = "";
    }

    public virtual void SetHeadIconScaleandPos(Vector3 scale, Vector3 position)
    {
        EnsureInit();
        uiNpcIcon.Object.LocalScale = scale;
        uiNpcIcon.Object.LocalPosition = position;
    }
}
