using com.proto;

namespace Kel.LocalServer;

/// <summary>Tells those who have never charged of the gifts for it: by a line of the chat, which covers nothing.</summary>
public sealed class FirstChargeNewsFeature : Feature
{
    private const int News = 71;

    private int[] Levels => Server.Setting("shouchongdengji").Numbers();

    [On]
    private void OnLevelGained(LevelGained gained)
    {
        Character character = gained.Character;
        if (character.Player is not { } player || character.Charges.Charged > 0 || Server.Get<DocumentsFeature>().HidesSensitiveUI) return;

        if (Array.Exists(Levels, level => gained.From < level && level <= character.Level))
        {
            ChatFeature.Deliver(ChatFeature.Link(Protos_ChatType.SYSTEM, News, target: null, []), [player]);
        }
    }
}
