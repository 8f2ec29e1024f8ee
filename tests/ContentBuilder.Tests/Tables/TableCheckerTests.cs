/*
 * Feeds small tables to the TableChecker and checks the problems that it names and the server and
 * client tables that it packs. Check adds the files of a test to Ground, which supplies the rows
 * that others refer to. Table texts separate their lines with '|', and the first two lines hold
 * the columns and their types.
 */
using kel.core;
using Kel.ContentBuilder.Tables;

namespace Kel.ContentBuilder.Tests.Tables;

public sealed class TableCheckerTests
{
    /// <summary>
    /// The two heading lines of srv_Way; the rows that are appended to it start with a '|' of their
    /// own.
    /// </summary>
    private const string WayTitles =
        "id,group,table,where,goods,name,hint,window,page|int,int,text,text,text,Language,Language,UI,text";

    /// <summary>
    /// Row 2 of the language holds a '[' on purpose, for the case in which a display name refers to
    /// it. Item 1001 is the only one that exists unless a test adds more.
    /// </summary>
    private static readonly TableFile[] Ground =
    [
        new("LanguageTemplate.csv", "id,value\n,\n1,sword\n2,[b]ad"),
        new("AttributeNameTemplate.csv", "id\nid\n401"),
        new("GoodsTemplate.csv", "q_id,q_name\n,\n1001,first"),
    ];

    [Theory]
    [InlineData("GoodsTemplate.14", "q_id,q_nmae|,|1,a", "(1,2)", "no column 'q_nmae'")]
    [InlineData("GoodsTemplate.14", "q_id,s_quality|,|## note|1,256", "(4,2)", "'256' is no Byte")]
    [InlineData("GoodsTemplate.14", "q_id,q_quickuse|,|1,", "(3,2)", "would read as true")]
    [InlineData("GoodsTemplate.14", "q_id,q_name|,|1,a,b", "(3,3)", "needs quotes")]
    [InlineData("GoodsTemplate.14", "q_id,q_name|,|1,a|2,\"b", "(4,1)", "malformed")]
    [InlineData("GoodsTemplate.14", "q_id|id|1001", "(3,1)", "taken by GoodsTemplate.csv:3")]
    [InlineData("GoodsTemplate.14", "q_id,q_describe|,|1,9", "(3,2)", "Language has no row '9'")]
    [InlineData("GoodsTemplate.14", "q_id,c_displayname|,|1,2", "(3,2)", "may not hold '['")]
    [InlineData("GoodsTemplate.14", "q_id,s_attributeindex|,|1,\"401_1_5,401_50\"", "(3,2)", "'401_50' has too few fields")]
    [InlineData("CompoundTemplate", "q_id,q_composegoods|,|1001,\"1001:1,7:2\"", "(3,2)", "Goods has no row '7'")]
    [InlineData("FunctionLimitTemplate", "functionID,DetalTipID|,|1,1|2,1:1;2:9", "(4,2)", "Language has no row '9'")]
    [InlineData("FunctionLimitTemplate", "functionID,Order|,|1,1|2,3", "(4,2)", "place 2")]
    [InlineData("LanguageTemplate.2", "id,value,markers|,,|3,%s and {0},%s %s {0}", "(3,2)", "2 of the marker %s")]
    [InlineData("LanguageTemplate.2", "id,value|,|3,提灯!", "(3,2)", "half-width mark")]
    [InlineData("LanguageTemplate.2", "id,value|,|3,提灯…", "(3,2)", "an ellipsis")]
    [InlineData("srv_BotTalk", "text,map|text,int|花%s 元宝,0", "(3,1)", "a space")]
    [InlineData("GlobalConfigTemplate", "name,value|,|autobuyDrug,1:30:1:1001:20:5", "(3,2)", "another price")]
    [InlineData("SkillTemplate", "q_skillID,q_skill_level|,|5,2", "(3,2)", "level 1")]
    [InlineData("HechengTemplate", "q_id,q_probability|,|1,\"1,5;1,6\"", "(1,1)", "HechengTemplate.csv:3")]
    [InlineData("GoodTemplate", "q_id|id|1", "(1,1)", "no table GoodTemplate")]
    [InlineData("srv_Drop", "id,item|int,Good|1,1001", "(2,2)", "'Good' is neither")]
    [InlineData("srv_Drop", "id|Goods|1001|1001", "(4,1)", "taken by srv_Drop.csv:3")]
    [InlineData("srv_Drop", "id,next|int,srv_Drop|1,2", "(3,2)", "srv_Drop has no row '2'")]
    [InlineData("srv_Way", WayTitles + "|1,1,srv_Shop,,item,1,1,0,", "(3,3)", "nothing can be had this way")]
    public void A_mistake_is_named_with_its_place(string file, string lines, string place, string reason)
    {
        using var quiet = new LogCapture();
        quiet.Allow("is left out");
        string problem = Assert.Single(Check((file, lines)).Problems).ToString();

        Assert.StartsWith($"{file}.csv{place}", problem);
        Assert.Contains(reason, problem);
    }

    [Fact]
    public void Files_join_by_their_number_and_may_differ_in_their_columns()
    {
        // File 14 is handed over before file 8, but the rows of 8 must come first: files are
        // ordered by number, neither as given nor as text.
        TableChecker checker = Check(
            ("srv_Drop.14", "id,at,sure,note|int,\"float,float,float\",bool,|14,\"1,2,3\",1,x"),
            ("srv_Drop.8", "id,item|int,Goods|8,1001"));

        Assert.Empty(checker.Problems);
        // Reads the packed bytes back, so the packing is tested along with the checking.
        PackedTable drops = PackedTableSet.FromBytes(checker.Server.ToBytes())["srv_Drop"];
        // A column that a file lacks reads as 0 or false in its rows.
        Assert.Equal([(8, 1001, false), (14, 0, true)], drops.Select(row => (row.Int("id"), row.Int("item"), row.Bool("sure"))));
        Assert.Equal(new Vector3(1, 2, 3), drops.Find("id", 14)!.Value.Point("at"));
    }

    [Fact]
    public void The_ways_to_an_item_follow_its_loot_and_its_shops()
    {
        // Drop 1 gives 1001 from level 15 on, which on the maps only monster 8 on 602 reaches.
        // Drop 2 has no limits, so 1002 is found on 601 already, and way 2 of the same group adds
        // nothing for it. Drop 3 starts at level 22, which suits dungeon 12 with level 30 but not
        // dungeon 11 with 9, whence "2:12" from its list and id.
        TableChecker checker = Check(
            ("srv_Way", WayTitles
                + "|1,1,Loot,\"rank=0,map=601\",item,1,1,0,|2,1,Loot,\"rank=0,map=602\",item,1,1,0,{map}"
                + "|3,3,srv_Shop,,item,1,1,211,{tab}|4,2,srv_Shop,tab=5,item,1,1,211,|5,4,Loot,map=610,item,1,1,520,{list}:{dungeon}"),
            ("srv_Monster", "id,level,rank|int,int,int|7,10,0|8,20,0|9,1,1"),
            ("srv_Dungeon", "id,map,level,list|int,int,int,int|11,610,9,1|12,610,30,2"),
            ("srv_DungeonWave", "id,dungeon,monsters,level|int,int,text,int|1,11,9:3,9|2,12,9:3,30"),
            ("srv_Spawn", "map,id,count|int,int,int|601,7,5|602,8,5"),
            ("GoodsTemplate.2", "q_id,q_name|,|1002,second"),
            ("srv_Drop", "id,source,item,from,to|int,int,Goods,int,int|1,1,1001,15,0|2,1,1002,0,0|3,2,1001,22,0"),
            ("srv_Shop", "id,item,tab|int,Goods,int|1,1001,4|2,1001,5"));

        Assert.Empty(checker.Problems);
        // Here q_id is the item's id times ten plus a running number, so 1001 has 10010 to 10013.
        // Rows follow the order of the ways, which puts 1002 first.
        Assert.Equal(
            [(10020, 0, ""), (10010, 0, "602"), (10011, 211, "4"), (10012, 211, ""), (10013, 520, "2:12")],
            checker.Client["CommonGotoTemplate"].Select(row => (row.Int("q_id"), row.Int("q_way_id"), row.Text("q_way_type"))));
    }

    /// <summary>
    /// Ground goes first, so when an id is taken twice the problem falls on the file of the test.
    /// </summary>
    private static TableChecker Check(params (string Name, string Lines)[] files) =>
        new([.. Ground, .. files.Select(file => new TableFile(file.Name + ".csv", file.Lines.Replace('|', '\n')))]);
}
