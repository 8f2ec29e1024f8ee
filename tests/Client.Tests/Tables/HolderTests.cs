/*
 * Feeds small hand-made tables through the stored form with Load and checks what the row classes
 * and table holders derive from their text columns: costs, fight power, suits, menus, doors,
 * wedding slots, model placements. Load puts in a whole new table set, which the static holders
 * then answer from, so a test has to call it before it asks anything. Malformed cells are part of
 * the inputs, and where a test counts Logged.Lines the number of complaints belongs to the
 * expected behaviour.
 */
namespace Kel.Tests.Tables;

public sealed class HolderTests : TableTest
{
    /// <summary>
    /// Reading stops at the first bad entry and keeps what came before it: in "1001:5,abc:2,1001:1"
    /// the first entry stays and the last, though valid, is dropped. A missing number counts as 1
    /// and a missing quality as 0. The job comes from the s_job column of the goods row, which is
    /// why the table has to be loaded first.
    /// </summary>
    [Theory]
    [InlineData("0", "", 0)]
    [InlineData("", "", 2)]
    [InlineData("1001,1001:5:3", "1001×1 q0 job2,1001×5 q3 job2", 0)]
    [InlineData("1001:5,abc:2,1001:1", "1001×5 q0 job2", 2)]
    [InlineData("9:1,1001:1", "", 3)]
    public void A_cost_is_read_up_to_its_first_mistake(string text, string goods, int warnings)
    {
        Load(Table<GoodsTemplate>("q_id,s_job", "1001,2"));

        List<PayGood> read = PayGood.GetPayGoodNew(text, ',', ':');
        Assert.Equal(goods, string.Join(',', read.Select(good => $"{good.index}×{good.nNumber} q{good.quality} job{good.nOccupation}")));
        Assert.Equal(warnings, Logged.Lines.Count);
    }

    /// <summary>
    /// Unlike the cost reader above, this one passes over a bad entry: item 9 has no row and the
    /// next entry is empty, yet 1001:2 behind them is still returned.
    /// </summary>
    [Theory]
    [InlineData(null, "", false)]
    [InlineData("0", "", false)]
    [InlineData("9:1,,1001:2", "1001×2", true)]
    public void A_list_of_items_may_be_empty_and_goes_on_behind_an_unknown_one(string? text, string goods, bool warns)
    {
        Load(Table<GoodsTemplate>("q_id,s_job", "1001,2"));

        Assert.Equal(goods, string.Join(',', PayGood.ListOf(text).Select(good => $"{good.index}×{good.nNumber}")));
        Assert.Equal(warns, Logged.Lines.Count > 0);
    }

    /// <summary>
    /// The second field restricts the occupation: with 1 there, occupations 4 and 0 get the power
    /// while 2 and 6 get nothing. Attribute 2003 yields 0 although q_phy_deep has a weight.
    /// </summary>
    [Theory]
    [InlineData("401_1_10", 4, 25)]
    [InlineData("401_1_10", 2, 0)]
    [InlineData("401_1_10", 0, 25)]
    [InlineData("401_1_10", 6, 0)]
    [InlineData("401_10", 1, 0)]
    [InlineData("424_0_10", 1, 30)]
    [InlineData("2003_0_10", 1, 0)]
    public void Fight_power_weighs_the_third_field_by_the_last_row(string addon, int occupation, float power)
    {
        // Two rows show which one supplies the weights. The last gives 10 × 2.5 = 25 for 401 and
        // 10 × 3 = 30 for 424; the 9s of the first would give 90.
        Load(Table<ForceTemplate>("q_Occupation,q_attack_max,q_crit,q_phy_deep", "1,9,9,9", "2,2.5,3,7"));
        Assert.Equal(power, AddonInfo.GetAddonAtckValue(AddonInfo.ParsingStr(addon, 0)!, occupation));
    }

    [Fact]
    public void A_boss_admits_by_the_first_entry_of_a_vip_level()
    {
        // Level 0 is listed twice and the earlier 2 beats the later 5. The empty entry and the
        // lone 3 do no harm to 1:3 behind them, and level 2, which has no entry, gets 0.
        Load(Table<BossTemplate>("q_id,q_daily_entry", "1,\"0:2,,3,1:3,0:5\""));

        Assert.Equal([2, 3, 0], new[] { 0, 1, 2 }.Select(BossTemplateData.Rows[0].GetMaxTimes));
    }

    [Fact]
    public void Items_unpack_suits_and_round_their_power_down_where_strengthening_rounds_up()
    {
        // Attribute 401 comes twice and the later value 1 replaces the 9, so the power is 1.6 +
        // 1.6 = 3.2. The item rounds that sum down to 3, the strengthening row rounds up to 4.
        const string addons = "\"401_0_9,401_0_1,403_0_1\"";
        Load(Table<ForceTemplate>("q_attack_max,q_defense", "1.6,1.6"),
            Table<GoodsTemplate>(
                "q_id,q_name,s_attributeindex,q_suittype,q_suitcost,q_buff_id", $"1,sword,{addons},a:5;b:7,x_y:200_z:300,2001_3"),
            Table<GoodsUpTemplate>("q_postionid,q_uplevel,q_property", $"301,1,{addons}"));

        GoodsTemplate sword = GoodsTemplateData.GetTemplate("sword")!;
        Assert.Equal(
            (3, 4), (sword.GetAttackValue(1), GoodsUpTemplateData.GetGoodsUpTemplate(301, 1)!.GetAttackValue(1)));
        // Types and costs are paired by position: the 7 of the second type meets the 200 of the
        // second part between underscores. The first part, x, has no number and gives no pair, and
        // 300 has no type to go with.
        Assert.Equal([new(7, "200")], sword.suitcostList.ToArray());
        Assert.Equal((2001, 3), (sword.buffID, sword.buffLv));
    }

    [Fact]
    public void The_compose_menu_loses_empty_branches_and_gets_them_back_in_order()
    {
        Load(Table<HechengTemplate>("q_id,q_label1,q_job,q_probability", "1,10,1,\"1,5000;2,8000\"", "2,20,1,0", "3,30,0,0", "4,30,1,0"));

        // The predicate names the rows to leave out, not those to keep: rows 1, 2 and 4 have job
        // 1, so only row 3 remains and the branches 10 and 20 vanish.
        var menu = HechengTemplateData.GetFiltrateData(row => row.q_job == 1);
        Assert.Equal([3], Assert.Single(menu).Value[0][0][0].Keys);
        // The same menu object is refilled on each of these calls, so a result held from an
        // earlier call changes with the next one. Branch 10 has to return in front of 30, not
        // behind it.
        Assert.Same(menu, HechengTemplateData.GetFiltrateData(null));
        Assert.Equal([10, 20, 30], menu.Keys);
        // Probabilities are stored in ten-thousandths: 8000 for key 2 becomes 0.8.
        Assert.Equal(0.8f, menu[10][0][0][0][1].GetProbability(2));
    }

    [Fact]
    public void Functions_are_indexed_by_order_and_by_trigger()
    {
        Load(Table<FunctionLimitTemplate>("functionID,Type,ShowType,Order,showmodelid", "1,2,1,1,1:100;2:200", "2,5,1,1,300", "3,1,0,0,0"));

        FunctionLimitTemplate[] rows = FunctionLimitTemplateData.Rows;
        // Rows 1 and 2 share order 1, and only the first is listed. The triggers come out in
        // descending order, without the 1 of the third row, whose ShowType and Order are 0.
        Assert.Equal([new(1, 1)], FunctionLimitTemplateData.OrderIDList.ToArray());
        Assert.Equal([5, 2], FunctionLimitTemplateData.FunctionList.Keys);
        Assert.Equal([200, 0, 300], new[]
        {
            (0, 2),
            (0, 3),
            (1, 3),
        }.Select(ask => FunctionLimitTemplateData.GetModelID(rows[ask.Item1], ask.Item2)));
    }

    /// <summary>
    /// Entries read occupation:sex:model, and 0 matches any occupation or sex. A comma may part
    /// entries in a text that also has a semicolon, as the second case shows, but with commas alone
    /// 7002 isn't found and the result is 0.
    /// </summary>
    [Theory]
    [InlineData("1:1:5001;1:2:5002;2:0:5003", 1, 2, 5002)]
    [InlineData("1:1:5001;1:2:5002,2:0:5003", 2, 1, 5003)]
    [InlineData("0:0:6001", 3, 2, 6001)]
    [InlineData("1:0:7001,2:0:7002", 2, 1, 0)]
    public void An_artifact_chooses_its_model_by_occupation_and_sex(string models, int occupation, int sex, int model) =>
        Assert.Equal(model, new ArtifactTemplate { q_model = models }.GetModleID(occupation, sex));

    [Fact]
    public void A_door_for_everybody_comes_before_that_of_a_camp()
    {
        // Entries read map, door, camp, with camp 0 open to all. For map 2 door 5 wins although
        // door 4 of camp 1 is listed earlier, and door 7 comes too late. Map 3 has only a door of
        // camp 1, so camp 2 gets null.
        Load(Table<TransmitTemplate>("mapID,linkMaps", "1,\"2,4,1;2,5,0;2,7,0;3,6,1;9,9;9,x,0\""));

        Assert.Equal(5, TransmitTemplateData.GetMapDoor(1, faction: 1, 2)!.doorID);
        Assert.Equal(6, TransmitTemplateData.GetMapDoor(1, faction: 1, 3)!.doorID);
        Assert.Null(TransmitTemplateData.GetMapDoor(1, faction: 2, 3));
        Assert.Equal(3, Logged.Lines.Count);
    }

    [Fact]
    public void Wedding_slots_move_on_to_the_new_day_after_midnight()
    {
        Load(Table<MarryTemplate>("q_id,q_time", "1,\"12:00-12:30,18:00-18:30\""));
        MarryTemplate wedding = MarryTemplateData.Rows[0];
        DateTime firstDay = wedding.DataTimeCache.Keys.First().Date;

        RunUntilTomorrow();
        // The values are the ends of the slots: 24 + 12.5 = 36.5 and 24 + 18.5 = 42.5 hours after
        // the first midnight. The slots of the old day must be gone, not merely followed by new
        // ones.
        Assert.Equal([firstDay.AddHours(36.5), firstDay.AddHours(42.5)], wedding.DataTimeCache.Values);

        // Steps until the local date differs from the day in the cache, so the test works at
        // whatever hour the clock starts.
        void RunUntilTomorrow()
        {
            while (Time.UtcNow.LocalDateTime.Date == firstDay) FrameLoop.Step(3600);
        }
    }

    [Fact]
    public void Vectors_of_mounts_and_placements_keep_their_slots()
    {
        Load(Table<MountTemplate>("q_ID,q_pos", "1,\"(1,2,3);(1,2);4,5,6\""),
            Table<UIModelSizeTemplate>("q_id,q_modelSize", "m,1_2_3_4;1_5_1_2_3_0_90;1_9_0_0_0;2_1_0_0_0_0_90_0"));

        // Slot 0 stays unset and entries fill the array from 1. The two-number entry leaves its
        // slot at default instead of moving 4,5,6 forward, and brackets are optional.
        Assert.Equal([default, new(1, 2, 3), default, new(4, 5, 6), default, default], MountTemplateData.Rows[0].qPos!);
        Dictionary<EModelUIType, ModelSizePos> places = UIModelSizeTemplateData.Rows[0].ModelSizePosCache;
        ModelSizePos first = places[EModelUIType.EMUIT_Task];
        // Four fields are too few, so the first entry is passed over. The second has size 5 and
        // only two of three angles, which leaves the rotation at identity. The third repeats type
        // 1 and doesn't replace it.
        Assert.Equal((5f, new Vector3(1, 2, 3), Quaternion.Identity), (first.size, first.pos, first.rotate));
        Assert.Equal(Rotations.Yaw(90), places[EModelUIType.EMUIT_Mount_Collet].rotate);
    }

    [Fact]
    public void Costs_and_levels_are_looked_up_across_rows()
    {
        Load(Table<PacketGridsTemplate>("q_id,q_type,q_needGem", "1,0,0", "2,0,10", "3,1,7", "4,0,20"),
            Table<UnionResourceTemplate>("q_id,q_level,q_type,q_currencyNum", "10,1,3,500", "11,2,3,800", "12,1,1,5"),
            Table<RuneItemTemplate>("id,runeitemid,level,q_resolve_item", "1,9,1,", "2,9,2,\"5,1;1117001,100\"", "3,9,3,\"1117001,300\""));

        // The first argument runs opposite to q_type: 1 sums the rows of type 0 (10 + 20 = 30) and
        // 0 those of type 1 (7). An upper bound of 9, beyond the last row, is accepted.
        Assert.Equal((30, 7), (PacketGridsTemplateData.GetCost(1, 1, 9), PacketGridsTemplateData.GetCost(0, 0, 9)));
        // The price comes from the row of the next level, of type 3 only: level 1 finds 800, level
        // 2 is the highest and gives 0, and the unknown level 3 gives -1.
        Assert.Equal([800, 0, -1], Enumerable.Range(1, 3).Select(UnionResourceTemplateData.GetLevelupres));
        // The amount of item 1117001 is the total experience at which a level begins, inclusive:
        // 250 lies between 100 and 300, and 300 just reaches level 3. Item 5 in the same cell is
        // ignored.
        Assert.Equal(
            [1, 2, 3], new long[] { 50, 250, 300 }.Select(experience => RuneItemTemplateData.GetLevel(9, experience)));
    }

    [Fact]
    public void The_later_row_of_a_buff_counts_and_an_unknown_buff_forbids_nothing()
    {
        Load(Table<BuffTemplate>("q_id,q_buff_id,q_buff_level,q_fight_state", "1,5,1,", "2,5,1,\"7,2\""));

        Assert.True(BuffTemplateData.GetTemplate(5, 1) is { CanMove: false, CanBeSelect: false });
        // An unknown level still yields an object with permissive answers; the property pattern
        // would fail on null.
        Assert.True(BuffTemplateData.GetTemplate(5, 2) is { CanMove: true, CanBeSelect: true });
    }
}
