using com.proto;

namespace Kel;

/// <summary>The heroes that the local player can turn into.</summary>
public sealed partial class HeroManager : Singleton<HeroManager>
{
    // LATER(heroes): the setter raises DelegateManager.TransformPowerChange
    /// <summary>What a change into a hero is paid with.</summary>
    public long TransformPower { get; set; }

    public IReadOnlyList<Hero> Heroes { get; set; } = [];
}
