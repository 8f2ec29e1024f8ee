namespace Kel.Engine;

/// <summary>Something that draws without being a renderer on a scene object.</summary>
public interface IDrawSource
{
    /// <summary>Called for each camera in each frame that is drawn.</summary>
    void Collect(Camera camera, DrawList list);
}
