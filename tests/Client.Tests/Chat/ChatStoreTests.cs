/*
 * Holds the base class for chat tests, which prepares the account and builds lines and whispers,
 * and the tests of how chat is stored, paced, parsed and cut into rows. Lines put in through
 * SetNewChat are stored directly, while OnResChat passes them on over time. Lines reads back the
 * channel in view without its markup. GetStringListByRes turns a line into segments, and
 * ChatLayout places segments in rows.
 */
using com.proto;
using static com.proto.Protos_ChatType;

namespace Kel.Tests;

public abstract class ChatTest : HudTest
{
    protected const int Horn = 1410001;

    /// <summary>
    /// Static, so it goes on rising from test to test and no two whispers share a moment.
    /// </summary>
    private static long s_moment;

    protected ChatTest() => GameApp.Account.SelectPlayer = new PlayerAttribute { id = Me.ID };

    protected static ChatManagerNew Chat => ChatManagerNew.Instance;

    protected static GameObjectManager Registry => GameObjectManager.Instance;

    /// <summary>
    /// The sender is 20 unless given, so a line counts as coming from someone else.
    /// </summary>
    protected static Chat_ResChatMessage Line(string text, Protos_ChatType channel = WORLD, long sender = 20) =>
        new()
        {
            content = text,
            chatType = channel,
            playerSnap = new PlayerSnap { id = sender, name = $"客{sender}", job = 1, sex = 1, level = 9 },
        };

    /// <summary>Each has its own moment, as the server sees to.</summary>
    protected static string Whisper(long from, long to, string text) =>
        $$"""{"p":{{from}},"su":1,"t":"{{to}}","tu":2,"te":{{++s_moment}},"c":"{{text}}"}""";

    /// <summary>
    /// Adds to the player that the constructor has made anew, so what is unlocked doesn't reach the
    /// next test.
    /// </summary>
    protected static void Unlock(params int[] functions) =>
        GameApp.Account.SelectPlayer!.functionValue.AddRange(functions);
}

public sealed class ChatStoreTests : ChatTest
{
    private static string[] Lines => [.. Chat.GetCurChannel(99).Select(line => Markup.Strip(line.content))];

    [Fact]
    public void Each_channel_keeps_its_newest_lines_and_loot_shows_only_in_its_own()
    {
        Chat.SetNewChat(Line("team", GROUP));
        Chat.SetNewChat(Line("loot", DROP));
        for (int i = 0; i < 32; i++) Chat.SetNewChat(Line($"{i}"));
        // Of 32 world lines the newest 31 remain, without 0. The team line is older but stays,
        // because it counts in its own channel.
        Assert.Equal(["team", .. Enumerable.Range(1, 31).Select(i => $"{i}")], Lines);

        Chat.NewGetChannel = DROP;
        Assert.Equal(["loot"], Lines);
    }

    [Fact]
    public void A_flood_is_paced_and_loses_its_oldest()
    {
        for (int i = 0; i < 40; i++) Registry.OnResChat(Line($"{i}"));
        Seconds(0.5f);
        Assert.InRange(Lines.Length, 10, 12);
        Seconds(2);
        // The first line goes through at once. Of the 39 that then wait, the newest 30 are kept,
        // so 1 to 9 are lost.
        Assert.Equal(["0", .. Enumerable.Range(10, 30).Select(i => $"{i}")], Lines);
    }

    /// <summary>
    /// The parts between the ^ signs fill the text of row 65. A third part lands at the end and a
    /// fourth is dropped, broken json gives empty parts, and an unknown row gives no line. A colour
    /// tag sent as a name stays readable text, as it outlives the stripping in Lines.
    /// </summary>
    [Theory]
    [InlineData(65, """{"str":"甲^乙"}""", "甲与乙结为道侣，灯火为证")]
    [InlineData(65, """{"str":"[ff0000]^乙^丙^丁"}""", "[ff0000]与乙结为道侣，灯火为证丙")]
    [InlineData(65, """{"str":"\ud800"}""", "与结为道侣，灯火为证")]
    [InlineData(65, "[str", "与结为道侣，灯火为证")]
    [InlineData(999, "", null)]
    public void A_quick_link_is_written_from_its_row(int link, string json, string? expected)
    {
        Chat.SetNewChat(new Chat_ResChatMessage { function = link, json = json, content = "forged" });
        Assert.Equal(expected, Lines.SingleOrDefault());
    }

    [Fact]
    public void The_first_of_the_highest_rolls_wins()
    {
        var result = new ResRollvalueMessage { good = new ItemAttribute { modelId = Horn, count = 2 } };
        // 8 and 9 both roll 80 and the earlier one wins. A roll of 0 is told as giving up, and the
        // player himself is addressed as 你.
        foreach ((long id, int value) in new[] { (Me.ID, 37), (8, 80), (9, 80), (10, 0) })
        {
            result.roll.Add(new RollValue { playerID = id, playerName = $"客{id}", rollvalue = value });
        }

        Chat.SetNewsForRoll(result);
        Seconds(0.5f);
        Assert.Equal(["你为{传音喇叭}掷出了37点", "客10放弃了{传音喇叭}", "客8赢得了{传音喇叭}×2"], [Lines[0], Lines[3], Lines[4]]);
    }

    /// <summary>
    /// An id becomes a link just where it stands in braces and belongs to an item, so {5} and the
    /// bare number stay text. In the same way #01 is an emoji and #99 is not.
    /// </summary>
    [Theory]
    [InlineData("a{1410001}b{1410001} 1410001", "Text a|ItemLink {传音喇叭}|Text b|ItemLink {传音喇叭}|Text  1410001")]
    [InlineData("{x{1410001}", "Text {x|ItemLink {传音喇叭}")]
    [InlineData("{abc}{5}ends in {", "Text {abc}{5}ends in {")]
    [InlineData("#01a##02#99#0", "Emoji #01|Text a#|Emoji #02|Text #99#0")]
    [InlineData("", "")]
    public void A_line_gives_the_same_segments_every_time(string content, string expected)
    {
        Chat_ResChatMessage line = Line(content);
        // Parses the same line object twice, so a parse that changed the line would give other
        // segments the second time.
        for (int parse = 0; parse < 2; parse++)
        {
            Assert.Equal(
                expected, string.Join('|', ChatManagerNew.GetStringListByRes(line).Select(segment => $"{segment.Kind} {segment.Text}")));
        }
    }

    [Fact]
    public void A_name_with_a_blank_is_linked_whole()
    {
        LanguageTemplate name = LanguageTemplateData.GetTemplate(GoodsTemplateData.GetTemplate(Horn)!.c_displayname)!;
        string shipped = name.value;
        Rename("Brass Horn");
        List<ChatSegment> segments = ChatManagerNew.GetStringListByRes(Line("{1410001}"));
        // The template is shared with the other tests, so the name is put back before the
        // assertion can fail.
        Rename(shipped);
        Assert.Equal([new ChatSegment(SegmentKind.ItemLink, "{Brass Horn}")], segments);

        void Rename(string text)
        {
            name.value = text;
            name.Init();
        }
    }

    /// <summary>
    /// Five units of 10 fill a row of 50. When six are cut, exactFits lets five stay, otherwise
    /// four. From 45 nothing fits and the text starts on row 1. Open tags are repeated on each new
    /// row until [-] closes the last one. A closing mark may not begin a row, so it takes the
    /// letter before it along.
    /// </summary>
    [Theory]
    [InlineData("aaaaa", 0, false, "0:aaaaa")]
    [InlineData("aaaaaa", 0, false, "0:aaaa|1:aa")]
    [InlineData("aaaaaa", 0, true, "0:aaaaa|1:a")]
    [InlineData("aa", 45, true, "1:aa")]
    [InlineData("[ff0000]aaaaa[u]aaaaaaa[-]aaaa", 0, true, "0:[ff0000]aaaaa[u]|1:[ff0000][u]aaaaa|2:[ff0000][u]aa[-]aaa|3:[u]a")]
    [InlineData("aaaa\U0001F3EEa", 0, true, "0:aaaa|1:\U0001F3EEa")]
    [InlineData("aWWa", 0, true, "0:a|1:W|2:W|3:a")]
    [InlineData("aaaaaa。", 0, true, "0:aaaaa|1:a。")]
    [InlineData("aaaaa，[-]。a", 0, true, "0:aaaa|1:a，[-]。a")]
    public void Text_is_cut_between_whole_characters_and_keeps_its_markup(string text, float start, bool exactFits, string expected)
    {
        // Each unit is 10 wide in a row of 50, and a W wider than the row.
        var layout =
            new ChatLayout(new WrapRules(50, EmojiWidth: 20, exactFits), part => Markup.Strip(part).Sum(unit => unit == 'W' ? 70 : 10));
        layout.Place([new ChatSegment(SegmentKind.Text, text)], start);
        Assert.Equal(expected, string.Join('|', layout.Pieces.Select(piece => $"{piece.Row}:{piece.Segment.Text}")));
    }
}
