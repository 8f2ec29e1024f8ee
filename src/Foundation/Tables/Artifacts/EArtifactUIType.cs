namespace Kel;

/// <summary>The pages of the artifact window.</summary>
public enum EArtifactUIType
{
    EAUT_Artifact = 1,
    EAUT_Fantastic = 2,
    EAUT_Fashion = 3,
}
