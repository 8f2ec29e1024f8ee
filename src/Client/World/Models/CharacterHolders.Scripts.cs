namespace Kel;

/// <summary>The bones of each mesh of a character, by the mesh's name.</summary>
public sealed class BoneHolder : EngineObject
{
    public Dictionary<string, string[]> bones = [];
}

/// <summary>A worn piece with the bones that move it.</summary>
public sealed class EquipHolder : EngineObject
{
    public string[] bones = [];
    public Mesh? mesh;
    public Material? mat;
}

public sealed class CharacterElement
{
    public string meshName = "";
    public string[] bones = [];
}

public sealed class CharacterElementHolder : EngineObject
{
    public List<CharacterElement> content = [];
}
