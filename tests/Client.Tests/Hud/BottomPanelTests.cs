/*
 * Queues three equipment suggestions in the bottom panel, accepts the first, and closes the second
 * on an arena map, where the rest of the queue must go with it.
 */
using com.proto;

namespace Kel.Tests;

public sealed class BottomPanelTests : HudTest
{
    [Fact]
    public void Suggestions_follow_one_another_and_an_arena_drops_them()
    {
        UIBottom panel = Main.uiBottom!;
        foreach (int slot in new[] { 301, 302, 303 })
            panel.ChangeEquipmentList[(EquipPos)slot] = new ChangeEquipment
            {
                name = $"{slot}",
                icon = "item_sword",
                level = "frame_q0",
                pos = (EquipPos)slot,
                id = slot,
                PackegPos = 4,
            };

        panel.ShowNextCheckeQuipment();
        Frames();
        Click(panel, "ChangeEquiment/Btn_Equipment");
        Assert.Equal([(2, 301L, 4)], Sent<ReqUseGoodBackpackMessage>().Select(request => (request.useType, request.gID, request.gridId)));
        Assert.Contains("302", TextOf(panel, "ChangeEquiment/name"));

        SceneManager.Instance.CurMapType = (int)MapType.ARENA;
        // Elsewhere 303 would be next in line; here the list has to be empty and the box hidden.
        Click(panel, "ChangeEquiment/Btn_CloseCheck");
        Assert.False(Shows(panel, "ChangeEquiment"));
        Assert.Empty(panel.ChangeEquipmentList);
        // Sent hands a request over once, so the one for 301 read above does not count again.
        Assert.Empty(Sent<ReqUseGoodBackpackMessage>());
    }
}
