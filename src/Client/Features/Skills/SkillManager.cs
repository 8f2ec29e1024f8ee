namespace Kel;

/// <summary>The local player's passive skills, and what lies on its keys.</summary>
public sealed partial class SkillManager : Singleton<SkillManager>
{
    /// <summary>Each as the server names it, with its level.</summary>
    public HashSet<string> PassiveSkills { get; } = [];

    public Dictionary<int, int> HotKeys { get; } = [];
}
