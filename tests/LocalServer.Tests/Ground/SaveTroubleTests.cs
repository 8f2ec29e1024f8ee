using System.Text;
using com.proto;
using Microsoft.Data.Sqlite;

namespace Kel.LocalServer.Tests;

public sealed class SaveTroubleTests : CoupleTest
{
    [Fact]
    public void A_full_disk_is_told_to_all_within_seconds_and_costs_nothing_once_there_is_room()
    {
        Logged.Allow("the save is refused");
        Bride.Discard();
        Server.Database.Execute("PRAGMA max_page_count = 1");
        Of(Groom).Mails.Add(Mail.Of(MailText.OverflowSubject, MailText.OverflowLetter) with { Values = [new string('长', 100_000)] });
        Of(Groom).Level = 33;
        for (int second = 0; second < 3; second++) PassSecondAndSave();
        string warning = Assert.Single(Banners(Bride));
        Assert.Contains("磁盘", warning);

        Pass(61, Bride, Groom);
        Assert.Equal([warning], Banners(Bride));
        Assert.Equal([warning], Banners(InWorld("看客")));

        Server.Database.Execute("PRAGMA max_page_count = 1000000");
        PassSecondAndSave();
        Server.Advance(1);
        Assert.NotEqual(warning, Assert.Single(Banners(Bride)));
        Server.Advance(2);
        Assert.Empty(Banners(Bride));
        Assert.Equal([33], Server.Database.Query(
            "SELECT state ->> 'Level' FROM records WHERE key = 'character/' || $1", row => row.GetInt32(0), Groom.RoleId));
    }

    [Fact]
    public void The_copy_is_made_anew_after_six_hours_and_when_the_clock_was_far_off()
    {
        var saves = Server.Get<SaveFeature>();
        Assert.True(saves.NeedsCopy(DateTimeOffset.UtcNow));

        saves.Copy();
        Assert.Equal(
            [true, false, false, true], new[] { -7, -5, 5, 7 }.Select(hours => saves.NeedsCopy(DateTimeOffset.UtcNow.AddHours(hours))));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(5000, false)]
    [InlineData(0, true)]
    [InlineData(5000, true)]
    public void A_damaged_save_starts_from_its_copy_and_tells_each_player_once(int from, bool endsThere)
    {
        Of(Groom).Level = 31;
        PassSecondAndSave();
        Server.Get<SaveFeature>().Copy();
        Of(Groom).Level = 32;
        Disconnect();
        Server.Dispose();
        using (FileStream save = File.OpenWrite(Folder["server/server.db"]))
        {
            save.Position = from;
            if (endsThere) save.SetLength(from);
            else save.Write(new byte[20_000]);
        }

        Logged.Allow("is damaged");
        Server = Start(Folder["server"]);
        HeadlessClient back = Return("阿郎");
        Assert.Equal(31, Of(back).Level);
        Assert.Contains("备份", Assert.Single(Banners(back)));
        back.Dispose();
        Assert.Empty(Banners(Return("阿郎")));
        Assert.True(File.Exists(Folder["server/server.damaged.db"]));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_record_that_is_cut_comes_back_from_the_copy_and_the_others_stay_as_they_are(bool afterAnotherCopy)
    {
        Logged.Allow("is damaged");
        Of(Groom).Level = 31;
        PassSecondAndSave();
        Server.Get<SaveFeature>().Copy();
        Of(Groom).Level = Of(Bride).Level = 32;
        Disconnect();
        Server.Dispose();
        using (var save = new Database(Folder["server"]))
        {
            save.Execute("UPDATE records SET state = substr(state, 1, length(state) - 100) WHERE key = 'character/' || $1", Groom.RoleId);
            if (afterAnotherCopy) save.MakeCopy();
        }

        for (int start = 0; start < 2; start++)
        {
            Server = Start(Folder["server"]);
            using HeadlessClient groom = Return("阿郎");
            using HeadlessClient bride = Return("阿妹");
            Assert.Equal((31, 32), (Of(groom).Level, Of(bride).Level));
            Assert.Equal((1 - start, 0), (Banners(groom).Count, Banners(bride).Count));
            Server.Get<SaveFeature>().Copy();
            Disconnect();
            Server.Dispose();
        }
    }

    [Fact]
    public void A_save_that_is_taken_away_goes_on_in_its_copies_and_starts_from_the_last()
    {
        Of(Groom).Level = 31;
        PassSecondAndSave();
        Server.Get<SaveFeature>().Copy();
        Logged.Allow("is gone");
        bool goesOn = !OperatingSystem.IsWindows();
        if (goesOn)
        {
            foreach (string file in Directory.GetFiles(Folder["server"], "server.db*")) File.Delete(file);
            Of(Groom).Level = 32;
            PassSecondAndSave();
            Server.Get<SaveFeature>().Copy();
        }

        Disconnect();
        Server.Dispose();
        File.Delete(Folder["server/server.db"]);
        Server = Start(Folder["server"]);
        Assert.Equal(goesOn ? 32 : 31, Of(Return("阿郎")).Level);
    }

    [Fact]
    public void A_save_that_comes_in_place_of_ours_while_we_play_is_what_the_next_start_reads()
    {
        // Windows lets nobody replace an open file.
        if (OperatingSystem.IsWindows()) return;

        Of(Groom).Level = 31;
        PassSecondAndSave();
        Server.Database.Execute("VACUUM INTO $1", Folder["other.db"]);
        Of(Groom).Level = 32;
        PassSecondAndSave();
        File.Move(Folder["other.db"], Folder["server/server.db"], overwrite: true);
        Disconnect();
        Server.Dispose();
        Server = Start(Folder["server"]);
        Assert.Equal(31, Of(Return("阿郎")).Level);
    }

    [Fact]
    public void A_key_that_differs_from_its_index_is_noticed_before_a_second_record_comes_beside_it()
    {
        Of(Groom).Level = 31;
        PassSecondAndSave();
        Server.Get<SaveFeature>().Copy();
        byte[] key = Encoding.ASCII.GetBytes(Roster.KeyPrefix + Groom.RoleId);
        Disconnect();
        Server.Dispose();
        byte[] save = File.ReadAllBytes(Folder["server/server.db"]);
        save[save.AsSpan().IndexOf(key) + key.Length - 1] ^= 4;
        File.WriteAllBytes(Folder["server/server.db"], save);
        Logged.Allow("is damaged");
        for (int start = 0; start < 2; start++)
        {
            Server = Start(Folder["server"]);
            Assert.Equal(31 + start, Of(Return("阿郎")).Level++);
            PassSecondAndSave();
            Disconnect();
            Server.Dispose();
        }
    }

    [Fact]
    public void A_save_that_has_lost_everything_is_neither_copied_nor_taken_for_a_new_world()
    {
        Of(Groom).Level = 31;
        PassSecondAndSave();
        Server.Get<SaveFeature>().Copy();
        Disconnect();
        Server.Dispose();
        string path = Folder["server/server.db"];
        using (var save = new Database(Folder["server"]))
        {
            using (var file = new FileStream(path, FileMode.Open, FileAccess.Write, FileShare.ReadWrite)) file.SetLength(0);
            Assert.Throws<SqliteException>(save.MakeCopy);
        }

        // All that a young save has may still be in its log, and that may be lost.
        File.Delete(path);
        using (var empty = new SqliteConnection($"Data Source={path};Pooling=False"))
        {
            empty.Open();
            using SqliteCommand command = empty.CreateCommand();
            command.CommandText = "PRAGMA journal_mode = WAL";
            command.ExecuteNonQuery();
        }

        Assert.NotEqual(0, new FileInfo(path).Length);
        Logged.Allow("is damaged");
        Server = Start(Folder["server"]);
        Assert.Equal(31, Of(Return("阿郎")).Level);
    }

    [Fact]
    public void Where_the_copy_is_damaged_too_both_are_left_for_whoever_can_mend_them()
    {
        Server.Get<SaveFeature>().Copy();
        Disconnect();
        Server.Dispose();
        string[] files = [Folder["server/server.db"], Folder["server/server.copy.db"]];
        foreach (string file in files)
        {
            using FileStream save = File.OpenWrite(file);
            save.Position = 5000;
            save.Write(new byte[20_000]);
        }

        Logged.Allow("is damaged");
        byte[][] before = [.. files.Select(File.ReadAllBytes)];
        for (int attempt = 0; attempt < 2; attempt++) Assert.Throws<SqliteException>(() => Start(Folder["server"]));
        Assert.Equal(before, files.Select(File.ReadAllBytes));
    }

    [Fact]
    public void Whatever_is_missing_or_unreadable_the_server_starts_with_the_rest()
    {
        Marry(Groom, Bride);
        foreach (string line in new[] { "@阿郎 level 60", "@阿郎 guild 双灯", "@阿妹 guild 双灯" }) Server.Execute(line);
        Server.Get<AuctionFeature>().PutUp(Of(Groom), Bag.Make(new Amount(1400001, 5))[0], price: 500);
        Server.Get<TowerFeature>().Record([Of(Groom), Of(Bride)], floors: 10, score: 5000);
        Disconnect();
        Server.Dispose();

        List<string> keys;
        using (var whole = new Database(Folder["server"])) keys = whole.Query("SELECT key FROM records", row => row.GetString(0));
        string[] people = [.. keys.Where(key => key.StartsWith("character/", StringComparison.Ordinal))];
        string[] lots = [.. keys.Where(key => key.Contains('/') && !people.Contains(key))];
        string[][] losses =
        [
            people, [people[0]], [people[^1]], [people[^2]], lots,
            .. keys.Where(key => !key.Contains('/')).Select(key => new[] { key }),
        ];
        Logged.Allow("can't be read");
        List<string> failures = [];

        // Half of a record, no record, and one of another kind.
        string[] changes =
        [
            "UPDATE records SET state = substr(state, 1, length(state) / 2)", "DELETE FROM records", "UPDATE records SET state = '[]'",
        ];
        foreach ((int number, string[] lost) in losses.Index())
        {
            foreach (string change in changes)
            {
                string folder = Directory.CreateDirectory(Folder[$"mixed{number}{change[0]}{change.Length}"]).FullName;
                File.Copy(Folder["server/server.db"], Path.Combine(folder, "server.db"));
                using (var mixed = new Database(folder))
                {
                    foreach (string key in lost) mixed.Execute($"{change} WHERE key = $1", key);
                }

                try
                {
                    using GameServer started = Start(folder);
                    started.Advance(1.1);
                    using HeadlessClient newcomer = HeadlessClient.InWorld(started, "新客");
                    started.Execute("give 1103001 5");
                    started.Advance(1.1);
                }
                catch (Exception error)
                {
                    failures.Add($"{change}, {lost[0]}: {error}");
                }
            }
        }

        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }

    [Fact]
    public void A_lost_counter_gives_no_number_twice()
    {
        Server.Execute("@阿郎 give 1103001 5");
        long lastItem = Of(Groom).Bag.Items.Max(item => item.Id);
        Disconnect();
        Server.Dispose();
        using (var save = new Database(Folder["server"]))
        {
            Assert.Equal(2, save.Execute("DELETE FROM records WHERE key IN ('IdCounter', 'CharacterIds')"));
        }

        Server = Start(Folder["server"]);
        HeadlessClient newcomer = InWorld("新客");
        Server.Execute("give 1103001 5");
        Assert.True(Of(newcomer).Bag.Items.Min(item => item.Id) > lastItem);
        Assert.Equal("阿郎", Of(Return("阿郎")).Name);
    }

    private static List<string> Banners(HeadlessClient client) =>
        [.. client.Take<ResBroadcastMessage>().Select(message => message.notice!.content).Where(text => text.Contains("存档"))];
}
