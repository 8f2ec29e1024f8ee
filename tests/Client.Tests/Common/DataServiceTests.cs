/*
 * Runs the database service on real files in a test folder. Clear between steps drops the open
 * state, so what is read afterwards comes from the file. The second test first writes the file in
 * the shipped folder itself, then points the data folder elsewhere to make the service copy it.
 */
namespace Kel.Tests;

public sealed class DataServiceTests : EngineTest
{
    private const string FileName = "gameDatabase.db";
    /// <summary>
    /// The quote would end the string early if the text were pasted into a statement; it must come
    /// back unchanged.
    /// </summary>
    private const string Hostile = "x'); drop table Note; --";

    [Fact]
    public void Records_are_stored_found_and_deleted()
    {
        DataService service = Start();
        service.GetCreateDB<Note>();
        Note[] notes = [new() { Id = 1, Text = Hostile, Day = DayOfWeek.Friday, When = new DateTime(2030, 5, 1, 10, 0, 0) },
            new() { Id = 2 }, new() { Id = 3 }];
        Array.ForEach(notes, service.Insert);
        service.Clear();

        service.GetCreateDB<Note>();
        Assert.Equal(notes, service.QueryTable<Note>());
        // The key is compared as a value, so this condition matches no row.
        Assert.Equal(0, service.Delete<Note>("1 or 1=1"));
        Assert.Equal(1, service.DeleteAll<Note>(note => note.Text == Hostile));
        Assert.Equal(1, service.Delete<Note>(3));
        Assert.Equal(notes[1], service.Query<Note>(_ => true));

        service.CreateNewDB<Note>();
        Assert.Empty(service.QueryTable<Note>());
    }

    [Fact]
    public void The_shipped_file_is_copied_once_and_a_failed_copy_leaves_nothing()
    {
        Device.DataFolder = FileUtils.ShippedFolder = Directory.CreateDirectory(Folder["shipped"]).FullName;
        DataService service = Start();
        service.CreateNewDB<Note>();
        service.Insert(new Note { Id = 7 });
        service.Clear();

        Device.DataFolder = Directory.CreateDirectory(Folder["user"]).FullName;
        // The exclusive lock makes the copy fail: no connection, one error, and no partial file
        // that a later try could take for a finished one.
        using (File.Open(Folder[$"shipped/{FileName}"], FileMode.Open, FileAccess.Read, FileShare.None))
            Assert.Null(service.Connection);
        Assert.IsType<IOException>(Assert.Single(Caught));
        Caught.Clear();
        Assert.Empty(Directory.GetFiles(Device.DataFolder));

        RunUntil(() => service.Connection is not null);
        Assert.Equal(1, service.Delete<Note>(7));
        service.Clear();
        // The row deleted from the copy stays gone, so reopening hasn't copied the shipped file
        // again.
        Assert.Empty(service.QueryTable<Note>());
    }

    private static DataService Start() => new SceneObject("Database").Add<DataService>();

    /// <summary>
    /// A record, so that rows read back compare by their values.
    /// </summary>
    private sealed record Note
    {
        [PrimaryKey] public int Id { get; set; }

        public string? Text { get; set; }

        public DayOfWeek Day { get; set; }

        public DateTime? When { get; set; }
    }
}
