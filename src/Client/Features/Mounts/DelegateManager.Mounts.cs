/*
 * Holds the static callbacks that carry news about mounts from the message handlers to their
 * listeners.
 */
using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action? OnMountInfoMessage;
    public static Action<ResMountQHMessage>? OnMountRiseStarMessage;
    public static Action<ResMountQHMessage>? OnMountEquipRiseStarMessage;
    public static Action? OnMainPlayerDownMount;
}
