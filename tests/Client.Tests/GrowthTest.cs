/*
 * Prepares the role before the constructor and tests of a derived class run: one record is shared
 * by the account and the player, and each guide group in the table is listed as done.
 */
using com.proto;

namespace Kel.Tests;

/// <summary>A role of level 20 that has seen all guides.</summary>
public abstract class GrowthTest : HudTest
{
    protected GrowthTest()
    {
        var record = new PlayerAttribute
        {
            id = Me.ID,
            job = 1,
            sex = 1,
            modelId = 110,
            level = 20,
            realm = 33,
            functionValue = { 100, 101, 229 },
        };
        Me.SetAttribute(GameApp.Account.SelectPlayer = record);
        NoviceGuideManager.Instance.DoneGroupIdList = [.. NoviceGuideTemplateData.Rows.Select(guide => guide.GroupId)];
    }

    protected static void ClickOn(SceneObject cell) => cell.Get<UIEventSend>()!.OnClick();
}
