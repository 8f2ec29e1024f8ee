/*
 * Shows portrait, name, level and health of UIManager's SelectObject, and plays the effect with a
 * map's name. Init finds the controls and hides the head; ShowSelectHeadInfo fills and shows it,
 * UpdateHp refreshes only the health, and HideHeadInfo or Clear hides it. The target is read from
 * UIManager at each call and not kept here.
 */
namespace Kel;

/// <summary>The head of the selected object, and the effect with a map's name.</summary>
public sealed class UITopInfo : UIController
{
    private const float NameEffectSeconds = 3;
    private static readonly Vector3 NameEffectPlace = new(0, -250, 0);

    private SceneObject obj_headUI = null!;
    private Sprite spr_head = null!;
    private Sprite spLevelBg = null!;
    private Label lab_level = null!;
    private Label lab_name = null!;
    private Label lab_hp = null!;
    private Slider _health = null!;

    public override bool Init()
    {
        obj_headUI = Find("Objeact_headUI");
        spr_head = Find<Sprite>("Objeact_headUI/Sprite_head");
        spLevelBg = Find<Sprite>("Objeact_headUI/Sprite_leve_plate");
        lab_level = Find<Label>("Objeact_headUI/Label_level");
        lab_name = Find<Label>("Objeact_headUI/Label_name");
        lab_hp = Find<Label>("Objeact_headUI/Label_hp");
        _health = Find<Slider>("Objeact_headUI/BloodBar");
        // Comes after the finds, because it uses obj_headUI.
        HideHeadInfo();
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        DelegateManager.ShowSceneNameEffect = ShowSceneNameEffect;
        base.Open(args);
    }

    public override void Clear() => HideHeadInfo();

    public override void OnDestroy()
    {
        // Unhooked here and not on closing, so the effect's handler stays from the first Open
        // until the panel is destroyed.
        DelegateManager.ShowSceneNameEffect -= ShowSceneNameEffect;
        base.OnDestroy();
    }

    public void ShowSelectHeadInfo()
    {
        // For no target, or one that is neither player nor monster, the head stays as it is;
        // hiding it is the caller's task.
        if (UIManager.Instance.SelectObject is not { } target || target.Type is not (ObType.Player or ObType.Monster)) return;

        string portrait = target.GetHeadIcon();
        // Without a portrait the method ends before anything is changed.
        if (PackedText.IsNone(portrait)) return;

        obj_headUI.SetActiveScale(true);
        (spr_head.SpriteName, lab_name.Text) = (portrait, target.DisName);
        Helper.SetLevelAndBg(target.Level, lab_level, spLevelBg);
        UpdateHp();
    }

    public void HideHeadInfo() => obj_headUI.SetActiveScale(false);

    public void UpdateHp()
    {
        // With nothing selected the last values remain. Otherwise 350 of 1000 reads "350/1000",
        // while the bar takes the target's own curHpBarValue.
        if (UIManager.Instance.SelectObject is not { } target) return;

        _health.Value = target.curHpBarValue;
        lab_hp.Text = $"{target.CurHpValue}/{target.CurMaxHpValue}";
    }

    private void ShowSceneNameEffect(string effectName) =>
        UIManager.Instance.PlayUIEffect(effectName, Object, Get<Widget>(), NameEffectPlace, Vector3.One, true, null, NameEffectSeconds);
}
