/*
 * Holds static film callbacks that stay null until assigned, hence null-conditional invokes.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<float>? OnFilmbg;
    public static Action<float>? OnFilmbgToBlack;
    public static Action? OnStartMovieFindTarget;
}
