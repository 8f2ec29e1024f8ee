/*
 * Takes the server's hero messages into HeroManager, which stores the records and tells the hero
 * window. Handlers that touch the worn form also change the player or redraw the skill buttons.
 * TakeHeroes rebuilds the whole state from the login record, and ShowHeroForm dresses a player who
 * enters the world as a hero.
 */
using com.proto;

namespace Kel;

// The server's answers about the local player's heroes.
public sealed partial class GameObjectManager
{
    /// <summary>
    /// The values of a change answer's type. With another type, only the cooldown and the record
    /// are taken over.
    /// </summary>
    private const int HeroFormBegins = 1, HeroFormEnds = 2;

    [MessageHandler]
    public void OnResHeroCompound(ResHeroCompoundMessage msg)
    {
        TimeLineManager.Instance.AddHeroSoul();
        HeroManager.Instance.AddNewHero(msg.hero);
        // Set after the record is stored, because the setter may open the showcase at once. A
        // message without a hero sets 0.
        HeroManager.Instance.NewGetHeroModelID = msg.hero?.modelId ?? 0;
    }

    [MessageHandler]
    public void OnResSetFightHero(ResSetFightHeroMessage msg)
    {
        Log.Error($"服务器发设置出战消息：{msg.position}");
        HeroManager.Instance.ChangeHeroBattleStatus(msg.heroModelId, msg.position);
        DelegateManager.OnSetFightHero?.Invoke(msg);
        // Position 0 means that the hero has left battle, so there is no toast for it.
        if (msg.position != 0) HeroTexts.Placed.Toast();
    }

    [MessageHandler]
    public void OnResChangeFightHeroMessage(ResChangeFightHeroMessage msg)
    {
        Player player = Player.MainPlayer;
        if (player.ID == 0 || msg.hero is not { } hero) return;

        // Placing compares this time with the hero's own changeCD, so it is stored before
        // AddNewHero tells the window of the new record.
        HeroManager.Instance.HeroCommonCoolingEnd = msg.changHeroCommTime;
        HeroManager.Instance.AddNewHero(hero);
        if (msg.type == HeroFormBegins)
        {
            player.SetMountOn(false, tip: false);
            player.SetHeroID(hero.modelId);
            DelegateManager.OnChangeFightHero?.Invoke(hero);
        }
        else if (msg.type == HeroFormEnds)
        {
            player.SetHeroID(0);
            // Listeners get the hero's battle slot here, not its model id.
            DelegateManager.OnHeroChangeOver?.Invoke(hero.battleGrid);
        }
    }

    [MessageHandler]
    public void OnResHeroLevelUp(ResHeroLevelUpMessage msg)
    {
        // Released before the null check: OnReqHeroLevelUpMessage sends nothing while this is
        // false, so an answer without a hero must free it too.
        HeroManager.Instance.bUpgrade = true;
        if (msg.hero is null) Log.Error("数据异常");
        else HeroManager.Instance.OnHeroUpGrade(msg);
    }

    [MessageHandler]
    public void OnResHeroStarUp(ResHeroStarUpMessage msg)
    {
        HeroManager.Instance.AddNewHero(msg.hero);

        // A star may open another button in the form that is worn.
        if (Player.MainPlayer.FightHeroID == msg.hero?.modelId) WindowMain.Instance?.SetSkillData();
    }

    [MessageHandler]
    public void OnResHeroGoods(ResHeroGoodsMessage msg) => msg.goods.ForEach(HeroManager.Instance.AddNewItemToDic);

    [MessageHandler]
    public void OnResMayHeroCompoudMessage(ResMayHeroCompoudMessage msg) =>
        HeroManager.Instance.UpdateHeroActive(msg.compoud);

    [MessageHandler]
    public void ResActivateFormations(ResActivateFormationsMessage msg) =>
        HeroManager.Instance.ActiveFormationList = msg.formationIds;

    [MessageHandler]
    public void ResSkillUpLevel(ResSkillUpLevelMessage msg)
    {
        HeroManager.Instance.ResSkillUpLevel(msg.heroModelId, msg.skillId);
        if (Player.MainPlayer.FightHeroID == msg.heroModelId) WindowMain.Instance?.SetSkillData();
    }

    [MessageHandler]
    public void OnResLockPassiveSkill(ResLockPassiveSkillMessage msg)
    {
        // A wash that was refused has left its effect waiting.
        HeroManager.Instance.bPlayPassiveSkillParticle = false;
        HeroManager.Instance.AddNewHero(msg.hero);
    }

    [MessageHandler]
    public void OnResPassiveSkillConciseMessage(ResPassiveSkillConciseMessage msg)
    {
        HeroManager.Instance.AddNewHero(msg.hero);
        // Cleared only after AddNewHero, so that the window still finds the flag set while it
        // takes in the washed hero. The lock answer above clears it first, for the opposite
        // result.
        HeroManager.Instance.bPlayPassiveSkillParticle = false;
    }

    // After a reconnect the bar is open already, and the form may have ended meanwhile.
    [On]
    private static void TakeHeroes(RoleReceived received)
    {
        PlayerAttribute record = received.Record;
        HeroManager heroes = HeroManager.Instance;
        // The table is set up anew before the records go in, so the order of these two steps
        // matters.
        heroes.InitHeroDic();
        record.heros.ForEach(heroes.AddNewHero);
        heroes.TransformPower = record.heroSpirit;
        // The latest end among all heroes: 500, 900 and 700 give 900, and no heroes give 0.
        // Placing then lets only a hero whose changeCD equals this value stand by before that
        // time.
        heroes.HeroCommonCoolingEnd = record.heros.Select(static hero => hero.changeCD).DefaultIfEmpty().Max();
        // An answer still awaited when the connection broke may not come, and feeding would stay
        // blocked without this.
        heroes.bUpgrade = true;
        UIHeroBtnList.Instance?.CheckHeroStatus();
    }

    /// <summary>Whoever logs in as a hero looks like one at once.</summary>
    [On(Order.Last, 1)]
    private static void ShowHeroForm(WorldEntered _)
    {
        Player player = Player.MainPlayer;
        if (!player.IsBeHero) return;

        HeroTemplate? hero = HeroTemplateData.FindTemplate(player.AvatarID);
        if (hero is not null) player.PlayEffect([$"{hero.q_effects}"]);
        // A hero without a template row gets the normal scale of 1 and no effect.
        player.LocalScale = hero?.q_fCubage ?? 1;
    }
}
