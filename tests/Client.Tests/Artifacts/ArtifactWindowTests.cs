/*
 * Checks that the artifact window keeps to what it shows, and that its rows forecast the right
 * values. Begin and the helpers of the base class set up the player and his goods, and Settle lets
 * requests and answers run before the window is read. The second test also hands the window an
 * artifact directly, to reach a level without growing it there.
 */
using com.proto;

namespace Kel.Tests;

public sealed class ArtifactWindowTests : RelicTest
{
    [Fact]
    public void A_late_answer_goes_to_its_own_artifact()
    {
        Begin();
        ActivateArtifact(Wings);
        ActivateArtifact(Treasure);
        Gain(1451004);
        Gain(1452001);
        UIArtifact window = Open<UIArtifact>(UI_ID_ENUM.UI_Artifact, 3, EArtifactUIType.EAUT_Artifact);
        Settle();
        // The window is open for type 3 while this operation names the wings, so their answer must
        // leave the shown level at 1.
        MsgManager.Instance.ReqArtifactOperMessage(2, Wings, 1451004, 1);
        new ReqArtifactMessage { type = 1 }.Send();
        Settle();
        Assert.Equal("1级", TextOf(window, "content/artifact/artifactInfo/bottom/progress/name"));

        Open<UIArtifact>(UI_ID_ENUM.UI_Artifact, 1, EArtifactUIType.EAUT_Fantastic, 1452002);
        Settle();
        new ReqArtifactMetaMessage { artType = 2 }.Send();
        // 2101 is activated while 2102 is selected. The answer must give 2101 its star but leave
        // the selection on 2102, which is still not owned.
        window.ReqArtifactMetaOperMessage(1, 2101);
        RunUntil(() => Windows.isActiveWindow(UI_ID_ENUM.UI_Exhibition));
        Assert.Contains(Windows.GetActiveWindow(UI_ID_ENUM.UI_Exhibition)!.Object.GetAllBelow<Label>(), label => label.Text == "朱雀羽");
        Settle();
        Assert.Equal([1, null], window.Object.GetAllBelow<UIArtifactItem>().Select(entry => entry.artifactNet?.star));
        Assert.Equal((2102, true), (window.artifactTemplate!.q_id, window.Find("content/model/state").IsShown));
    }

    [Fact]
    public void What_is_not_owned_begins_at_0_and_so_does_what_a_level_brings_anew()
    {
        Begin();
        UIArtifact window = Open<UIArtifact>(UI_ID_ENUM.UI_Artifact, 2, EArtifactUIType.EAUT_Artifact);
        Settle();
        Assert.Equal(["0-3", "0-3", "0-3"], Rows());
        Assert.Equal("0级", TextOf(window, "content/artifact/artifactInfo/bottom/progress/name"));

        window.ShowArtifactInfo(new Artifact { id = 1201, artifactType = 2, level = 10 }, isUpdate: false);
        // Level 10 has no value yet for the last two attributes; the next level brings them, so
        // they begin at 0.0%.
        Assert.Equal(["12-13", "12-13", "12-13", "0.0%-0.1%", "0.0%-0.1%"], Rows());

        IEnumerable<string> Rows() => window.Find("content/artifact").GetAllBelow<UpgradeRow>().Select(static row => $"{row.Promise.Now}-{row.Promise.Next}");
    }
}
