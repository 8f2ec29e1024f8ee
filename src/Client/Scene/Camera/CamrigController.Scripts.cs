namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial class CamrigController
{
    // The rig frames the player alone, so what quests, fights and films tell it of others changes nothing.
    public void SetVirtualCameraNoise(VirtualCamera camera) { }

    public void SetPlayerPos(Vector3 position) { }

    public void SetMonsterPos(SceneObject monster) { }
}
