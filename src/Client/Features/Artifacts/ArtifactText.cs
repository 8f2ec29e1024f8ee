/*
 * Gives the artifact windows their text ids, which Format turns into words.
 */
namespace Kel;

public enum ArtifactText
{
    Use = 700855,
    Level = 700928,
    Grade = 700943,
    ElixirLimit = 700957,
    NotOpenYet = 720245,
    TopStar = 1190201,
}
