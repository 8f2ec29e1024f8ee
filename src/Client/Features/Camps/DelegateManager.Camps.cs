/*
 * Holds the callback through which MsgManager passes on camp-choice answers.
 */
using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<ResFactionChoiceMessage>? UpdateResFactionChoiceMessage;
}
