namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UITopLeft
{
    public SceneObject? flygoodseffectobj;

    /// <param name="onScreen">1 for its place on the screen; anything else moves it off.</param>
    public void SetPeaceBtn(int onScreen) =>
        pkBtn.LocalPosition = new Vector3(307.7f, onScreen == 1 ? -21.5f : 1000, 0);

    public Vector3 GetPkBtnPostion() => pkBtn.LocalPosition;

    public void ShowFlyGoodsEffect() => flygoodseffectobj?.SetActive(true);
}
