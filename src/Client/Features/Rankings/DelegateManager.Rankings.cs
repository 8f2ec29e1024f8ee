/*
 * Passes ranking and worship answers on to whoever is listening.
 */
using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<int>? UpdateRankInfo;
    public static Action<ResAdoreInfoMessage>? OnResAdoreInfoMessage;
}
