using System.Collections;
using com.proto;

namespace Kel;

// Who takes part in the running film, and what moves it on.
public sealed partial class TimeLineManager
{
    private const int ByKills = 1;
    private const int ByHealth = 2;
    private const int ByActivationAlone = 4;
    private const int FullHeroPowerGuide = 4;
    private const int LentHeroGuide = 3;
    private const float GuideDelay = 1;

    /// <summary>The monsters that have appeared during the film and still live.</summary>
    public readonly List<long> monsterlist = [];

    /// <summary>The NPC that was built last.</summary>
    public long npcID;

    private static int FilmHero => Helper.Instance.GlobalConfigIntValue("FilmPlayerHero");

    public void AddMonster2(long id)
    {
        if (CurItem is not null && !monsterlist.Contains(id)) monsterlist.Add(id);
    }

    public void DeleteMonster(long id) => monsterlist.Remove(id);

    public bool FilmKillAll() => monsterlist.Count == CurItem?.q_count;

    public bool IsNext(long id)
    {
        if (CurItem?.q_Trigger != ByKills) return true;

        DeleteMonster(id);
        return FilmKillAll();
    }

    public void DeathTrigger(long id)
    {
        if (CurItem is { q_GroupID: not 0 } step) StartRoutine(CountDeath(step, id));
    }

    /// <summary>Goes on to the next step if the running one's condition holds, or if it is told to.</summary>
    public void FilmTrigger(long value, bool activebyTrigger)
    {
        if (CurItem is not { } step) return;
        if (step.q_Trigger == ByActivationAlone) monsterlist.Clear();

        bool isMet = step.q_Trigger switch { ByHealth => PlayerHP(value), ByKills => value != 0, _ => false };
        Log.Error($"进入下一步分镜判断：{isMet}");
        if (activebyTrigger || isMet) ShowNextFilmCamera();
    }

    /// <summary>Lends the newcomer a hero, once, when the film's boss is badly hurt.</summary>
    public void CheckMonsterHP(int index, float ratio)
    {
        if (FilmGroupID == 0 || index != Helper.Instance.GlobalConfigIntValue("FilmPlayerBoss")
            || curDirector is { IsPlaying: true })
            return;
        if (ratio * 100 >= Helper.Instance.GlobalConfigFlaotValue("FilmPlayerBossHurt")) return;

        if (WindowMain.Instance?.uiBottom?.hac is not { IsNewPlayer: true } strip) return;

        AskHero();
        AddHeroSoul();
        strip.IsNewPlayer = false;
        TriggerGuideBegin((int)GuideTriggerType.TaskAccept, LentHeroGuide);
    }

    public void AskHero()
    {
        if (FilmGroupID == 0 || FilmHero == 0) return;

        Log.Error($"新手副本 发送神将请求：{FilmHero}");
        MsgManager.Instance.SendFilmMessage(
            new ReqContrlRoleMessage { type = (int)FilmControl.LendHero, id = Player.MainPlayer.ID, modelID = FilmHero });
    }

    public void AddHeroSoul()
    {
        if (FilmGroupID == 0) return;

        MsgManager.Instance.SendFilmMessage(
            new ReqContrlRoleMessage { type = (int)FilmControl.FillHeroPower, modelID = (int)HeroManager.Instance.GetHeroSoulLacked() });
        StartRoutine(PointOutHero());
    }

    public void MonsterAI(FilmControl type) =>
        MsgManager.Instance.SendFilmMessage(new ReqContrlRoleMessage { type = (int)type });

    public void StartMoviePrepare() => MonsterAI(FilmControl.Hold);

    /// <summary>Starts a guide: at once, or a moment later while a film runs.</summary>
    public void TriggerGuideBegin(int type, int value)
    {
        if (CurItem is null) NoviceGuideManager.Instance.TriggerNoviceGuide(type, value);
        else StartRoutine(Helper.DelayToInvokeDo(() => NoviceGuideManager.Instance.TriggerNoviceGuide(type, value), GuideDelay));
    }

    // Until the hero has come, a click on his button would open the heroes' window over the fight.
    private IEnumerator PointOutHero()
    {
        while (FilmGroupID != 0 && HeroTemplateData.GetHeroByGroove(UIHeroBtnList.FirstGroove) is null) yield return null;
        if (FilmGroupID != 0) NoviceGuideManager.Instance.TriggerNoviceGuide(FullHeroPowerGuide, 1);
    }

    private static bool PlayerHP(long percent) => Player.MainPlayer.HPPercent < percent / 100f;

    // A death counts only for the step in which it happened.
    private IEnumerator CountDeath(MovieTemplate step, long id)
    {
        yield return Yielders.WaitForSeconds(step.q_nextDelay);
        if (CurItem != step) DeleteMonster(id);
        else if (IsNext(id)) FilmTrigger(id, activebyTrigger: false);
    }
}
