/*
 * Covers the helpers that turn numbers, references, conditions and packed table texts into what
 * the player reads. Many cases are pairs of expected and actual text given to AssertTexts; the
 * others compare lists or references. Some tests replace a table or set the role first, because
 * the helpers look both up when called. Markup symbols are shared by the whole program, so the
 * test that adds one takes it out again.
 */
using com.proto;

namespace Kel.Tests;

public sealed class TextTests : CommonTest
{
    /// <summary>
    /// Large numbers are cut to whole units, so 1234567890123 reads 12,345亿, yet 99999999 reads
    /// 10,000万. Style 2 names the decimal place, style 3 keeps the digits. int.MinValue has no
    /// positive counterpart and gives an empty text. Padding counts digits without the sign, and
    /// levels above 60 count anew: 65 is 巅峰5.
    /// </summary>
    [Fact]
    public void Numbers() => AssertTexts(
        ("9999", Help.SetNummberFormat(9999)), ("-50000", Help.SetNummberFormat(-50000)), ("12万", Help.SetNummberFormat(123456)),
        ("10,000万", Help.SetNummberFormat(99999999)), ("12,345亿", Help.SetNummberFormat(1234567890123)),
        ("1百万", Help.SetNummberFormat(1234567, 2)), ("1千万", Help.SetNummberFormat(12345678, 2)),
        ("99999999", Help.SetNummberFormat(99999999, 3)),
        ("9999", Help.GetStringByModelAndNum(0, 9999)), ("1万/1.9万", Help.GetStringByModelAndNum(0, 10000, 19999)),
        ("1.2亿", Help.GetStringByModelAndNum(0, 123456789)),
        ("十五", Helper.GetChineseNum(15)), ("二十", Helper.GetChineseNum(20)), ("负二十一", Helper.GetChineseNum(-21)),
        ("", Helper.GetChineseNum(int.MinValue)), ("两", Helper.GetChineseNum(2, true)), ("-007", Helper.IntToString(-7, 3)),
        ("60级", Helper.SetLevelorPeakLevel(60)), ("巅峰5", Helper.SetLevelorPeakLevel(65, suffix: false)));

    [Fact]
    public void A_text_is_made_only_when_what_it_shows_has_changed()
    {
        // Same compares references, not contents: inputs that read alike must give the very same
        // string, which spares building one at each refresh.
        Assert.Same(Help.SetNummberFormat(120_000), Help.SetNummberFormat(129_999));
        Assert.Same(Help.SetLastTimeShow(3725, 4), Help.SetLastTimeShow(3726, 4));
        Assert.Same(Help.SetLastTimeShowFormat(3725), Help.SetLastTimeShowFormat(3726));
        // 7 and -1 share one colour, so they share one text as well.
        Assert.Same(Helper.ColorTextByQuality(7, "x"), Helper.ColorTextByQuality(-1, "x"));
    }

    [Fact]
    public void References_are_resolved_only_inside_their_brackets()
    {
        // The id 1 has no language entry; without this the expected log line could count as a
        // failure.
        Logged.Allow("找不到语言包，ID=1");
        Assert.Equal("a天b<x><1>天", Help.DealLanguage("a<700703>b<x><1><700703>"));

        // Braces are kept around the name. A bare number and a braced id without goods stay as
        // they are.
        string text = $"{{{Salve}}} and {Salve} and {{5}}";
        Assert.Equal(Salve, Assert.Single(Help.DealGoodsID(ref text)).q_id);
        Assert.Equal($"{{萤草膏}} and {Salve} and {{5}}", text);
        AssertTexts(("abc", Help.RemoveStrColor("[ff0000]abc[-]")), ("a]b[c", Help.RemoveStrColor("a]b[c")));
    }

    [Fact]
    public void An_escaped_name_is_shown_as_it_was_written()
    {
        const string Name = "[FF0000]a[-][u][sprite=dot]<700703>{1211027}§1";
        Markup.Symbols["§1"] = "dot";
        // Escaping comes before colouring, so that the colour tag still works while the tags
        // inside the name are plain text.
        string line = Help.DealLanguage(Helper.ColorTextByQuality(2, Markup.Escape(Name)));
        Help.DealGoodsID(ref line);
        string shown = Markup.Strip(line);
        // Taken out before the assertion, so that a failure there doesn't leave the symbol to
        // other tests.
        Markup.Symbols.Remove("§1");

        Assert.Equal(Name, shown);
    }

    [Fact]
    public void Input_checks_refuse_with_true()
    {
        // Null and empty texts pass. The １ is a full-width digit, which a Unicode digit test would
        // accept.
        Assert.Equal([true, true, false, false], new[] { "a b", "a\"", "abc,def", null }.Select(Help.CheckStrSpecial));
        Assert.Equal(
            [true, true, false, false], new[] { "abc_1", "灯", "aB1", "" }.Select(Help.CheckStrOnlyHaveNumAndEn));
        Assert.Equal([true, true, false], new[] { "13a", "１", "138" }.Select(Help.CheckStrOnlyHaveNum));
    }

    /// <summary>
    /// The progress is red while short of its goal and green once reached. An unknown type or key
    /// gives an empty text.
    /// </summary>
    [Fact]
    public void Conditions() => AssertTexts(
        ("[4d393a]等级达到50级（[ff0000]30[-]/50）[-]", Help.GetConditionStr(new AchCondition { type = 18, key = 1, value = 50, curValue = 30 })),
        ("[4d393a]完成{9}（[00ff00]2[-]/2）[-]", Help.GetConditionStr(new AchCondition { type = 21, info = "{9}", value = 2, curValue = 2 })),
        ("", Help.GetConditionStr(new AchCondition { type = 12, key = 5 })),
        ("", Help.GetConditionStr(new AchCondition { type = 18, key = 19 })));

    [Fact]
    public void Attributes()
    {
        // 1000 is the divisor for type 440: 125 / 1000 is 12.5%. Equal bounds are shown as one
        // number.
        UseTable<AttributeNameTemplate>("id,q_percent", "440,1000");
        AssertTexts(
            (":+10-20", Helper.Back_Addinfor(new AddonInfo(401, 10, 20), true, true)),
            ("12.5%", Helper.Back_Addinfor(new AddonInfo(440, 125, 125))),
            ("物理攻击:10", Help.GetAddionString(new AddonInfo(401, 10, 0))));
        // Five grades over 0 to 100, with the upper edge included: 20 is still grade 1, 21 is
        // grade 2. Values outside get 0.
        Assert.Equal<byte>(
            [0, 1, 1, 2, 5, 0], new[] { -1, 0, 20, 21, 100, 101 }.Select(value => Help.GetAttQualityValue(100, 0, value, 1)));

        // Of two entries with the same type, the first is kept.
        Assert.Equal(5, Assert.Single(Shared.GetAddonInfoDic("401_1_5,401_1_7")).Value.max);
        PlayAs(job: 1, gender: 1);
        // Second list taken from the first: 300 - 100 = 200 and 90 - 80 = 10, in order of type.
        // 403 would shrink by 30, 402 is for job 2 and 999 isn't a known type, so they drop out.
        List<AddonInfo> grown = Shared.GetAddonInfoListByOcc(
            "403_50,401_90_150,400_300,402_5_5_2,999_1", "400_100,401_80_150,403_80");
        Assert.Equal([(400, 0, 200), (401, 10, 0)], grown.Select(addon => (addon.type, addon.min, addon.max)));
        Assert.Equal(
            [(401, 7), (0, 2)], Shared.GetRecastInfoDataList("401_7,x_2").Select(addon => (addon.type, addon.value)));
    }

    [Fact]
    public void Packed_texts_choose_by_occupation_and_gender()
    {
        // An entry is chapter, model and turn, or a choice of job_gender_model. The quotes keep
        // its commas inside one field.
        UseTable<GlobalConfigTemplate>("name,value", "ChapterModelId,\"3:20001:180,4:1_1_10001|2_2_20002,5:1|2\"");
        PlayAs(job: 2, gender: 2);

        // In the music text the bar parts the genders and the comma the jobs, so job 2 and gender
        // 2 reach d. A text without any choice is returned as it is, while one that leaves this
        // role out gives an empty text. The 100 takes chance out of the sound cases.
        AssertTexts(
            ("b", Help.GetSKillIconNameByOcc("1:a;2:b")), ("", Help.GetSKillIconNameByOcc("1:a;3:b")),
            ("a", Help.GetSKillIconNameByOcc("a")),
            ("d", Help.GetRunMusicData("1:a,2:b|1:c,2:d")), ("step", Help.GetRunMusicData("step")),
            ("b", Help.IsPlaySoundProbability("100:a|b")), ("a", Help.IsPlaySoundProbability("100:a|b", Sexes.Female)), ("", Help.IsPlaySoundProbability("100:a")));
        Assert.Equal([20001, 20002, 0, 0], new[] { 3, 4, 5, 6 }.Select(Help.GetChapterModelId));
        Assert.Equal([180, 0], new[] { 3, 4 }.Select(Help.GetChapterModelRot));
        // The broken entry 5 is reported once; the missing chapter 6 gives 0.
        Assert.Single(Logged.Lines, line => line.Contains("章节模型数据异常"));
        // A missing time is 0, but the unreadable one ends the list, so d is lost.
        // GetHookDistance, in contrast, skips what it can't read and goes on.
        Assert.Equal(
            [("a", 30), ("b", 0)], Help.GetSceneMusicData("a:30,b,c:x,d")!.Select(music => (music.Name, music.Time)));
        Assert.Equal([3, 5], Help.GetHookDistance("3,x,5"));
    }
}
