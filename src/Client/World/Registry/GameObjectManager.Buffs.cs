/*
 * Hands the server's buff changes to the objects that bear them. An entry without a buff or a
 * built bearer is logged and skipped, and the rest of the message still applies.
 */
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

            // Hints are for a Player bearer only, and not when a buff ends.
            if (bearer is Player && change.type != BuffRemoved) BuffEffectHint(buff);
            if (change.type is BuffAdded or BuffUpdated) bearer.AddBuff(BasicBuff.From(buff));
            else if (change.type == BuffRemoved) bearer.RemoveBuff(buff.buffId);
            DelegateManager.UpdateSelectBuff?.Invoke();
        }
    }

    public void BuffEffectHint(BuffAttribute buff)
    {
        BuffTemplate row = BuffTemplateData.GetTemplate(buff.modelId, buff.bufflv);
        // A row with an empty text gives no hint.
        if (row.q_bufftxt != "") WindowEffectCenter.Instance?.ShowEffectHint(row);
    }
}
