/*
 * Holds what role creation shows for an occupation, keyed by q_professionid. Those ids have to
 * match the numbers of EOCCUPATION, because the typed lookup merely casts the enum value and hands
 * it to the inherited lookup by int.
 */
namespace Kel;

/// <summary>An occupation as role creation shows it.</summary>
[ConfigStructAttr]
public sealed class CreateTemplate : ITemplate<int>
{
    public int q_professionid;
    public bool q_active;
    public bool q_PreviewCreate;
    [NameId] public int q_profession_name;
    public string q_portrait_Name = "";
    [Holds("Sprite")] public string q_icon_name = "";
    [TextId] public int q_introduce;
    public string q_icon_describe = "";
    public string q_profession_point = "";
    public int q_Hpstar;
    public int q_defstar;
    public int q_atkstar;
    [Holds("Model")] public int q_modelid_Name;
    [Holds("Model")] public int q_modelid_female_Name;
    [Holds("Sprite")] public string q_headicon_male = "";
    [Holds("Sprite")] public string q_headicon_famale = "";
    public string q_AnimatorMale = "";
    public string q_AnimatorFemale = "";
    [Holds("Model")] public int q_weapon;
    [Holds("SkillId")] public int q_skill_id;
    public string q_head = "";
    [Holds("Sprite")] public string q_icon_name_check = "";
    [TextId] public int q_introduceTitle;
    public string q_dialogueMale = "";
    public string q_dialogueFemal = "";
    public string q_skillpreview = "";
    public int q_defaultSex;
    public bool q_showSex;
    public bool q_maleOpen;
    public bool q_femaleOpen;
    public float q_cameraheight;

    public int GetKey() => q_professionid;
}

public sealed class CreateTemplateData : TemplateDict<int, CreateTemplate>
{
    /// <summary>
    /// The cast picks the inherited int overload; without it the method would call itself forever.
    /// OC_MAGE, for example, finds the row whose q_professionid is 3, and the result is null when
    /// the table has no such row.
    /// </summary>
    public static CreateTemplate? GetTemplate(EOCCUPATION occ) => GetTemplate((int)occ);
}
