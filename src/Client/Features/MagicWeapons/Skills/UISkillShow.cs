namespace Kel;

/// <summary>The icon of a skill, which opens its tips.</summary>
public sealed class UISkillShow : UIController
{
    private const string Template = "SkillShow";

    private Sprite spr_icon => field ??= Find<Sprite>("Sprite_icon");
    private SceneObject obj_lock => field ??= Find("Sprite_lock");

    public string skillID { get; private set; } = "";

    /// <summary>
    /// Replaces what hangs under the row by an icon for each key. They arrive late, and only those of the
    /// last call are kept.
    /// </summary>
    /// <param name="firstX">Where the first one stands.</param>
    public static void ShowRow(SceneObject row, IEnumerable<string> keys, float scale, float pitch, float firstX = 0)
    {
        row.DestroyChildsPool(destroyAllChildren: true);
        var icons = new SceneObject("Icons", row) { Layer = row.Layer };
        foreach (string key in keys) ModelManager.Instance.CreatePrefab(Template, icon => Place(icon, key));

        void Place(SceneObject icon, string key)
        {
            if (!icons.Exists())
            {
                icon.BackPool();
                return;
            }

            icon.SetParentWithLayer(icons);
            icon.LocalScale = new Vector3(scale);
            icon.LocalPosition = new Vector3(firstX + pitch * icon.SiblingIndex, 0, 0);
            icon.Get<UISkillShow>()!.SetData(key, locked: false);
        }
    }

    /// <summary>A key without a level means the first.</summary>
    public static string WithLevel(string key) => key.Contains('_') ? key : $"{key}_1";

    public void SetData(string key, bool locked)
    {
        TryInit();
        skillID = key;
        obj_lock.SetActive(locked);
        string? icon =
            HeroManager.GetSkillModelBySkillID(key)?.IconName
                ?? PassiveSkillTemplateData.FindTemplate(WithLevel(key))?.q_skillicon;
        if (icon is null) Log.Error($"出现一个在主动和被动技能库中都没有找到的技能，技能ID为 {WithLevel(key)}");
        else spr_icon.SpriteName = icon;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        MagicWeaponManager.Instance.showSkillTipsId = skillID;
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Weapon_Skill_Tips);
    }
}
