/*
 * Checks that learning and resetting skills charges the right price and truly changes the role's
 * strength. Each test sets the level and gives the means first, then sends the request, and reads
 * the result from the replies, from what is held and from the skill, power or damage on the
 * server. Figures to compare with are taken after the level is set, so that the gain of the level
 * itself isn't counted.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class SkillTests : GrowthTest
{
    private const int Ape = 60103;

    [Fact]
    public void Raising_all_skills_buys_the_lowest_first_and_the_fight_uses_the_new_level()
    {
        Server.Execute("level 8");
        // The result is dropped. Should the skills be kept once read, the check of Force below
        // shows that learning renews them.
        Server.Get<SkillFeature>().SkillsOf(PlayerOf(Client));
        Give(ItemIds.Money, 450);
        Give(ItemIds.Cultivation, 100);
        // The id -2 asks for all skills at once instead of naming one.
        Client.Send(new ReqLearnSkillMessage { skillId = -2 });

        Assert.Equal([(Thrust, 2), (10201, 2)], Client.Take<ResLearnSkillMessage>().Select(reply => (reply.SkillID, reply.SkillLevel)));
        Assert.Contains(Client.Take<ResLearnedSkillMessage>().Single().skillList, skill => skill is { skillID: Thrust, skillLv: 2 });
        // Thrust starts at 1.80 and gains 0.04 with each level, so level 2 gives 1.84.
        Assert.Equal(
            1.84f, Server.Get<SkillFeature>().SkillsOf(PlayerOf(Client)).Single(skill => skill.Id == Thrust).Force);
        // Of 450 and 100, the two lessons took 400 and 40 together.
        Assert.Equal((50, 60), (Held(ItemIds.Money), Held(ItemIds.Cultivation)));
    }

    [Fact]
    public void The_lesson_that_asks_for_a_skill_takes_a_passive_one_too()
    {
        const int Lesson = 11002001, Passive = 11;
        Me.FinishedQuests.Add(1001020);
        Server.Execute("level 17");
        Give(ItemIds.Money, 100);
        Give(ItemIds.Cultivation, 20);
        long before = Me.Power;
        Client.Send(new ReqLearnedPassiveSkillMessage { passiveSkillType = Passive });
        Assert.Equal(QuestState.Done, Me.Quests.Single(static held => held.Id == Lesson).State);
        Assert.True(Me.Power > before);
    }

    [Fact]
    public void A_raised_skill_hits_harder_by_what_its_text_says()
    {
        Server.Execute("level 60");
        Give(ItemIds.Money, 100_000);
        Give(ItemIds.Cultivation, 10_000);
        double before = UsualBlow();
        // Nine lessons lead from level 1 to level 10.
        for (int level = 2; level <= 10; level++) Client.Send(new ReqLearnSkillMessage { skillId = Thrust });

        // From 180% to 216%, measured against the attack, which the title for the fifth level has raised too.
        Assert.InRange(UsualBlow() / before, 1.17, 1.23);

        // Averages 25 first hits of the thrust, each on a fresh ape, and divides by the present
        // attack, so that only the skill's own factor remains.
        double UsualBlow()
        {
            List<long> blows = [];
            while (blows.Count < 25)
            {
                // The thrust carries the role along, so it goes to and fro.
                Monster ape = Server.Get<WorldFeature>().MakeMonster(Ape, new Vector3(60, 0, blows.Count % 2 == 0 ? 64 : 58))!;
                PlayerOf(Client).Line!.Add(ape);
                Server.Advance(GameServer.TickSeconds);
                Client.Send(new ReqUseSkillMessage { SkillID = Thrust, targetId = ape.Id });
                Server.Advance(7);
                blows.Add(Client.Take<ResSkillHurtResultMessage>().First(blow => blow.skillID == Thrust).hurtResult[0].result[0].value);
                // A surviving ape is removed, so that the next thrust meets just the new one.
                if (!ape.IsDead) Server.Get<Combat>().Hurt(null, ape, ape.Hp);
                Server.Get<Combat>().Heal(PlayerOf(Client), PlayerOf(Client).MaxHp);
            }

            // Without the critical ones.
            return blows.Where(blow => blow < blows.Min() * 1.25).Average() / Damage.AttackOf(PlayerOf(Client));
        }
    }

    [Fact]
    public void Peak_points_come_once_for_each_level_and_a_reset_returns_them_for_its_fee()
    {
        // The levels 61 to 63 give three points. Falling to 60 and rising again must give no more,
        // so after two lessons one is left.
        foreach (int level in (int[])[63, 60, 63]) Server.Execute($"level {level}");
        long bare = Me.Power;
        for (int i = 0; i < 2; i++) Client.Send(new ReqLearnSkillMessage { skillId = PeakAttack });
        Assert.Equal((1, bare + 48), (Held(ItemIds.PeakPoints), Me.Power));

        Give(ItemIds.Money, 999);
        // 999 is one short of the fee of 1000, and the failed reset must keep the money for the
        // next try.
        Assert.False(Reset());
        Give(ItemIds.Money, 1);
        Assert.True(Reset());
        Assert.DoesNotContain(
            Client.Take<ResLearnedSkillMessage>().Single().skillList, skill => skill.skillID == PeakAttack);
        Assert.Equal((3, 0, bare), (Held(ItemIds.PeakPoints), Held(ItemIds.Money), Me.Power));

        bool Reset()
        {
            Client.Send(new ReqPeakResetMessage());
            return Client.Take<ResPeakResetMessage>().Single().success;
        }
    }
}
