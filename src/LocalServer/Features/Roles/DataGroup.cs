namespace Kel.LocalServer;

/// <summary>
/// What a client asks for with <see cref="com.proto.ReqLoadPlayerDataMessage"/>. Each group has its own handler.
/// </summary>
public enum DataGroup
{
    OnEntering = 0,
    Fashion = 10,
    Recharge = 11,
    RechargeWelfare = 12,
    Pills = 13,
    MountCollections = 14,
    Titles = 17,
    Smelting = 18,
    OnFirstMap = 19,
    WorldLevel = 20,
    Escort = 21,
}
