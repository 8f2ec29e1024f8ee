namespace Kel;

/// <summary>An object that the server keeps in step.</summary>
public class MapObject : Component
{
    public long ID { get; set; }

    public Vector3 Position => Object.Position;
}
