/*
 * Checks how bodies, weapons, wings, hero forms and mounts are requested, attached and given back
 * to the pool. A model arrives some time after its id is set, so the tests change an id, let time
 * pass and then look at MainModel or, for a role in hero form, at CurModel. Because pooled models
 * are used again, several tests also look at what the last wearer left on them. The last three
 * cover who gets a model or a head display at all, given the display settings, hostility and a
 * birth in progress.
 */
using com.proto;

namespace Kel.Tests;

public sealed class ModelTests : ObjectTest
{
    private const int Sword = 2100;
    private const int Wings = 3100;
    private const int Hero = 1008;

    [Fact]
    public void The_newest_request_wins_and_an_unwanted_model_goes_back()
    {
        GameBaseObject thing = new SceneObject("Thing").Add<GameBaseObject>();
        thing.SetModelID(Swordswoman);
        thing.SetModelID(Archer);
        Seconds(0.5f);
        // A single child proves that the first request was dropped and did not attach its model
        // beside the second.
        Assert.Equal("m_420", Assert.Single(thing.Object.Children).Name);

        thing.SetModelID(Swordswoman);
        // The archer is already worn here. Going away and back before anything loads must still
        // end with nothing pending.
        thing.SetModelID(Archer);
        Seconds(0.5f);
        Assert.Equal(("m_420", false), (thing.MainModel!.Name, thing.IsLoadingModel));

        thing.SetModelID(Swordswoman);
        thing.LoadModel(_ => Assert.Fail("Called back with a model that nobody took."));
        // The object goes while its model is on the way, so the callback must not run and the
        // model has to end up inactive in its pool.
        thing.Destroy();
        Seconds(0.5f);
        Assert.All(PoolManager.Instance.GetPool("m_110")!.Object.Children, parked => Assert.False(parked.ActiveSelf));
    }

    [Fact]
    public void A_model_that_fails_leaves_nothing_pending()
    {
        // The failed load is expected to log this name, which is allowed here so that it does not
        // count against the test.
        Logged.Allow("m_missing");
        GameBaseObject thing = new SceneObject("Thing").Add<GameBaseObject>();
        thing.ModelName = "m_missing";
        Seconds(0.5f);
        Assert.False(thing.IsLoadingModel);
        // A failed request must not block the next one.
        thing.SetModelID(Archer);
        RunUntil(() => thing.MainModel?.Name == "m_420");
    }

    [Fact]
    public void What_is_carried_moves_to_a_new_body_and_the_old_one_goes_back_clean()
    {
        RoleObject role = Spawn();
        role.SetWeaponModelID(Sword);
        role.WingModelID = Wings;
        Seconds(0.5f);
        SceneObject old = role.MainModel!;
        Material shared = old.Find("skin")!.Get<SkinnedMeshRenderer>()!.SharedMaterial!;
        // The change goes to the role's own material. The next line shows that the shared one,
        // which other users of the model depend on, keeps its shader.
        role.SkinMaterial!.Shader = Shader.Find("KEL/FlashColor")!;
        Assert.Equal(role.SkinShader, shared.Shader);

        role.SetFashionModelID(Archer);
        Seconds(0.5f);
        SceneObject[] carried = [role.Weapon!.MainModel!, role.Wing!.MainModel!, role.HudHead!.Object];
        // What is carried must be shown and hang below the new body, not stay with the one that
        // went back.
        Assert.All(carried, part => Assert.True(part.IsShown && part.IsWithin(role.MainModel!), part.Path));
        // The old body wears the shared material again, so its next wearer does not inherit the
        // changed shader.
        Assert.Same(shared, old.Find("skin")!.Get<SkinnedMeshRenderer>()!.SharedMaterial);

        role.Destroy();
        // The parts still exist after the role is destroyed: they are recycled into the pool, not
        // destroyed along with their carrier.
        Assert.All(carried, part => Assert.True(part.Exists() && part.Get<PoolObject>()!.recycled, part.Name));
    }

    [Fact]
    public void A_weapon_comes_back_when_worn_again_or_when_the_artifact_is_taken_off()
    {
        RoleObject role = Spawn();
        Assert.False(role.SetWeaponModelID(0));
        Assert.Equal("m_2100", Held(() => role.SetWeaponModelID(Sword)));
        Assert.Null(Held(() => role.SetWeaponModelID(0)));
        Assert.Equal("m_2100", Held(() => role.SetWeaponModelID(Sword)));
        // The artifact's model, 2102, takes the place of the worn weapon without erasing it, so
        // setting 0 below brings 2100 back with no new call for the weapon.
        Assert.Equal("m_2102", Held(() => role.ArtifactWeaponModel = Sword + 2));
        Assert.Equal("m_2100", Held(() => role.ArtifactWeaponModel = 0));

        // Makes the change, gives the model time to load and names what is visibly held. A model
        // that is present but hidden counts as nothing.
        string? Held(Action change)
        {
            change();
            Seconds(0.3f);
            return role.Weapon!.MainModel is { IsShown: true } model ? model.Name : null;
        }
    }

    [Fact]
    public void A_hero_stands_in_for_the_body_until_the_form_is_left()
    {
        RoleObject role = Spawn(person => person.battleHeroId = Hero);
        Seconds(0.5f);
        // CurModel is the one on display. The body stays in MainModel, hidden, while the hero is
        // shown.
        Assert.Equal(("m_1008", true, false), (role.CurModel!.Name, role.CurModel.IsShown, role.MainModel!.IsShown));
        Assert.True(role.HudHead!.Object.IsShown);
        role.RunTo(Home + Vector3.UnitX * 9);
        Assert.Equal("run", role.CurModel.Get<Animator>()!.NextState);

        role.SetHeroID(0);
        // No time passes between leaving the form and this check, so the kept body has to be shown
        // at once without another load.
        Assert.True(role.CurModel == role.MainModel && role.MainModel.IsShown && role.HudHead.Object.IsShown);

        UIManager.Instance.SetSelectObject(role);
        RunUntil(() => role.GetEffectCount(role.GetSelectEffectID()) == 1);
        role.SetHeroID(Hero);
        Seconds(0.5f);
        // The selection effect must follow to the hero exactly once, neither lost with the hidden
        // body nor doubled.
        Assert.Equal(("m_1008", 1), (role.CurModel!.Name, role.GetEffectCount(role.GetSelectEffectID())));
    }

    [Fact]
    public void A_model_that_comes_back_from_the_saddle_has_its_blob_again()
    {
        RoleObject rider = Spawn(person => person.horseID = Mule);
        RunUntil(() => rider.Mount?.CarriesRider == true);
        SceneObject body = rider.MainModel!;
        // Riding switches the blob shadow of the body off. That would stick to the pooled model if
        // its return did not undo it.
        Assert.False(body.FindBelow("shadow")!.ActiveSelf);

        rider.Destroy();
        RoleObject next = Spawn();
        // The check means something only if the pool hands out the very same body again.
        Assert.Same(body, next.MainModel);
        Assert.True(body.FindBelow("shadow")!.ActiveSelf);
    }

    [Fact]
    public void Players_beyond_the_limit_go_without_a_model_and_move_unseen_until_a_place_is_free()
    {
        LocalSetting.SysSetting.MaxShowNum = 2;
        RoleObject[] roles = [Announce(), Announce(), Announce(null, person => person.horseID = Mule)];
        // The third player is over the limit of two and has no model, yet the course must still
        // move it.
        roles[2].UpdateAbsInfo(Record(PersonBaseStatus.MOVE_PATROL, Home, Home + Vector3.UnitX));
        Seconds(1);
        Assert.Equal(
            [true, true, false], roles.Select(role => role.Object.GetBelow<SkinnedMeshRenderer>() is not null));
        Assert.Equal([true, true, false], roles.Select(role => role.HudHead!.Object.IsShown));
        AssertAt(Home + Vector3.UnitX, roles[2]);

        // The leaving role frees a place, and the one that waited gets its body, mount and head
        // display.
        roles[0]._DelayDestroy();
        Seconds(1);
        Assert.All([roles[2].MainModel, roles[2].Mount!.MainModel, roles[2].HudHead!.Object], part => Assert.True(part?.IsShown));
    }

    [Fact]
    public void Whoever_may_strike_the_player_is_seen_whatever_the_settings()
    {
        const int AddToList = 1;
        // With a limit of 1 and strangers hidden, both foes must still appear, so neither setting
        // applies to them.
        LocalSetting.SysSetting.MaxShowNum = 1;
        LocalSetting.SysSetting.HideModelNoFriend = true;
        RoleObject stranger = Announce();
        RoleObject[] foes = [Announce(null, OnOtherSide), Announce(null, OnOtherSide)];
        Seconds(1);
        Assert.All(foes, foe => Assert.True(foe.MainModel.Exists()));
        Assert.False(stranger.MainModel.Exists());

        // Being put on the hatred list is enough to make the stranger visible; its group stays the
        // same.
        GameObjectManager.Instance.ResHatredListMessage(new ResHatredListMessage { type = AddToList, targets = { stranger.ID } });
        Seconds(1);
        Assert.True(stranger.MainModel.Exists() && stranger.HudHead!.Object.IsShown);

        static void OnOtherSide(PlayerAttribute person) => person.fightGroup = 2;
    }

    [Fact]
    public void The_head_display_is_hidden_for_a_birth()
    {
        RoleObject role = Spawn();
        role.OnBorn(true);
        Seconds(0.5f);
        Assert.Equal(("born", false), (Pose(role), role.HudHead!.Object.IsShown));
        // That makes 1.1 seconds since the birth began, by which time it has ended and the head
        // display is back.
        Seconds(0.6f);
        Assert.Equal(("stand", true), (Pose(role), role.HudHead.Object.IsShown));
    }
}
