/*
 * Holds static callback slots, two of which WindowEffectCenter fills on opening.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<string>? ShowSceneNameEffect;
    public static Action<bool>? CloseEffct;
    public static Action<string>? EffetHideCallBack;
}
