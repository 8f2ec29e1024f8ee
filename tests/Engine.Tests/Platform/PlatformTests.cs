/*
 * Checks the engine where it meets the machine: settings on disk, the device's id, web requests,
 * input, the log, asset packages and the scripted robot. The settings tests act as the disk or as
 * a second game: they change the file behind the back of Settings, or put a directory in its
 * place, and then save or open again. Settings holds its values statically, so a second
 * Settings.Open on the same path stands for the next start of the game and shows what really
 * reached the disk.
 */
namespace Kel.Engine.Tests;

public sealed class PlatformTests : EngineTest
{
    [Fact]
    public void Settings_survive_a_file_that_was_cut_short()
    {
        string path = Path.Combine(Folder.Path, "settings.json");
        string chat = new('话', 300_000);
        Settings.Open(path);
        Settings.Set("chat", chat);
        Frames();
        // Save was never called, so the frames before must have written the file, or this read
        // throws. A hundred bytes leave JSON without its end, so the text can only come back from
        // another copy.
        File.WriteAllBytes(path, File.ReadAllBytes(path)[..100]);

        Settings.Open(path);

        Assert.Equal(chat, Settings.Get("chat"));
        Assert.Contains(path, Assert.Single(Logged.Faults));
    }

    [Fact]
    public void Settings_that_cannot_be_opened_are_left_as_they_are_until_they_can()
    {
        string path = Folder["settings.json"];
        // A directory under the file's name can be neither read nor replaced as a file.
        Directory.CreateDirectory(path);
        Settings.Open(path);
        Settings.Set("device", "another");
        Assert.Equal((true, false), (Settings.AreShut, Settings.Save()));

        Directory.Delete(path);
        File.WriteAllText(path, """{"device": "mine"}""");
        Settings.TryAgain();
        // The value set while the settings were shut gives way to the one in the file: "mine", not
        // "another".
        Assert.Equal((false, "mine"), (Settings.AreShut, Settings.Get("device")));
    }

    [Fact]
    public void A_deleted_setting_stays_away_whichever_game_on_the_file_has_stored_it()
    {
        string path = Folder["settings.json"];
        Settings.Open(path);
        Settings.Set("chat", "灯");
        Settings.Save();
        // Written past Settings, which has never seen "late". Its deletion must be remembered all
        // the same, or the next save would carry it over from the file.
        File.WriteAllText(path, """{"chat": "灯", "late": "灯", "volume": "3"}""");
        Settings.Delete("chat");
        Settings.Delete("late");
        Settings.Save();

        Settings.Open(path);
        Assert.Equal((false, false, true), (Settings.Has("chat"), Settings.Has("late"), Settings.Has("volume")));
    }

    [Fact]
    public void What_the_disk_refuses_is_written_with_the_next_save()
    {
        Logged.Allow("can't be saved");
        string path = Folder["settings.json"];
        Settings.Open(path);
        Settings.Set("volume", "3");
        // The directory comes after Open, so opening succeeds and only the save fails.
        Directory.CreateDirectory(path);
        Assert.False(Settings.Save());

        Directory.Delete(path);
        // Nothing was set since the refusal, so the value read back below proves that the change
        // was still waiting.
        Assert.True(Settings.Save());
        Settings.Open(path);
        Assert.Equal("3", Settings.Get("volume"));
    }

    /// <summary>
    /// "hello" has 5 bytes: a limit of 5 lets it through whole, and 4 gives an error and no text at
    /// all, not "hell".
    /// </summary>
    [Theory]
    [InlineData(5, "hello")]
    [InlineData(4, "")]
    public void An_answer_longer_than_its_limit_is_refused(int limit, string text)
    {
        File.WriteAllText(Folder["answer"], "hello");
        using var request = new WebRequest($"file://{Folder["answer"]}", limit);
        request.WaitHere();
        Assert.Equal((text, text == ""), (request.Text, request.Error is not null));
    }

    [Fact]
    public async Task Two_games_on_one_data_folder_are_one_device_and_keep_each_others_settings()
    {
        string path = Folder["settings.json"];
        Settings.Open(path);
        Settings.Set("volume", "3");
        File.WriteAllText(path, """{"Engine.DeviceId": "the other game's", "keys": "W"}""");
        // The file did not exist when it was opened, so the id must be looked up on disk again
        // before a new one is made.
        Assert.Equal("the other game's", Device.Id);

        Assert.True(Settings.Save());
        Settings.Open(path);
        Assert.Equal(("3", "W"), (Settings.Get("volume"), Settings.Get("keys")));

        // The other one is just writing.
        Settings.Set("volume", "4");
        // While this file is held, Save has to wait. The task writes first and lets go afterwards;
        // a Save that didn't wait would have its "4" overwritten with "3".
        FileStream held = HeldFile.TryHold(path + ".lock")!;
        var other = Task.Run(() =>
        {
            Thread.Sleep(100);
            File.WriteAllText(path, """{"volume": "3", "keys": "A"}""");
            held.Dispose();
        });
        Assert.True(Settings.Save());
        await other;
        Settings.Open(path);
        // "4" is this game's own change. "A" is the other's, and it wins over the "W" read earlier
        // because this game never set "keys".
        Assert.Equal(("4", "A"), (Settings.Get("volume"), Settings.Get("keys")));
    }

    [Fact]
    public void Nobody_else_on_the_machine_reads_the_settings_which_hold_passwords()
    {
        string path = Folder["settings.json"];
        File.WriteAllText(path, "{}");
        Settings.Open(path);
        // The file was made with the machine's usual rights, so Open itself has to narrow them.
        AssertIsPrivate(path);
        Settings.Set("volume", "3");
        Settings.Save();
        AssertIsPrivate(path);
        AssertIsPrivate(path + ".spare");

        static void AssertIsPrivate(string file)
        {
            // The comparison is exact: one more right for the group or for others fails it.
            // GetUnixFileMode throws on Windows.
            if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        }
    }

    [Fact]
    public void A_device_that_was_forgotten_has_another_name_at_once()
    {
        Settings.Open(Folder["settings.json"]);
        string first = Device.Id;
        Device.ForgetId();
        string second = Device.Id;
        Assert.NotEqual(first, second);

        // There is no Save in between: the new id has to outlive the reopening by itself.
        Settings.Open(Folder["settings.json"]);
        Assert.Equal(second, Device.Id);
    }

    [Fact]
    public void A_click_shorter_than_a_frame_counts_and_losing_the_focus_releases_everything_once()
    {
        // Press and release fall into one frame, and both must show in it. W stays down, so
        // Vertical is 1.
        Input.Post(InputEvent.Press(default, PointerButton.Left));
        Input.Post(InputEvent.Release(default, PointerButton.Left));
        Input.Post(InputEvent.KeyDown(Key.W));
        Frames();
        Assert.True(Input.WasPressed(PointerButton.Left) && Input.WasReleased(PointerButton.Left));
        Assert.Equal(1, Input.Vertical);

        Input.Post(new InputEvent(InputKind.FocusLost));
        // The real release comes after the lost focus has already let go of W, and must not make a
        // second KeyUp.
        Input.Post(InputEvent.KeyUp(Key.W));
        Frames();
        Assert.Single(Input.Events, input => input.Kind == InputKind.KeyUp);
        Assert.Equal(0, Input.Vertical);
    }

    [Theory]
    [InlineData("https://example.org/notice", true)]
    [InlineData("file:///bin/sh", false)]
    [InlineData("calc.exe", false)]
    public void Only_web_addresses_are_opened(string address, bool opened)
    {
        Assert.Equal(opened, Device.OpenAddress(address));
        Assert.Equal(opened ? 0 : 1, Logged.Faults.Count);
    }

    [Fact]
    public void A_secret_never_reaches_the_log()
    {
        Log.HideSecret("open-sesame");
        Log.Fault("The token open-sesame was refused");

        // Looks for a piece of the secret, so that a half-hidden one fails too.
        Assert.DoesNotContain("sesame", Assert.Single(Logged.Faults));
    }

    [Fact]
    public void Assets_arrive_in_a_later_frame_outlive_their_package_and_are_none_when_missing()
    {
        Logged.Allow("'nothing'", "Package cut");
        byte[] bytes = PackageFile.Pack([new("note.txt", [.. "hello"u8])]);
        AssetPackage package = AssetPackage.FromBytes("notes", bytes)!;
        var arrived = new List<DataAsset?>();
        Assets.LoadAsync<DataAsset>("note", arrived.Add);
        Assets.LoadAsync<DataAsset>("nothing", arrived.Add);
        // The callbacks must not run inside LoadAsync, not even for the asset that doesn't exist.
        Assert.Empty(arrived);

        RunUntil(() => arrived.Count == 2);
        package.Unload();
        // Order puts null first, so the sequence of arrival doesn't matter. The text is read after
        // the package was unloaded.
        Assert.Equal([null, "hello"], arrived.Select(asset => asset?.Text).Order());
        Assert.Null(AssetPackage.FromBytes("cut", bytes[..^9]));
    }

    /// <summary>
    /// The first line, with its comment, must pass, so the complaint is about the second:
    /// script(2). "wait exit 1" gives the game one second to end, which it doesn't.
    /// </summary>
    [Theory]
    [InlineData("dance", "script(2)")]
    [InlineData("key Banana", "'Banana' is no Key")]
    [InlineData("wait exit 1", "after 1 s, the game still runs")]
    public void The_robot_says_which_line_failed_and_why(string line, string complaint) =>
        Assert.Contains(complaint, Assert.Throws<RobotException>(() => Robot.Play("wait 0.1 # a comment", line)).Message);
}
