/*
 * Tests what survives a stop, a kill, a failing disk or a change of version, with SQLite files on
 * disk and servers started anew on them. Stage and Sell play one sale between two characters, and
 * AfterKill starts a second server on a copy of the files and sums up what it holds in a line of
 * text. StartOn edits the rows while the server is down. Play changes memory first, so tests save
 * or restart before they expect it in the file.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class SavingTests : GroundTest
{
    /// <summary>
    /// SQLite's write-ahead log, to which a commit is appended before it reaches server.db, so its
    /// length shows how far a save has got.
    /// </summary>
    private const string Log = "server.db-wal";
    private const string Untouched = "sword 1 0, money 0 100, sales 0";
    private const string Sold = "sword 0 1, money 100 0, sales 1";

    private int _copies;

    [Fact]
    public void Nobody_else_on_the_machine_reads_the_save()
    {
        // The whole mode is compared, so a single bit for group or others fails too.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(Folder["server"]));
    }

    [Fact]
    public void A_sale_has_happened_for_both_or_for_neither_wherever_the_kill_falls()
    {
        (HeadlessClient client, Character seller, Character buyer) = Stage();
        long before = new FileInfo(Folder[$"server/{Log}"]).Length;
        List<string> outcomes = [];
        Handle(client, player => Sell(seller, buyer, halfWay: () =>
        {
            // The buyer has paid and the seller has nothing yet. Even a change of map in the
            // middle of the sale must write neither half.
            World.Enter(player, World.FindMap(601)!.Lines[0]);
            outcomes.Add(AfterKill());
        }));
        PassSecondAndSave();

        // A kill during the save leaves some beginning of what that adds to the log.
        long after = new FileInfo(Folder[$"server/{Log}"]).Length;
        // SQLite passes over a transaction whose commit isn't in the log, so a save cut short must
        // read as Untouched. The loop stops before the full length, which the next line adds.
        for (long length = before; length < after; length += 2000) outcomes.Add(AfterKill(length));
        outcomes.Add(AfterKill());
        // Distinct keeps the order of first sight: Untouched, then Sold, and no third state such
        // as money gone without the sword.
        Assert.Equal([Untouched, Sold], outcomes.Distinct());
    }

    [Fact]
    public void A_save_that_the_file_refuses_half_way_is_undone_and_made_up_for()
    {
        (HeadlessClient client, Character seller, Character buyer) = Stage();
        Logged.Allow("disk is full");
        // FAIL leaves in place what the transaction wrote before the refused row, so the server
        // has to roll back by itself. Only the buyer's row is refused, and the seller's may
        // already be written.
        Server.Database.Execute(
            $"CREATE TRIGGER full BEFORE INSERT ON records WHEN new.key LIKE '%{buyer.Id}' BEGIN SELECT RAISE(FAIL, 'disk is full'); END");
        Handle(client, _ => Sell(seller, buyer, () => { }));
        PassSecondAndSave();
        Server.Database.Execute("DROP TRIGGER full");
        Assert.Equal(Untouched, AfterKill());

        // The sale isn't repeated, so Sold appears only if the server still counts the refused
        // changes as unsaved.
        PassSecondAndSave();
        Assert.Equal(Sold, AfterKill());
    }

    [Fact]
    public async Task A_slow_disk_holds_nobody_up_until_more_than_a_second_could_be_lost()
    {
        (HeadlessClient client, Character seller, _) = Stage();
        using var disk = new Database(Folder["server"]);
        Task late = Task.CompletedTask;
        // A transaction held by a second connection plays the slow disk. Half a second passes
        // under it: the heartbeat is answered, and the file still says level 1.
        disk.InTransaction(() =>
        {
            Server.Roster.Find(seller.Id)!.Level = 9;
            Server.Advance(0.5);
            client.Send(new Login_HeartBeatMessage());
            Assert.Single(client.Take<Login_HeartBeatMessage>());
            Assert.Equal(1, SavedLevel());

            // Now a full second is unsaved, so Advance must wait. It runs as a task because the
            // transaction ends only with this lambda, and a plain call here would wait for itself.
            late = Task.Run(() => Server.Advance(0.5));
            Assert.False(late.Wait(TimeSpan.FromMilliseconds(300)));
        });
        await late;
        Assert.Equal(9, SavedLevel());

        int SavedLevel() =>
            Server.Database.Query("SELECT state ->> 'Level' FROM records WHERE key LIKE '%' || $1", row => row.GetInt32(0), seller.Id).Single();
    }

    [Fact]
    public void Bots_the_absent_and_the_world_keep_their_state_and_no_id_comes_twice()
    {
        long absent = InWorld().RoleId;
        HeadlessClient deleter = InLobby($"account-{PlayerOf(InWorld("看客")).Character.Name}", register: false);
        long deleted = Server.Roster.Named("看客")!.Id;
        deleter.Send(new ReqDeletePlayerMessage { playerid = deleted });
        Restart();

        // A loop over all asks for nobody, so whoever is away sleeps on.
        Server.Roster.All.Single(character => character.Id == absent).RuneFloor = 7;
        Restart();

        long[] ids = [absent, Server.Roster.Bots.First().Id];
        foreach (long id in ids)
            Bag.Give(Server.Roster.Find(id)!, [new Amount(Sword, 1, Bound: true), Amount.Exp(1)], Reason.Gift);
        Server.State<Market>().Prices.Add(Amount.Gems(3));
        // Nothing is stored under this id, yet the next start must not hand it out again.
        long lastId = Server.NextId();
        Restart();

        Assert.All(ids.Select(Server.Roster.Find), character =>
            Assert.Equal((new Amount(Sword, 1, Bound: true), 1), (character!.Bag.Items.Last().Amount, character.Exp)));
        Assert.Equal(7, Server.Roster.Find(absent)!.RuneFloor);
        Assert.Equal([Amount.Gems(3)], Server.State<Market>().Prices);
        Assert.True(Server.NextId() > lastId);
        Assert.Null(Server.Roster.Find(deleted));
        Assert.True(InWorld("新人").RoleId > deleted);
    }

    [Fact]
    public void What_only_a_newer_version_knows_outlasts_play_on_this_one()
    {
        Pauper();
        Bag.Give(Server.Roster.Named("提灯")!, [new Amount(Sword, 1)], Reason.Console);
        Server.State<Market>().Sales = 3;
        StartOn("""
            UPDATE records SET state = json_set(state, '$.Pond', json('{"Carps": [3, null]}'), '$.Bag.Items[0].Pattern', 'carp')
                WHERE state ->> 'Name' = '提灯';
            UPDATE records SET state = json_set(state, '$.Tide', 1.5) WHERE key = 'Market';
            INSERT INTO records VALUES ('PondBook', '[1]')
            """);
        Logged.AssertFault("Character.Pond");
        Logged.AssertFault("Item.Pattern");
        Return();
        // Play changes the character, its bag and Market, so that they are saved anew and the
        // unknown members have to be written along.
        Server.Execute("level 40");
        Bag.Give(Server.Roster.Named("提灯")!, [new Amount(Sword, 1)], Reason.Console);
        Server.State<Market>().Sales++;
        Logged.AssertFault("Market.Tide");
        Restart();
        // concat_ws leaves out nulls, so one query serves both rows: the character has no Sales or
        // Tide, and Market no Level, Pond or Pattern. Nothing asks for PondBook, which must come
        // back as it was.
        Assert.Equal(
            ["""40 {"Carps":[3,null]} carp""", "4 1.5", "[1]"],
            Server.Database.Query("""
                SELECT concat_ws(' ', state -> 'Level', state -> 'Pond', state ->> '$.Bag.Items[0].Pattern', state -> 'Sales', state -> 'Tide')
                    FROM records WHERE state ->> 'Name' = '提灯' OR key = 'Market' UNION ALL SELECT state FROM records WHERE key = 'PondBook'
                """, row => row.GetString(0)));
    }

    [Fact]
    public void What_this_version_cannot_read_waits_for_one_that_can()
    {
        Logged.Allow("can't be read");
        Pauper();
        Server.State<Market>().Sales = 3;
        // json_replace touches only paths that exist, so this one change spoils Sales in Market
        // and Level in the characters.
        StartOn("UPDATE records SET state = json_replace(state, '$.Sales', json('[3]'), '$.Level', json('[1]'))");
        Assert.Null(Server.Roster.Named("提灯"));
        Server.State<Market>().Sales++;
        Restart();
        // The spoilt Market starts over, so Sales goes from 0 to 1, and that 1 outlasts the
        // restart.
        Assert.Equal(1, Server.State<Market>().Sales);

        // Rows under beside/ keep their values, so the 3 can only come from a mended row, not from
        // the 1 counted meanwhile.
        StartOn("UPDATE records SET state = json_replace(state, '$.Sales', 3, '$.Level', 1) WHERE key NOT LIKE 'beside/%'");
        Assert.Equal(3, Server.State<Market>().Sales);
        Return();
    }

    [Fact]
    public void Characters_of_the_first_file_format_are_taken_over()
    {
        Server.Dispose();
        using (var old = new Database(Folder["old"]))
        {
            // AUTOINCREMENT remembers 7 after its row is gone. Ids are taken over with
            // 1,000,000,000 added, so 4 becomes 1,000,000,004 and the next new one is
            // 1,000,000,008.
            old.Execute("""
                CREATE TABLE characters (id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER NOT NULL, name TEXT NOT NULL UNIQUE, state TEXT NOT NULL);
                INSERT INTO characters VALUES (4, 1, '提灯', '{"FunctionOrder":2,"OpenedFunctions":[201],"GuidesDone":[],"UserId":1,"ServerId":1,
                    "Name":"提灯","Job":1,"Sex":2,"ModelId":121,"Level":12,"Faction":1,"CreatedAt":5,"LastLoginAt":6,"MapId":600,
                    "Position":{"X":103,"Y":0,"Z":100},"FightSettings":{"30":1}}'), (7, 1, '故人', '{}');
                DELETE FROM characters WHERE id = 7
                """);
        }

        Server = Start(Folder["old"]);
        Server.Execute($"account account-提灯 {HeadlessClient.Password}");
        HeadlessClient client = Return();
        Assert.Equal(
            (1_000_000_004, 12, 600, 103), (client.RoleId, PlayerOf(client).Level, client.Map!.mapModelID, client.Map.position!.x));
        Assert.Equal(1_000_000_008, InWorld("看客").RoleId);
    }

    /// <summary>Starts anew on the save as another version might have left it.</summary>
    private void StartOn(string change)
    {
        Disconnect();
        // The server has to be down before the edit and start after it, or it would go on with
        // what it holds in memory.
        Server.Dispose();
        using (var save = new Database(Folder["server"])) save.Execute(change);
        Server = Start(Folder["server"]);
    }

    private (HeadlessClient, Character Seller, Character Buyer) Stage()
    {
        Pauper("卖家");
        Pauper("买家");
        // After the restart only the buyer comes back, so the sale is with a seller who is away.
        Restart();
        HeadlessClient client = Return("买家");
        Character seller = Server.Roster.Named("卖家")!;
        Character buyer = Server.Roster.Named("买家")!;
        Bag.Give(seller, [new Amount(Sword, 1)], Reason.Console);
        Bag.Give(buyer, [Amount.Money(100)], Reason.Console);
        PassSecondAndSave();
        return (client, seller, buyer);
    }

    private void Sell(Character seller, Character buyer, Action halfWay)
    {
        Assert.True(Bag.TryPay(buyer, Amount.Money(100)));
        halfWay();
        Bag.Give(
            buyer, [Bag.Take(seller, seller.Bag.Items.Single(item => item.ModelId == Sword).Id, 1)!], Reason.Auction);
        Bag.Give(seller, [Amount.Money(100)], Reason.Auction);
        Server.State<Market>().Sales++;
    }

    /// <summary>What a server finds that starts on the files as they are now, their log cut to that length.</summary>
    private string AfterKill(long? logLength = null)
    {
        string folder = Directory.CreateDirectory(Folder[$"killed{_copies++}"]).FullName;
        // The index file beside the log isn't copied, since SQLite builds it anew from the log.
        foreach (string file in new[] { "server.db", Log })
            File.Copy(Folder[$"server/{file}"], Path.Combine(folder, file));
        using (FileStream log = File.OpenWrite(Path.Combine(folder, Log))) log.SetLength(logLength ?? log.Length);

        using GameServer revived = Start(folder);
        string Held(int item) =>
            string.Join(' ', new[] { "卖家", "买家" }.Select(name => revived.Get<BagFeature>().Count(revived.Roster.Named(name)!, item)));
        return $"sword {Held(Sword)}, money {Held(ItemIds.Money)}, sales {revived.State<Market>().Sales}";
    }

    /// <summary>
    /// Its row has the class name as key, and the SQL above names its members, so a new name here
    /// needs a change there.
    /// </summary>
    private sealed class Market
    {
        public int Sales { get; set; }
        public List<Amount> Prices { get; } = [];
    }
}
