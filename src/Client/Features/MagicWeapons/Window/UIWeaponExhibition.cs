/*
 * Shows the name and model of the weapon that MagicWeaponManager.NewWeapon identifies, and plays
 * an opening effect. Open fills the window itself once the base class has opened it, so callers
 * need no second call.
 */
namespace Kel;

/// <summary>Presents the magic weapon that was gained last.</summary>
public sealed class UIWeaponExhibition : Window
{
    private const int OpeningEffect = 5505;

    private Label lab_name => field ??= Find<Label>("Label_name");
    private ModelView tra_model => field ??= Find<ModelView>("Panel_model");

    public override void Open(params object?[] args)
    {
        base.Open(args);
        ShowPanel();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_close") Close();
    }

    private void ShowPanel()
    {
        UIManager.Instance.PlayUIEffect(OpeningEffect, Object, lab_name, new Vector3(0, 100, 0));
        GoodsTemplate? weapon = GoodsTemplateData.FindTemplate(MagicWeaponManager.Instance.NewWeapon);
        // Without a goods template the name is blank and no model is shown.
        lab_name.Text = weapon?.DisplayName ?? "";
        if (weapon is not null)
            tra_model.Show(ModelTemplateData.GetModelName(weapon.c_artModelid), EModelUIType.EMUIT_Weapon);
    }
}
