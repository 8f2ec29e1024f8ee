/*
 * Feeds malformed table texts and markup-laden player names to the text helpers and message
 * windows. Bad configuration has to end in a neutral value and a log line, and names have to come
 * out as written, although the text around them is formatted and its references are resolved.
 */
using com.proto;

namespace Kel.Tests;

public sealed class BadInputTests : CommonTest
{
    /// <summary>
    /// Holds colour and underline tags, a placeholder and two kinds of references, so any step that
    /// interprets a name changes it visibly.
    /// </summary>
    private const string Name = "[FF0000]a[u]%s<700703>{1211027}";

    [Fact]
    public void A_malformed_text_gives_the_neutral_value_and_one_log_line_however_often_it_is_read()
    {
        // GetAutobuyDrug reads this table instead of an argument. Its case therefore ignores the
        // text, which only serves to find the log line.
        UseTable<GlobalConfigTemplate>("name,value", "RecoverGoodID,\"1:2,1:3\"");
        (string Text, Func<string, bool> IsNeutral)[] cases =
        [
            ("1,x,3", text => Helper.ConvertVector3(text) == default),
            ("1,2", text => Helper.ConvertVector3(text) == default),
            ("[][][][][0-x]", text => !Helper.IsMeetLimitTimeNow(text, out long end, out _) && end == 0),
            ("[x][][][][]", text => !Helper.IsMeetLimitTimeNow(text, out _, out _)),
            ("9-x", text => Help.GetTimeString(text) == ""),
            ("1,mon", text => Help.TimeFormatTrans($"[][][][{text}][]") == ""),
            ("2018-5-1:2018-13-1", text => Helper.GetConfigDateTime(text).Count == 0),
            ("soon", text => !Helper.CompareDataTime("2018-01-01", text)),
            ("1|x,101=3,102=1=0=yes", text => Help.getGoodsByConfigs(1, text).Count == 0),
            ("1:2,1:3", _ => Help.GetAutobuyDrug().Count == 0),
            ("5,99999999999", text => Help.CompoundCost(text).costID == 0),
            ("5,,6", text => Help.GetAutoGoodsID(text) is null),
            ("abc,1;x,2", text => Helper.GetConfigGoods(text).Count == 0),
            ("401_7,402", text => Shared.GetRecastInfoDataList(text).Count == 0),
            ("401_x", text => Shared.GetAddonInfoList(text)[0].min == 0),
        ];

        foreach ((string text, Func<string, bool> isNeutral) in cases)
        {
            Logged.Clear();
            // Each text is read twice, yet the log, cleared before each case, may hold a single
            // line, and that line must quote the text.
            Assert.True(isNeutral(text) && isNeutral(text), text);
            Assert.Contains(text, Assert.Single(Logged.Lines));
        }
    }

    [Fact]
    public void Names_in_the_servers_tips_and_invitations_read_as_they_were_written()
    {
        Logged.Allow("找不到语言包");
        // In the first template %s takes a parameter as it is and %l looks it up, so "700703"
        // becomes 天. The same number inside the name must stay.
        UseTable<LanguageTemplate>("id,value", "1,%s:%l", "700703,天", "727110,{0}/{1}");
        MsgManager.Instance.ResPopMessage(new ResPopMessage { contentID = 1, @params = { Name, "700703" } });
        // The name fills both {0} and {1}, so its own braces must not be taken for places to fill.
        WindowMessageTips.Instance!.OnUnionInviteMessage(
            new ResUnionInviteMessage { sendInvitePlayerName = Name, entity = new UnionEntity { unionName = Name } });
        Seconds(0.5f);

        Assert.Equal($"{Name}:天", Markup.Strip(Assert.Single(UINormalTips.Instance!.Shown)));
        Assert.Equal($"{Name}/{Name}", Markup.Strip(WindowMessageTips.Instance.Current!.Text));
    }

    [Fact]
    public void A_broadcast_resolves_the_references_of_its_text_but_not_those_in_a_name()
    {
        // The second parameter lands inside braces and becomes a reference to an item, shown as
        // 【萤草膏】. The name has braces of its own, which stay as text, so references can't simply be
        // resolved after all parameters are filled in.
        MsgManager.Instance.ResBroadcastTipMessage(
            new ResBroadcastMessage { notice = new Notice { content = "%s{%s}", @params = { Name, $"{Salve}" } } });
        Seconds(0.5f);

        Assert.Equal($"{Name}【萤草膏】", Markup.Strip(TextOf(UIBroadcast.Instance!, "top/clip/Label_Notice")));
    }
}
