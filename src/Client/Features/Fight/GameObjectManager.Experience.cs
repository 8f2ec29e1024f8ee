using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    private const int GainedAtWedding = 144;

    [MessageHandler]
    public void OnMsgPlayerAddExp(ResPlayerExpChangeMessage msg)
    {
        UIProceeds.Announce(string.Concat(msg.addExps.Select(LineOf)));

        // Not what the bar has risen by: it begins anew with each level.
        long gain = msg.addExps.Sum(static source => source.addExp);
        if (gain > 0) WindowMain.Instance?.UpdateDungeonExp(gain);
        if (gain > 0 && msg.reason == GainedAtWedding) WindowMain.Instance?.UpdateMarringExp(gain);
        Player.MainPlayer.SetExp(msg.currentExp);
    }

    // The server may name a text with either kind of marker.
    private static string LineOf(playerAddExp source) =>
        LanguageTemplateData.GetString(source.reason, $"{source.addExp}").Replace("{0}", $"{source.addExp}");
}
