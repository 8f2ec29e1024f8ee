/*
 * Tests the model that floats beside a role: its equipped weapon, or a worn treasure in its place.
 * Weapons.followWeaponDic maps a role's id to its FollowWeapon, and the helpers look there for the
 * visible model and its position. The first test uses the player's own role, the second a headless
 * client that joins the same map, and the third calls the scene weapon methods directly. Models
 * load and move over time, so the checks come after a wait.
 */
using com.proto;
using HeadlessClient = Kel.LocalServer.HeadlessClient;

namespace Kel.Tests;

public sealed class CompanionTests : RelicTest
{
    [Fact]
    public void The_own_one_follows_through_maps_yields_to_a_treasure_and_goes_at_the_logout()
    {
        Begin();
        Player me = Player.MainPlayer;
        long id = me.ID;
        Weapons.OnReqWeaponEquip(0, Gain(Lamp));
        ActivateArtifact(Wings);
        ActivateArtifact(Treasure);
        Wear(Wings);
        Travel(601);
        Assert.Equal(("m_3300", "m_3100"), (ModelBeside(id), me.Wing?.MainModel?.Name));
        AssertAt(me, height: 2);

        // On a mount the companion hovers one unit higher than on foot.
        me.SetMountID(10001);
        RunUntil(() => me.IsRide);
        AssertAt(me, height: 3);
        me.SetMountID(0);

        // The treasure takes the place of the lamp's model, m_3310 for m_3300. Taking it off
        // brings the lamp back without equipping it again.
        Wear(Treasure);
        Travel(600);
        Assert.Equal("m_3310", ModelBeside(id));
        Wear(Treasure, isOn: false);
        Windows.OpenCharacterUI(me);
        Seconds(1);
        Assert.Equal("m_3300", ModelBeside(id));

        App.ReturnLogin(selectRole: true, sendLoginOutMsg: true, CallSdkLoginOut: false);
        Seconds(1);
        Assert.Empty(Stage.FindAll<FollowWeapon>());
        Assert.Empty(Weapons.GetAllItem());
    }

    [Fact]
    public void That_of_another_comes_changes_hides_by_the_setting_and_leaves_with_its_master()
    {
        Begin();
        using var other = HeadlessClient.InWorld(Server, "同行");
        foreach (string line in (string[])["level 30", $"give {Lamp}", $"give {Gourd}"]) Server.Execute($"@同行 {line}");
        Choose(Lamp);
        other.Send(new ReqArtifactOperMessage { type = 1, id = Wings });
        Server.Execute("@同行 teleport 600");
        other.LoadMap();
        RunUntil(() => ModelBeside(other.RoleId) == "m_3300");

        // Wings sit on the role itself and leave the companion its place, so both models are
        // expected at once.
        other.Send(new ReqArtifactWearMessage { wearType = 1, otherId = Wings });
        Choose(Gourd);
        Seconds(1);
        RoleObject seen = GameObjectManager.Instance.GetRoleObject(other.RoleId)!;
        Assert.Equal(("m_3302", "m_3100"), (ModelBeside(other.RoleId), seen.Wing?.MainModel?.Name));
        AssertAt(seen, height: 2);

        // Hidden first and shown again after, so that the setting is proved to work both ways on a
        // companion that is already there.
        foreach (bool isHidden in (bool[])[true, false])
        {
            LocalSetting.SysSetting.HideModelOtherPet = isHidden;
            LocalSetting.ApplyToWorld();
            Seconds(0.5f);
            Assert.Equal(isHidden ? null : "m_3302", ModelBeside(other.RoleId));
        }

        Server.Execute("@同行 teleport 601");
        Seconds(0.5f);
        Assert.DoesNotContain(other.RoleId, Weapons.followWeaponDic.Keys);

        void Choose(int kind) =>
            other.Send(new ReqFightWeaponMessage
            {
                type = 1,
                weaponid = Server.Roster.Find(other.RoleId)!.Bag.Items.Single(item => item.ModelId == kind).Id,
            });
    }

    [Fact]
    public void Of_requests_that_overlap_the_last_counts()
    {
        StartClient();
        // Nothing is awaited between these calls. Role 7 must end with 3301 alone, and role 8,
        // whose weapon is deleted right after its request, with none.
        Weapons.AddNewSceneWeapon(7, 3300);
        Weapons.AddNewSceneWeapon(7, 3301);
        Weapons.AddNewSceneWeapon(8, 3300);
        Weapons.DeleteSceneWeapon(8, force: false);
        Seconds(1);
        Assert.Equal(
            "m_3301", Assert.Single(Assert.Single(Stage.FindAll<FollowWeapon>()).Find("Panel_model").Children).Name);
    }

    /// <summary>
    /// Null where the role has no companion or its model is inactive. Two active models make
    /// SingleOrDefault throw, which fails the test.
    /// </summary>
    private static string? ModelBeside(long id) =>
        Weapons.followWeaponDic.GetValueOrDefault(id)?.Find("Panel_model").Children.SingleOrDefault(model => model.ActiveInHierarchy)?.Name;

    private static void AssertAt(RoleObject master, float height)
    {
        // Gives the companion time to reach its place, which is 2 back along z and the given
        // height above the master, and must be met within 0.05.
        Seconds(2);
        Assert.Equal(
            0, Vector3.Distance(master.Position + new Vector3(0, height, -2), Weapons.followWeaponDic[master.ID].Object.Position), 0.05f);
    }
}
