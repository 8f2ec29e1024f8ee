using com.proto;

namespace Kel;

// Common widgets, the novice guide and the login.
public sealed partial class DelegateManager
{
    public static Action<int>? OnTriggerNoviceGuide;
    public static Action? OnNoviceGuideListenner;
    public static Action? OnNoviceGuideTargetObjectUnreachable;
    public static Action? OnNoviceGuideCollider;
    public static Action<SceneObject>? OnEnable;
    public static Action<SceneObject>? OnDisable;
    public static Action<ResNoticeMessage>? ResNoticeMessage;

    public static Action<CreateRole>? OnCreatedRoleModel;
    public static Action<Goods>? CheckTableGoods;

    public static Action? OnNoviceGuideOver;
}
