namespace Kel;

/// <summary>What the pages of the rune window share.</summary>
public sealed class RuneManager : Singleton<RuneManager>
{
    /// <summary>Runes of this sub-type are never inlaid, only resolved.</summary>
    public const int RuneEssenceSubType = 1399;

    /// <summary>Set while the page for resolving is shown.</summary>
    public static Action? OnResolveSelectedChange;

    /// <summary>By position, from 1.</summary>
    public readonly SortedDictionary<int, UIRuneInlayHole> RuneInlayHoleDic = [];

    /// <summary>What all inlaid runes give, by type.</summary>
    public readonly OrderedDictionary<int, AttributeStr> TotalAttributeStructDic = [];

    /// <summary>In the order in which they were chosen.</summary>
    public readonly List<UIRuneResolveItem> TobeResolveItemList = [];

    public RuneUiType defaultRuneUiType;
    public bool IsHoleListInitialized;

    /// <summary>The player has seen what is chosen for resolving, and may have changed it.</summary>
    public bool IsResolveListInitialized;

    /// <summary>0 for none.</summary>
    public int CurrentSelectedHolePos;

    /// <summary>Up to this quality runes are chosen for resolving from the start.</summary>
    public int RuneResolveSelectedQuality;

    public UIRuneInlayHole? SelectedHole => RuneInlayHoleDic.GetValueOrDefault(CurrentSelectedHolePos);

    public override void Clear()
    {
        ForgetVisit();
        RuneInlayHoleDic.Clear();
        TotalAttributeStructDic.Clear();
        RuneResolveSelectedQuality = 0;
        base.Clear();
    }

    internal void ForgetVisit()
    {
        defaultRuneUiType = RuneUiType.NULL;
        CurrentSelectedHolePos = 0;
        IsHoleListInitialized = false;
        IsResolveListInitialized = false;
        TobeResolveItemList.Clear();
    }
}
