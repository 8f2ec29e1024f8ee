namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIRadarMap
{
    public void ClearMap()
    {
        if (tra_flag is not { ChildCount: > 1 }) return;

        foreach (SceneObject mark in tra_flag.GetChildren().Where(mark => mark.Name != "Sprite_main")) mark.Destroy();
    }
}
