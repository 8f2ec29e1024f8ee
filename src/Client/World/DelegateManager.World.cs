/*
 * Keeps static callback slots for the world; each is null until assigned.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action? OnMainPlayerJumpEnd;
    public static Action? CancelAutoJumpOnDragJoystick;
    public static Action? UpdateBuffList;
}
