/*
 * Holds the films, keyed by q_Index and not by q_GroupID, so rows may share a group id while each
 * needs an index of its own. The table adds no lookups beyond those of TemplateDict.
 */
namespace Kel;

/// <summary>A film, what starts it and which one follows.</summary>
[ConfigStructAttr]
public sealed class MovieTemplate : ITemplate<int>
{
    public int q_GroupID;
    public int q_Index;
    public string q_MovieName = "";
    public int q_Trigger;
    public int q_count;
    public string q_NextMovieName = "";
    [Holds("Map")] public int q_SceneID;
    public int q_Fading;
    public int q_Rotation;
    public int q_talkId;
    public int q_hasmovie;
    public float q_nextDelay;

    public int GetKey() => q_Index;
}

public sealed class MovieTemplateData : TemplateDict<int, MovieTemplate>;
