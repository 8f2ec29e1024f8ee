/*
 * Checks how the local settings are read, repaired, merged and applied to the figures in the
 * world. The first tests work on the stored record under the key K_SS and read it back through
 * InitSysSetting. The later ones spawn other players, alter a setting through Apply and look at
 * what is still shown.
 */
namespace Kel.Tests;

public sealed class LocalSettingTests : ObjectTest
{
    /// <summary>
    /// Fetched anew at each use, so that no test holds on to an object from before an
    /// InitSysSetting.
    /// </summary>
    private static SystemSetting Setting => LocalSetting.SysSetting;

    /// <summary>
    /// A record that breaks off gives full volumes, 20 players and Fantastic. One that can be read
    /// is mended value by value: volume 7 becomes 1, NaN becomes 0, -3 players become 1, and the
    /// unknown quality 9 becomes Default.
    /// </summary>
    [Theory]
    [InlineData("<SystemSetting><Volu", 1, 1, 20, QualityLevel.Fantastic)]
    [InlineData("<SystemSetting><QualityLevel>9</QualityLevel><MaxShowNum>-3</MaxShowNum>"
        + "<Volume>7</Volume><BgVolume>NaN</BgVolume></SystemSetting>", 1, 0, 1, QualityLevel.Default)]
    public void A_damaged_record_gives_usable_settings(string stored, float sound, float music, int players, QualityLevel quality)
    {
        Settings.Set("K_SS", stored);
        LocalSetting.InitSysSetting();
        Assert.Equal((sound, music, players), (SoundManager.Instance.SoundVolume, SoundManager.Instance.MusicVolume, Setting.MaxShowNum));
        Assert.Equal((byte)quality, Setting.QualityLevel);
    }

    [Fact]
    public void Two_games_on_one_folder_keep_each_others_choices_also_a_newer_ones()
    {
        string path = Folder["settings.json"];
        Settings.Open(path);
        Setting.MaxShowNum = 7;
        LocalSetting.Save();
        Settings.Save();
        // Plays the other, newer game by editing the file. The record lies in the JSON with its
        // angle brackets escaped, and the bracket before AutoCamera now opens Dusk, so the result
        // reads Dusk 5 followed by AutoCamera false.
        File.WriteAllText(path, File.ReadAllText(path).Replace(
            @"AutoCamera\u003Etrue", @"Dusk\u003E5\u003C/Dusk\u003E\u003CAutoCamera\u003Efalse", StringComparison.Ordinal));

        Setting.MaxShowNum = 8;
        LocalSetting.Save();
        LocalSetting.InitSysSetting();
        // Only MaxShowNum was changed here, so saving must write the 8 and take over the other
        // game's AutoCamera. The unknown Dusk element has to survive as well.
        Assert.Equal((8, false), (Setting.MaxShowNum, Setting.AutoCamera));
        Assert.Contains("<Dusk>5</Dusk>", Settings.Get("K_SS"));
    }

    /// <summary>
    /// The border is 40 frames: 39 lowers the quality to Default, 40 keeps Fantastic.
    /// </summary>
    [Theory]
    [InlineData(39, QualityLevel.Default)]
    [InlineData(40, QualityLevel.Fantastic)]
    public void A_first_start_keeps_the_best_quality_only_where_it_runs_smoothly(int rate, QualityLevel quality)
    {
        LocalSetting.InitSysSetting();
        LocalSetting.ReviewFirstQuality(rate);
        Assert.Equal((byte)quality, Setting.QualityLevel);

        LocalSetting.SetQualitySettings(QualityLevel.Fantastic);
        // Once a quality has been set explicitly, even a rate of 1 must not lower it.
        LocalSetting.ReviewFirstQuality(1);
        Assert.Equal((byte)QualityLevel.Fantastic, Setting.QualityLevel);
    }

    [Fact]
    public void A_lower_limit_spares_the_nearest_and_a_higher_one_brings_back_rider_mount_and_name()
    {
        RoleObject far = Announce(Record(PersonBaseStatus.STATIC_IDLE, Home * 3), person => person.horseID = Mule);
        RoleObject near = Spawn();
        Seconds(1);
        // Counted while both players are shown. Comparing with this number later fails if only the
        // rider or only the mount comes back.
        int meshes = MeshesOf(far);

        Apply(() => Setting.MaxShowNum = 1);
        Assert.Equal((0, false, true), (MeshesOf(far), far.HudHead!.Object.IsShown, near.MainModel!.IsShown));

        Apply(() => Setting.MaxShowNum = 2);
        Assert.Equal((meshes, true), (MeshesOf(far), far.HudHead.Object.IsShown));
    }

    [Fact]
    public void A_head_display_shows_only_while_both_the_settings_and_the_game_want_it()
    {
        RoleObject role = Spawn();
        Apply(() => Setting.HideHeadOthers = true);
        // The game asks for the display while the setting forbids it, so it stays hidden.
        role.HasHeadUI = true;
        Assert.False(role.HudHead!.Object.IsShown);

        RoleObject newcomer = Announce();
        Seconds(1);
        // Now the two sides are swapped for this role: the setting allows the display and the game
        // does not. The newcomer, whose display the game has not switched off, appears.
        role.HasHeadUI = false;
        Apply(() => Setting.HideHeadOthers = false);
        Assert.Equal((false, true), (role.HudHead.Object.IsShown, newcomer.HudHead!.Object.IsShown));
    }

    [Fact]
    public void The_pets_of_others_go_by_their_own_setting()
    {
        RoleObject role = Spawn();
        MagicWeaponManager pets = MagicWeaponManager.Instance;
        pets.AddNewSceneWeapon(role.ID, Mule);
        // Hiding one's own pet must leave the pet of another player in place.
        Apply(() => Setting.HideModelSelfPet = true);
        Assert.Contains(role.ID, pets.followWeaponDic.Keys);

        Apply(() => Setting.HideModelOtherPet = true);
        Assert.Empty(pets.followWeaponDic);
    }

    private static int MeshesOf(RoleObject role) =>
        role.Object.GetAllBelow<SkinnedMeshRenderer>().Count(mesh => mesh.Object.IsShown);

    /// <summary>
    /// The tests write the fields directly, without the settings window, so the pass over the world
    /// is called here; the second afterwards lets figures come and go before they are counted.
    /// </summary>
    private static void Apply(Action change)
    {
        change();
        LocalSetting.ApplyToWorld();
        Seconds(1);
    }
}
