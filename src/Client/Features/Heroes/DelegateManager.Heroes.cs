/*
 * Holds the callbacks through which hero changes reach their listeners; the message handlers
 * invoke them null-conditionally, so one without listeners is skipped.
 */
using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action? TransformPowerChange;
    public static Action<ResSetFightHeroMessage>? OnSetFightHero;
    public static Action<Hero>? OnChangeFightHero;
    public static Action<int>? OnHeroChangeOver;
    public static Action? ShowHero;
}
