/*
 * Pins down the requests sent after loading a map, byte for byte and in order. The first arrival
 * sends the whole series, and a later one only the report that loading has finished. Expected
 * messages are encoded and compared as text with the captured frames.
 */
using com.proto;

namespace Kel.Tests;

public sealed class WorldEnteredTests : HudTest
{
    [Fact]
    public void A_role_asks_for_its_lists_once_and_in_the_order_that_servers_know()
    {
        IMessage[] expected =
        [
            new ReqLoadFinishMessage { mapModelID = Me.MapModelID },
            new ReqBackpackListMessage { bagType = 0, type = 1 },
            new ReqBackpackListMessage { bagType = 1, type = 1 },
            new ReqIndexRewardMessage { type = 60, act = 1 },
            new ReqAchsMessage(),
            new ReqTaskCanAcceptListMessage(),
            new ReqRelationListMessage { type = (RelationType)1 },
            new ReqRelationListMessage { type = (RelationType)7 },
            new ReqRelationListMessage { type = (RelationType)5 },
            new ReqLoadPlayerDataMessage { type1 = 19 },
            new ReqLoadPlayerDataMessage { type1 = 21 },
        ];

        GameObjectManager.Instance.mainPlayerFristInscene = false;
        // Takes away what was sent during the start, so the comparison begins with an empty list.
        SentFrames();
        MsgManager.Instance.SendLoadFinished();
        Assert.Equal(expected.Select(Words), SentWords());

        MsgManager.Instance.SendLoadFinished();
        Assert.Equal(expected.Take(1).Select(Words), SentWords());
    }

    /// <summary>
    /// Compares id and encoded body, so every encoded field counts and a failure prints readable
    /// text.
    /// </summary>
    private static string Words(IMessage message) => $"{message.Id} {Convert.ToHexString(Wire.Encode(message))}";

    private IEnumerable<string> SentWords() =>
        SentFrames().Select(frame => $"{frame.Id} {Convert.ToHexString(frame.Body)}");
}
