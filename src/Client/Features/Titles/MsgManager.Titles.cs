/*
 * Sends the player's wish to wear or take off a title, and changes no local state itself.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <param name="type"><see cref="TitleWish"/>.</param>
    public void ReqShowOrHideTitle(int titleId, int type)
    {
        var request = new ReqShowOrHideTitleMessage { titleid = titleId, type = type };
        request.Send();
        Log.Info($"发送使用称号请求：{titleId}ID{request.msgID}");
    }
}
