using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    private const int RoleRename = 1;

    /// <summary>The local player's name has changed, or that of its guild.</summary>
    [MessageHandler]
    public void ResRename(ResRenameMessage msg)
    {
        if (msg.newname == "") return;

        Player player = Player.MainPlayer;
        if (msg.type == RoleRename)
        {
            player.Rename(msg.newname);
            UICharacter.Instance?.ReName(msg.newname);
            return;
        }

        player.UnionBaseInfo.name = msg.newname;
        player.SetUnionBaseInfo(player.UnionBaseInfo);
    }
}
