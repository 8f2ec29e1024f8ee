using System.Collections;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UICharacter
{
    public void ShowFashionUI() => ShowPage(ECharaType.ECT_FASHION);

    public void ShowCompoundUI() => ShowPage(ECharaType.ECT_COMPOUND);

    public void ShowPeakednessUI() => ShowPage(ECharaType.ECT_Peakedness);

    public void ShowCompareUI() => ShowPage(ECharaType.ECT_Compare);

    /// <summary>A routine that turns the bag to the shop as soon as it exists.</summary>
    public static IEnumerator StayPackage()
    {
        while (UIPackage.Instance is null) yield return null;
        UIPackage.Instance.OpenShop(firstOpen: true);
    }
}
