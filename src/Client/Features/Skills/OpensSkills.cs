namespace Kel;

/// <summary>The menu opens the skills at their first page, whichever was shown last.</summary>
public sealed class OpensSkills : FeatureButton
{
    public OpensSkills() => Window = UI_ID_ENUM.UISkill;

    public override void Open() => UserSkillManager.Instance.OpenUI("");
}
