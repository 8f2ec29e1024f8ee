using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    private const int BuffAdded = 1;
    private const int BuffUpdated = 2;
    private const int BuffRemoved = 3;

    [MessageHandler]
    public void BuffChangeMessage(ResBuffChangeMessage msg)
    {
        foreach (BuffInfo change in msg.buffInfo)
        {
            if (change.buff is not { } buff || FindMapObject<AnimalObject>(change.personId) is not { } bearer)
            {
                Log.Error("Not found this role OnBuffAdd.");
                continue;
            }

            if (bearer is Player) BuffEffectHint(buff);
            if (change.type is BuffAdded or BuffUpdated) bearer.AddBuff(MakeBuff(buff));
            else if (change.type == BuffRemoved) bearer.RemoveBuff(buff.buffId);
            DelegateManager.UpdateSelectBuff?.Invoke();
        }
    }

    public void BuffEffectHint(BuffAttribute buff)
    {
        BuffTemplate row = BuffTemplateData.GetTemplate(buff.modelId, buff.bufflv);
        if (row.q_bufftxt != "") WindowEffectCenter.Instance?.ShowEffectHint(row);
    }

    private static BasicBuff MakeBuff(BuffAttribute buff)
    {
        int secondsLeft = (int)Math.Clamp((buff.remain - GameApp.ServerTime) / 1000, 0, int.MaxValue);
        return new BasicBuff(buff.buffId, buff.modelId, buff.bufftype, buff.bufflv, secondsLeft, buff.overlay, buff.value, buff.modelId, buff.remain);
    }
}
