namespace Kel.Engine;

/// <summary>Sends the drags and the wheel on and below its object to a scroll area that isn't above it.</summary>
public sealed class DragLink : Component
{
    public ScrollArea? Area { get; set; }
}
