using com.proto;

namespace Kel;

/// <summary>One hole. It holds the only copy of what the server has said about it.</summary>
public sealed class UIRuneInlayHole : RowController
{
    private Sprite _plate = null!; // bound in Init
    private Sprite _icon = null!;
    private SceneObject _plus = null!;
    private SceneObject _arrow = null!;
    private SceneObject _lock = null!;
    private Label _text = null!;

    public int HolePos { get; private set; }

    public bool IsUnlock { get; private set; }

    public bool IsInlaid { get; private set; }

    /// <summary>The sub-types that it takes.</summary>
    public List<int> CanInlayTypeList { get; private set; } = [];

    public int InlaidSubType { get; private set; }

    public int InlaidModelId { get; private set; }

    public int InlaidLevel { get; private set; }

    public override bool Init()
    {
        _plate = Find<Sprite>("bg");
        _icon = Find<Sprite>("icon");
        _plus = Find("AddIcon");
        _arrow = Find("UpIcon");
        _lock = Find("LockIcon");
        _text = Find<Label>("Text");
        return base.Init();
    }

    public void SetHoleInfo(RuneHole hole)
    {
        Forget();
        (HolePos, IsUnlock, CanInlayTypeList) = (hole.pos, hole.unLock, hole.runeTypes);
        _lock.SetActiveScale(!IsUnlock);
        _plus.SetActiveScale(IsUnlock);
        if (!IsUnlock) _text.Text = RuneText.HoleLocked.Format(hole.runeLockCondi);
        else if (hole.rune is not null) SetRuneInfo(hole.rune);
    }

    public void SetRuneInfo(Rune rune)
    {
        GoodsTemplate? goods = GoodsTemplateData.GetTemplate(rune.modelId);
        (IsInlaid, InlaidSubType, InlaidModelId, InlaidLevel) = (true, goods?.s_subType ?? 0, rune.modelId, rune.level);
        _icon.SetActiveScale(true);
        _plus.SetActiveScale(false);
        (_plate.SpriteName, _icon.SpriteName) = ($"head_ring_q{goods?.s_quality ?? 0}", goods?.c_icon ?? "");
        _text.Text = RuneLooks.NameAt(goods?.DisplayName ?? "", rune.level);
    }

    public void SetUpIcon(bool isShown) => _arrow.SetActiveScale(isShown);

    internal void Forget()
    {
        (IsUnlock, IsInlaid, InlaidSubType, InlaidModelId, InlaidLevel) = (false, false, 0, 0, 0);
        (_plate.SpriteName, _text.Text) = ("head_ring", "");
        foreach (SceneObject mark in (SceneObject[])[_icon.Object, _plus, _arrow, _lock]) mark.SetActiveScale(false);
    }
}
