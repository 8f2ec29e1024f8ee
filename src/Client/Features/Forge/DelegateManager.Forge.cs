/*
 * Carries the forge's signals as static callbacks, null while nobody listens. Methods marked Hears
 * name the one they answer, as UICompound does for AddCompoundMat.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<bool, int>? StrengthUp;
    public static Action<bool>? StrengthUpItem;
    public static Action? UpdateRecastInfo;
    public static Action<int>? UpdateUpStarInfo;
    public static Action<int, long>? UpdateInlayInfo;
    public static Action<Goods>? AddCompoundMat;
    public static Action<SceneObject>? RemoveCompoundMat;
    public static Action<Goods>? AddResolveGoods;
    public static Action<bool>? StrenthResult;
}
