namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class WindowEffectCenter
{
    private bool bshowpackagetips;

    /// <summary>The bottom panel says that the bag is full, so this tip is only ever put away.</summary>
    public void ShowPackageTips(bool show)
    {
        if (show == bshowpackagetips) return;

        bshowpackagetips = show;
        Find("PackageTip").SetActive(false);
    }
}
