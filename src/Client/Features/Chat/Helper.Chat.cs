/*
 * Turns a chat channel into its display name by passing a language id to Text; a type that isn't
 * listed asks for id 0 instead of throwing.
 */
using com.proto;

namespace Kel;

public sealed partial class Helper
{
    public static string GetChannelName(Protos_ChatType type) => Text(type switch
    {
        Protos_ChatType.WORLD => 740402,
        Protos_ChatType.COMPOSITE => 740403,
        Protos_ChatType.PARTY => 740404,
        Protos_ChatType.GROUP => 740405,
        Protos_ChatType.PRIVATE => 740406,
        Protos_ChatType.SYSTEM => 740407,
        Protos_ChatType.LABA => 740408,
        Protos_ChatType.FACTION => 740409,
        Protos_ChatType.RECRUIT => 701021,
        Protos_ChatType.DROP => 701019,
        _ => 0,
    });
}
