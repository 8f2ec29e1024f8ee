/*
 * Adds static callbacks for character data, null while nobody listens.
 */
using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<long>? UpdateCharacterUIFightValue;
    public static Action? UpdatePlayerData;
    public static Action<ResWorldLevelMessage>? WorldLevelAction;
}
