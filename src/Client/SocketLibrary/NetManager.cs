/*
 * Gives callers the gate connection's surface: Connect only logs a fault, Close does nothing and
 * IsConnect is constantly false.
 */
using Kel;

namespace kel.core;

/// <summary>The connection to the gate.</summary>
public sealed partial class NetManager : MonoSingleton<NetManager>
{
    public Action? offlineCallback;

    public static bool IsConnect => false;

    public static void Connect(string address, int port) => Log.Fault($"There is no connection code yet to reach {address}:{port}");

    public static void Close()
    {
    }
}
