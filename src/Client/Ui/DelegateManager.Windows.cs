/*
 * Static callback slots; UINotice, for one, puts its handler for the notices here while open.
 */
using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<SceneObject>? OnEnable;
    public static Action<SceneObject>? OnDisable;
    public static Action<ResNoticeMessage>? ResNoticeMessage;
    public static Action? HideMyProgressBar;
}
