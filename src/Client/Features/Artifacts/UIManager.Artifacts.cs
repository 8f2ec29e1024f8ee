/*
 * Opens a link's window with its numbers, the second, if there is one, as an EArtifactUIType.
 */
namespace Kel;

public sealed partial class UIManager
{
    [OpensLink(UI_ID_ENUM.UI_Artifact)]
    private bool OpenArtifactLink(Link link)
    {
        object[] args = link.Numbers(most: 3);
        if (args is [_, int kind, ..]) args[1] = (EArtifactUIType)kind;
        return OpenWindow(link.Window, args);
    }
}
