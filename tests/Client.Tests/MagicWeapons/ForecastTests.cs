/*
 * Compares what the client forecasts for growth and power with fixed values and with the server's
 * own count. The theories call WeaponFormulas and UIWeaponExp.Portions directly. The last test
 * changes weapons, runes and artifacts through requests, and its helper Check compares the number
 * on a freshly opened page with the power that the server's character has gained since Check
 * began.
 */
using com.proto;

namespace Kel.Tests;

public sealed class ForecastTests : RelicTest
{
    /// <summary>
    /// Growth may be negative: at level 3 a basic value of 10 becomes 12 with a growth of 7, and 8
    /// with -7. The occupation matters too, as occupation 2 gets 0 from type 401 but 5 from type
    /// 402.
    /// </summary>
    [Theory]
    [InlineData(400, 100, 25000, 0, 0, 102)]
    [InlineData(400, 100, 35000, 0, 0, 104)]
    [InlineData(407, 1, 100000, 20, 0, 21)]
    [InlineData(403, 1, 100000, 20, 0, 33)]
    [InlineData(401, 5, 0, 1, 2, 0)]
    [InlineData(402, 5, 0, 1, 2, 5)]
    [InlineData(420, 10, 7, 3, 0, 12)]
    [InlineData(420, 10, -7, 3, 0, 8)]
    public void A_weapon_grows(int type, int basic, int growth, int level, int job, int value) =>
        Assert.Equal(value, WeaponFormulas.Attribute(type, basic, growth, level, job));

    /// <summary>
    /// The fifth case shows the rounding: 2 × 0.2 is 0.4, which counts as 1 and is worth 5, where
    /// rounding down would leave nothing to weigh. The weight depends on the occupation: 100 of
    /// type 402 are worth 0 to occupation 1 and 1000 to occupation 2.
    /// </summary>
    [Theory]
    [InlineData(400, 5, 1, 1, 3)]
    [InlineData(400, 41, 0.2f, 1, 5)]
    [InlineData(402, 100, 1, 1, 0)]
    [InlineData(402, 100, 1, 2, 1000)]
    [InlineData(453, 2, 0.2f, 3, 5)]
    [InlineData(420, 100, 1, 1, 0)]
    public void Its_share_is_rounded_up_and_then_weighed(int type, int value, float ratio, int job, int power) =>
        Assert.Equal(power, WeaponFormulas.Power(type, WeaponFormulas.Share(value, ratio), job));

    /// <summary>
    /// The two foods are worth 20 and 50 apiece. A need of 130 takes all five of the first, 100 in
    /// sum, and one of the second for the missing 30. In the last case the need exceeds the whole
    /// stock, so everything is taken, in a count beyond the range of int.
    /// </summary>
    [Theory]
    [InlineData(30, 5, 9, "1:2")]
    [InlineData(130, 5, 9, "1:5 2:1")]
    [InlineData(130, 0, 9, "2:3")]
    [InlineData(long.MaxValue / 2, 1, 4_000_000_000_000, "1:1 2:4000000000000")]
    public void Food_is_taken_in_its_order(long need, long small, long large, string portions) => Assert.Equal(
        portions, string.Join(
            ' ', UIWeaponExp.Portions(need, [(1, small, 20), (2, large, 50)]).Select(portion => $"{portion.goodid}:{portion.num}")));

    [Fact]
    public void What_each_page_shows_is_the_power_that_was_gained()
    {
        Begin();
        foreach (int item in (int[])[1450002, 1451004, 1452004, 1453001, 1117001]) Gain(item, 500);
        long lamp = Gain(Lamp);
        long gourd = Gain(Gourd);
        long mirror = Gain(Mirror);
        long rune = Gain(2301003);
        long otherRune = Gain(2302004);
        Gain(1905001, 3);
        Weapons.startSequence = "1";

        // The last step puts the mirror, by then raised and placed at 901, at 0, where the lamp
        // went first. The total on the page has to follow that move as well.
        Check(() => Open<UIWeapon>(UI_ID_ENUM.UI_Weapon), "Panel_formation/Panel_for_battle/Label_power",
            () => Weapons.OnReqWeaponEquip(0, lamp),
            () => Weapons.OnReqWeaponEquip(902, gourd),
            () => Weapons.OnReqWeaponEquip(901, mirror),
            () => Weapons.OnReqWeaponUpLevelMessage(mirror, [new WeaponUpLevelItem { goodid = 1450002, num = 9 }]),
            () => Weapons.OnReqWeaponLineUpLevelMessage([.. Weapons.GetIdenticalTypeByType(905).Select(weapon => weapon.id)]),
            () => Weapons.OnReqWeaponEquip(0, mirror));
        Check(() => Open<UIRuneMain>(UI_ID_ENUM.UIRune, RuneUiType.INLAY), "RuneInlay/Right/TotalPower/Lb_Power",
            () => new ReqRuneInlayMessage { runeId = rune, pos = 1 }.Send(),
            () => new ReqRuneInlayMessage { runeId = otherRune, pos = 2 }.Send(),
            () => new ReqRuneLevelUpMessage { pos = 2 }.Send());
        // Yields the ids 1101, 1201 and 1301. The lambdas share the loop's single kind variable,
        // which works because Check runs them before kind is raised.
        for (int kind = 1; kind <= 3; kind++)
        {
            int id = 1001 + kind * 100;
            Check(
                () => Open<UIArtifact>(UI_ID_ENUM.UI_Artifact, kind, EArtifactUIType.EAUT_Artifact),
                "content/artifact/artifactInfo/top/fight",
                [
                    () => ActivateArtifact(id),
                    .. Enumerable.Repeat<Action>(() => MsgManager.Instance.ReqArtifactOperMessage(3, id, 1451004, kind), 2),
                ]);
        }

        foreach ((int kind, EArtifactUIType page, int id, int material) in new[]
        {
            (2, EArtifactUIType.EAUT_Fantastic, 2202, 1452004),
            (4, EArtifactUIType.EAUT_Fashion, 3401, 1453001),
        })
        {
            Check(() => Open<UIArtifact>(UI_ID_ENUM.UI_Artifact, kind, page, material), "content/artifactFantastic/fantasticInfo/top/fight",
                [
                    () => ActivateArtifact(id),
                    .. Enumerable.Repeat<Action>(() => new ReqArtifactMetaOperMessage { type = 2, id = id }.Send(), 4),
                ]);
        }
    }

    /// <summary>
    /// After each step the page, opened anew, shows all that the steps have added. Titles for first deeds
    /// are not the page's.
    /// </summary>
    private void Check(Func<Window> open, string label, params Action[] steps)
    {
        // Read once, before the first step, so that each comparison covers the sum of the steps so
        // far and not the latest alone.
        long before = Power();
        foreach (Action step in steps)
        {
            step();
            Settle();
            Weapons.startSequence = "1";
            Window window = open();
            Settle();
            // The label stands on both sides to name the page in a failure message. The number is
            // the last word of the shown text, after its final space.
            Assert.Equal($"{label} {Power() - before}", $"{label} {TextOf(window, label).Split(' ')[^1]}");
            window.Close();
        }

        long Power()
        {
            LocalServer.Character character = Server.Roster.Named("提灯")!;
            // The titles are added up on a sheet of their own and weighed for the character's
            // occupation, so that their power can be taken off the total.
            var titles = new LocalServer.Sheet();
            Server.Get<LocalServer.TitleFeature>().AddAttributes(character, titles);
            return character.Power - Server.Get<LocalServer.AttributeFeature>().PowerOf(titles, character.Job);
        }
    }
}
