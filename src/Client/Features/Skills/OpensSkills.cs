namespace Kel;

/// <summary>The menu opens the skills at their first page, whichever was shown last.</summary>
public sealed class OpensSkills : FeatureButton
{
    public override void Open() => UserSkillManager.Instance.OpenUI("");
}
