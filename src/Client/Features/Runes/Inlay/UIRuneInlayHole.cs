/*
 * Holds and draws the state of one hole: its position, its lock, the sub-types it takes and the
 * rune in it. SetHoleInfo replaces the whole state and passes any rune on to SetRuneInfo, which is
 * also called alone when only the rune has changed. UIRuneInlay feeds both from server replies,
 * and the bag list and the totals read the properties back.
 */
using com.proto;

namespace Kel;

/// <summary>One hole. It holds the only copy of what the server has said about it.</summary>
public sealed class UIRuneInlayHole : RowController
{
    private Sprite Plate => field ??= Find<Sprite>("bg");
    private Sprite Icon => field ??= Find<Sprite>("icon");
    private SceneObject Plus => field ??= Find("AddIcon");
    private SceneObject Arrow => field ??= Find("UpIcon");
    private SceneObject Lock => field ??= Find("LockIcon");
    private Label Text => field ??= Find<Label>("Text");

    public int HolePos { get; private set; }

    public bool IsUnlock { get; private set; }

    public bool IsInlaid { get; private set; }

    /// <summary>The sub-types that it takes.</summary>
    public List<int> CanInlayTypeList { get; private set; } = [];

    public int InlaidSubType { get; private set; }

    public int InlaidModelId { get; private set; }

    public int InlaidLevel { get; private set; }

    public void SetHoleInfo(RuneHole hole)
    {
        // Wipes the previous state first, so that a hole which has become empty does not keep its
        // old rune.
        Forget();
        HolePos = hole.pos;
        IsUnlock = hole.unLock;
        CanInlayTypeList = hole.runeTypes;
        Lock.SetActiveScale(!IsUnlock);
        Plus.SetActiveScale(IsUnlock);
        // A rune sent with a locked hole is not shown. In an open one, SetRuneInfo hides the plus
        // again.
        if (!IsUnlock) Text.Text = RuneText.HoleLocked.Format(hole.runeLockCondi);
        else if (hole.rune is not null) SetRuneInfo(hole.rune);
    }

    public void SetRuneInfo(Rune rune)
    {
        // Goods without a template still count as inlaid, with sub-type 0, the plate head_ring_q0
        // and no icon name.
        GoodsTemplate? goods = GoodsTemplateData.GetTemplate(rune.modelId);
        IsInlaid = true;
        InlaidSubType = goods?.s_subType ?? 0;
        InlaidModelId = rune.modelId;
        InlaidLevel = rune.level;
        Icon.SetActiveScale(true);
        Plus.SetActiveScale(false);
        Plate.SpriteName = $"head_ring_q{goods?.s_quality ?? 0}";
        Icon.SpriteName = goods?.c_icon ?? "";
        Text.Text = RuneLooks.NameAt(goods?.DisplayName ?? "", rune.level);
    }

    public void SetUpIcon(bool isShown) => Arrow.SetActiveScale(isShown);

    /// <summary>
    /// HolePos and CanInlayTypeList keep their values; IsUnlock being false is enough to keep the
    /// hole from being opened or filled.
    /// </summary>
    internal void Forget()
    {
        IsUnlock = false;
        IsInlaid = false;
        InlaidSubType = 0;
        InlaidModelId = 0;
        InlaidLevel = 0;
        Plate.SpriteName = "head_ring";
        Text.Text = "";
        foreach (SceneObject mark in (SceneObject[])[Icon.Object, Plus, Arrow, Lock]) mark.SetActiveScale(false);
    }
}
