/*
 * Holds the callbacks that refresh the preview of the next function and report the end of an
 * announcement.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<int>? UpdateFunciotnNotice;
    public static Action<int>? NewFunctionEnd;
}
