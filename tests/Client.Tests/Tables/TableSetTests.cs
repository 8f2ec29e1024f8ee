/*
 * Checks the life of a table set: loading, indexing by key, replacement by the next set, reloading
 * from files, and how far a failure spreads. The set initialises its tables and then runs a second
 * pass, OnAllDataInit, once they are filled; a later Load clears the old tables first.
 * FragileTable throws in a chosen one of these stages, so the tests can see which neighbours still
 * get their turn. Load replaces what the static holders show.
 */
using kel.core;

namespace Kel.Tests.Tables;

public sealed class TableSetTests : TableTest
{
    [Fact]
    public void The_first_row_of_a_key_wins_and_the_later_one_stays_in_the_array()
    {
        Load(Table<ModelTemplate>("ID,Name", "5,a", "7,b", "5,c"));

        // Lookup and QueryAll go by the key index, which keeps the first row of key 5, while
        // GetAll returns the raw array with all three rows. The place in the message counts rows
        // from 1.
        Assert.Equal("a", ModelTemplateData.GetModelName(5));
        Assert.Equal(3, ModelTemplateData.GetAll()!.Length);
        Assert.Equal(["a", "b"], ModelTemplateData.QueryAll(_ => true).Select(row => row.Name));
        Assert.Equal(["Duplicated key 5 (at ModelTemplate:3)"], Logged.Lines);
    }

    [Fact]
    public void A_new_set_replaces_the_rows_and_indexes_of_the_old_one()
    {
        Load(Table<ModelTemplate>("ID", "5"), Table<BossTemplate>("q_id,q_type", "1,1"));
        // This set has no ModelTemplate. Its old rows must go all the same, and lookups then give
        // null with a message instead of stale data.
        Load(Table<BossTemplate>("q_id,q_type", "2,2"));

        Assert.Equal([2], BossTemplateData.BossDatas.Keys);
        Assert.False(ModelTemplateData.IsInited);
        Assert.Null(ModelTemplateData.GetAll());
        Assert.Null(ModelTemplateData.GetTemplate(5));
        Assert.Equal(["Can't find data with 5 (at ModelTemplate )"], Logged.Lines);
    }

    [Fact]
    public void A_broken_row_costs_only_itself_and_is_reported_with_its_place()
    {
        // Faults are collected even with the log switched off.
        Log.Enabled = false;
        Load(Table<HuoBiTemplate>("q_id,q_huobi", "1,1;2", "2,x", "3,3"), Table<SuitTemplate>("q_id,q_suititem", "1,301", "2,301:7"));

        Assert.Equal([1, 3], HuoBiTemplateData.dataDic.Select(row => row.q_id));
        Assert.False(SuitTemplateData.HasTemplate(1));
        Assert.Equal(7, SuitTemplateData.GetTemplate(2)!.suitPosNameDic[301]);
        Assert.Collection(Logged.Faults,
            line => Assert.StartsWith("HuoBiTemplate.csv:4:", line),
            line => Assert.StartsWith("SuitTemplate.csv:3:", line));
    }

    [Fact]
    public void A_table_that_fails_to_start_or_to_clear_leaves_the_others_intact()
    {
        FragileTable[] tables = [.. new[] { "clear", "init", "" }.Select(stage => new SceneObject(stage).Add<FragileTable>())];
        // The null entry shows that a gap in the asset list is tolerated.
        new SceneObject("set").Add<TemplateDataAssets>(set => set.TemplateAssets = [null, .. tables.Select(table => table.Object)]);

        Assert.True(TemplateDataAssets.IsInited);
        // A table whose Init threw is left out of the second pass; otherwise it would be finished
        // here, since its OnAllDataInit doesn't throw.
        Assert.Equal([true, false, true], tables.Select(table => table.Finished));

        Load(Table<ModelTemplate>("ID", "5"));
        Assert.True(ModelTemplateData.HasTemplate(5));
        Assert.False(tables[2].Finished);
        // One fault comes from Init and one from Clear during the second Load. The unnamed table
        // behind them is still cleared.
        Assert.Equal(2, Logged.Faults.Count);
    }

    [Fact]
    public void A_table_that_fails_in_the_second_pass_does_not_keep_the_later_ones_from_theirs()
    {
        FragileTable[] tables = [.. new[] { "finish", "" }.Select(stage => new SceneObject(stage).Add<FragileTable>())];
        new SceneObject("set").Add<TemplateDataAssets>(set => set.TemplateAssets = [.. tables.Select(table => table.Object)]);

        // In contrast to a failing Init, a failure in the second pass leaves the set as a whole
        // uninitialised, although the later table completes its own pass.
        Assert.False(TemplateDataAssets.IsInited);
        Assert.True(tables[1].Finished);
        Assert.Single(Logged.Faults);
    }

    [Fact]
    public void Damaged_bytes_are_refused()
    {
        byte[] bytes = new PackedTableSet([Table<WordsTemplate>("type,values", "0,a;b", "1,")]).ToBytes();
        // Tries each shorter length, from the empty array to one byte missing, and expects the
        // same exception type rather than a stray index error.
        for (int length = 0; length < bytes.Length; length++)
            Assert.Throws<InvalidDataException>(() => PackedTableSet.FromBytes(bytes[..length]));
    }

    [Fact]
    public void A_reload_joins_the_files_of_a_table_and_keeps_the_rows_when_one_is_malformed()
    {
        Logged.Allow("keeps its rows");
        Load(Table<NoviceGuideTemplate>("GroupId", "1"), Table<NoviceGuideGroupTemplate>("GroupId,Step", "1,1"));
        // The files of a table may lie in subfolders, carry a number behind the table's name and
        // order their columns differently; their rows are joined.
        Directory.CreateDirectory(Folder["Forge"]);
        File.WriteAllText(Folder["Forge/NoviceGuideGroupTemplate.12.csv"], Csv("GroupId,Step", "1,12"));
        File.WriteAllText(Folder["NoviceGuideGroupTemplate.6.csv"], Csv("Step,GroupId", "6,1"));

        Assert.True(TableReloader.Reload(Folder.Path, nameof(NoviceGuideGroupTemplate)));
        // Adds an unclosed quote. The reload has to fail as a whole and leave the steps 6 and 12
        // of the previous one in place.
        File.AppendAllText(Folder["NoviceGuideGroupTemplate.6.csv"], "\n\"7,1");
        Assert.False(TableReloader.Reload(Folder.Path, nameof(NoviceGuideGroupTemplate)));

        Assert.Equal([6, 12], NoviceGuideTemplateData.GetNoviceGuideGroupItemList(1).Select(step => step.Step));
    }

    [Fact]
    public void A_clone_of_the_shipped_asset_loads_every_table_without_a_complaint()
    {
        Assets.Load<SceneObject>(PackedTableSet.ClientAsset)!.Clone();
        // The clone has to survive the clearing of the scene, because its tables are still asked
        // for afterwards.
        Stage.ClearScene();
        Frames();

        Assert.True(TemplateDataAssets.IsInited);
        Assert.Empty(Logged.Lines);
        Assert.All(
            Enum.GetValues<UI_ID_ENUM>().Where(id => id != UI_ID_ENUM.None), id => Assert.True(UITemplateData.HasTemplate(id), $"{id}"));
        // Follows a link across tables: the mage's creation row names a skill, whose level 1 must
        // have an action attached.
        Assert.NotNull(
            SkillTemplateData.GetTemplate(CreateTemplateData.GetTemplate(EOCCUPATION.OC_MAGE)!.q_skill_id, 1)!.GetSkillActionInfoM(0));
    }

    /// <summary>Fails in the stage that its object is named after.</summary>
    private sealed class FragileTable : TemplateData
    {
        public bool Finished { get; private set; }

        public override void Init() => FailIn("init");

        public override void OnAllDataInit()
        {
            FailIn("finish");
            Finished = true;
        }

        public override void Clear()
        {
            FailIn("clear");
            Finished = false;
        }

        private void FailIn(string stage)
        {
            // The name of the scene object selects the stage; the empty name matches none, which
            // makes a healthy neighbour.
            if (Name == stage) throw new InvalidOperationException(stage);
        }
    }
}
