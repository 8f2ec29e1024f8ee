/*
 * Stores position and clip offset on creation, for InitPanelPos to put back together.
 */
namespace Kel;

/// <summary>Remembers where its scrolled panel started.</summary>
public sealed class ResetPanelPosition : Component
{
    private (Vector3 Position, Vector2 Offset)? _start;

    public override void OnCreate() => _start = (Object.LocalPosition, Get<ClipPanel>()?.Offset ?? default);

    public void InitPanelPos()
    {
        // Before OnCreate has run there is no start, and nothing moves.
        if (_start is not var (position, offset)) return;

        Get<ScrollArea>()?.Stop();
        Object.LocalPosition = position;
        Get<ClipPanel>()?.Offset = offset;
        Get<Spring>()?.Target = position;
    }
}
