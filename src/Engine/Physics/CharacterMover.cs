namespace Kel.Engine;

/// <summary>
/// An upright body that is moved by hand, as in a jump, and that ground, boxes and meshes hold up and stop.
/// </summary>
public sealed class CharacterMover : CapsuleCollider
{
    // What pushes at least this steeply upwards is a floor.
    private const float FloorSlope = 0.6f;
    private const int MostSteps = 256;

    public CharacterMover()
    {
        Radius = 0.3f;
        Center = Vector3.UnitY;
    }

    /// <summary>The layers that it collides with. What only blocks the camera is left out.</summary>
    public int Mask { get; set; } = ~Layers.Mask(Layers.BlockCamera, Layers.UI);

    /// <summary>The mover's last move ended on a floor.</summary>
    public bool IsGrounded { get; private set; }

    /// <summary>
    /// Moves its object, gliding along what is in the way. A mover that doesn't run stays where it is.
    /// </summary>
    public void Move(Vector3 offset)
    {
        if (!IsRunning) return;

        // Short steps keep its axis outside of everything, so that the way out is always known.
        int steps = Math.Clamp((int)MathF.Ceiling(offset.Length() * 2 / Radius), 1, MostSteps);
        for (int i = 0; i < steps; i++)
        {
            Object.Position += offset / steps;
            IsGrounded = false;
            foreach (Collider other in Physics.Colliders)
            {
                if (other.IsTrigger || other is RoundCollider || !Physics.Reaches(other, Mask, Extent)) continue;

                Vector3 push = other.Repel(Shape);
                IsGrounded |= push.Y > FloorSlope * push.Length();
                Object.Position += push;
            }
        }
    }
}
