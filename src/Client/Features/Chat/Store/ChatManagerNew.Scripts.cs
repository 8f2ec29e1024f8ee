using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class ChatManagerNew
{
    public static bool GetStringInGoods(GoodsInfo info, string str) => LinkText(info) == str;
}
