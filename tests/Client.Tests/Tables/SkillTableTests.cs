/*
 * Checks what SkillTemplateData works out across rows after loading: chains along q_nextskillID
 * with a shared cooldown and a link back, and the actions attached from a second table. LoadSkills
 * therefore loads both tables, with action 7 as the one known action.
 */
namespace Kel.Tests.Tables;

public sealed class SkillTableTests : TableTest
{
    private const string Titles =
        "q_skillID_q_grade,q_skillID,q_skill_level,q_nextskillID,q_cd,q_skillclassify,SkillActionInfo,SkillEffects";

    [Theory]
    [InlineData(0, 5000)]
    [InlineData(1, 1000)]
    public void A_chain_shares_its_longest_cooldown_even_when_a_row_is_repeated(int classify, int firstCooldown)
    {
        Logged.Allow("level 1 twice");
        // Skill 1 is repeated with 9000, which must not enter the maximum; the chain's longest is
        // 5000. With q_skillclassify 1 a row keeps its own 1000.
        LoadSkills(
            $"a,1,1,2,1000,{classify},7,0", "again,1,1,0,9000,0,7,0", "b,2,1,3,5000,0,7,0", "c,3,1,0,2000,0,7,0");

        SkillTemplate[] chain = [.. Enumerable.Range(1, 3).Select(id => SkillTemplateData.GetTemplate(id, level: 0)!)];
        Assert.Equal([(firstCooldown, 0), (5000, 1), (5000, 2)], chain.Select(row => (row.q_cd, row.upSkillID)));
        Assert.Equal(4, chain[2].GetSkillActionInfoM(0)!.ActionID);
        Assert.Null(chain[2].GetSkillActionInfoM(1));
        Assert.Single(Logged.Lines);
    }

    [Fact]
    public void A_chain_that_loops_has_a_beginning()
    {
        LoadSkills("a,1,1,2,0,0,7,0", "b,2,1,3,0,0,7,0", "c,3,1,1,0,0,7,0");
        // Skill 3 leads back to 1, yet the first row gets predecessor 0, so a walk backwards ends.
        Assert.Equal([0, 1, 2], SkillTemplateData.Rows.Select(row => row.upSkillID));
    }

    [Fact]
    public void A_wrong_action_is_reported_and_the_others_are_attached()
    {
        // x can't be parsed and 8 has no row: two different messages, and 7 is still attached.
        LoadSkills("a,1,1,0,0,0,\"x,8,7\",0");

        Assert.Single(SkillTemplateData.Rows[0].skillActions);
        Assert.Contains("技能 a 的SkillActionInfo x,8,7 解析错误", Logged.Lines);
        Assert.Contains("技能 a 的SkillActionInfo x,8,7 找不到配置", Logged.Lines);
    }

    private static void LoadSkills(params string[] rows) =>
        Load(Table<SkillTemplate>(Titles, rows), Table<SkillActionTemplate>("SkillActionInfo_id,ActionID", "7,4"));
}
