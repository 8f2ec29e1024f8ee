/*
 * Gives the helper tests a running client, a role and short ways to set up what the helpers read.
 * The constructor starts the client first and then selects a blank role, which PlayAs and Hold go
 * on to shape. The tables, the bag and the role are reached through shared instances, so a change
 * shows in all later calls of the same test.
 */
using com.proto;
using kel.core;
using tavo.core;

namespace Kel.Tests;

/// <summary>A started client with a chosen role, for the helpers.</summary>
public abstract class CommonTest : ClientTest
{
    protected const int Salve = 1211027;
    protected const int Powder = 1211028;
    protected const int Ingots = 1102001;

    protected CommonTest()
    {
        StartClient();
        GameApp.Account.SelectPlayer = new PlayerAttribute();
    }

    protected static Helper Help => Helper.Instance;

    protected static DataManager Shared => DataManager.Instance;

    internal static void UseTable<TRow>(string titles, params string[] rows)
    {
        // The titles fill the first two lines, so the data starts on the third.
        var import = new TemplateDataSet();
        import.LoadDataWithString(typeof(TRow), string.Join('\n', [titles, titles, .. rows]));
        TemplateDataAssets.Replace(typeof(TRow), import);
    }

    /// <summary>
    /// Adds a new stack at each call, even for an id already held; the returned stack can be
    /// changed in place.
    /// </summary>
    protected static Goods Hold(int id, long amount = 1)
    {
        var goods = new Goods { goodindex = id, Amount = amount };
        Player.MainPlayer.PackegGoods.Add(goods);
        return goods;
    }

    protected static void PlayAs(int job, int gender)
    {
        Player.MainPlayer.Job = job;
        Player.MainPlayer.Gender = gender;
    }

    /// <summary>Compares all cases at once, so that a failure shows every text that is wrong.</summary>
    protected static void AssertTexts(params (string Expected, string Actual)[] cases) =>
        Assert.DoesNotContain(cases, each => each.Expected != each.Actual);
}
