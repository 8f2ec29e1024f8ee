/*
 * Runs one groove of the hero bar. SetHero takes the templates and the look, and SetCD stores the
 * two end times and starts UpdateFightHero, which calls itself again every 0.1 seconds until form
 * and cooldown are over. Each tick ends in SetPower, which lights the icon and starts or stops the
 * ready effect. A click only sends a request; the groove changes when UpdateState or SetHero
 * brings the hero's new times. Empty leads back to a groove without a hero, for which cfg is null.
 */
using com.proto;

namespace Kel;

/// <summary>One battle groove on the main screen: locked, empty, or with the hero whose form a click takes.</summary>
public sealed partial class UIHeroBtn : UIController
{
    private const int ReadyEffect = 3006, PulseEffect = 3007;
    private const int HintsBelowLevel = 51;
    private const int Begin = 1, End = 2;
    private const float Step = 0.1f;
    private const float PulseEvery = 5;
    private const float PulseSeconds = 0.6f;
    private static readonly Color soulTime = Color.FromBytes(254, 219, 45);
    private static readonly Color cdTime = Color.FromBytes(11, 191, 247);

    public int thisGroove;

    private Sprite spr_line => field ??= Find<Sprite>("maskPanel/Sprite_line");
    private Sprite spr_icon => field ??= Find<Sprite>("maskPanel/Sprite_icon");
    private Slider sli_cd => field ??= Find<Slider>("maskPanel/Slider_cd");
    private Slider fightSlider => field ??= Find<Slider>("slider");
    private Sprite Fill => field ??= Find<Sprite>("slider/Foreground");
    private SceneObject tips => field ??= Find("tips");
    private SceneObject effect => field ??= Find("UIEffect");
    private Action Tick => field ??= UpdateFightHero;
    private bool isLock = true;
    private HeroTemplate? cfg;
    private HeroValueTemplate? hv;
    private bool isCd, isTrans, isPlay;
    private long overTime, cdOverTime;

    /// <summary>By how much the last form has ended early.</summary>
    private long cancleTime;

    /// <summary>Neither the form nor its cooldown runs.</summary>
    public bool IsAtRest => cfg is null || (!isTrans && Now >= cdOverTime);

    /// <summary>
    /// Groove 1 gives 110 - 1 + 1 = 110, the bar's own function; a groove 2 would give 111.
    /// </summary>
    internal int Function => UIHeroBtnList.GrooveFunction - 1 + thisGroove;

    private static long Now => GameApp.ServerTime;

    /// <summary>
    /// False without a hero, as a comparison with null is false.
    /// </summary>
    private bool HasPower => HeroManager.Instance.TransformPower >= cfg?.q_cost;

    public override bool Init()
    {
        SetLock(true);
        return base.Init();
    }

    public bool GetLock() => isLock;

    public void ResetStatus() => Empty(locked: false);

    /// <summary>
    /// Only locks. A groove is opened by ResetStatus or by SetHero.
    /// </summary>
    public void SetLock(bool locked)
    {
        if (locked) Empty(locked: true);
    }

    public void SetHero(Hero? hero)
    {
        cfg = HeroTemplateData.FindTemplate(hero?.modelId ?? 0);
        hv = HeroValueTemplateData.GetTemplate(hero?.modelId ?? 0, hero?.star ?? 0);
        // A hero whose templates are missing leaves the groove open but empty, just as no hero
        // does.
        if (hero is null || cfg is null || hv is null)
        {
            ResetStatus();
            return;
        }

        isLock = false;
        ShowLook();
        spr_line.SpriteName = HeroManager.GetWuXingSprByWuXing(cfg.q_wuxing);
        spr_icon.SpriteName = cfg.icon;
        Find<Label>("tips/Label").Text = HintOf(cfg.q_id) is not 0 and int hint
            ? LanguageTemplateData.GetString(hint)
            : "";
        SetCD(hero.changeTime, hero.changeCD);
        SetPower();
    }

    public void UpdateState()
    {
        if (cfg is not null) SetHero(HeroTemplateData.GetHero(cfg.q_id));
    }

    public void SetCD(long over, long cdOver)
    {
        // The early end belongs to one cooldown. A new end time drops it, while the same time sent
        // again keeps it, so the slider does not jump.
        if (cdOver != cdOverTime) cancleTime = 0;
        overTime = over;
        cdOverTime = cdOver;
        UpdateFightHero();
    }

    public void SetPower()
    {
        if (cfg is null) return;

        spr_icon.SetLit(HasPower || isTrans);
        // Clearing isPlay is what stops the pulse: PlayerOver and ShowEffect check it before they
        // go on.
        if (HasPower && IsAtRest) PlayEffect();
        else isPlay = false;
    }

    public bool JudgeTransPower()
    {
        if (cfg is null)
            Log.Error(isLock ? "有个神将槽判断了能量是否充足，但是神将槽处于锁定状态" : "有个神将槽判断了能量是否充足，但是神将槽没有装备神将");
        return !isCd && !isTrans && HasPower;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        Player player = Player.MainPlayer;
        // The first obstacle decides the answer. The lock is tested before cfg, because a locked
        // groove has no hero either and would otherwise open the hero window.
        if (isLock) DataManager.Instance._FunctionCanUse(Function, haveTip: true);
        else if (cfg is null) UIManager.Instance.OpenHeroUI(HeroTotalType.AllBt, 0);
        else if (isTrans) HeroTexts.InForm.Toast();
        else if (isCd || !IsAtRest) HeroTexts.Cooling.Toast();
        else if (!HasPower) HeroTexts.NoPower.Toast();
        else if (player.GetBehavior(RoleBehavior.NoTurn)) HeroTexts.CannotTurnNow.Toast();
        else
        {
            player.SetMountOn(false, tip: true);
            OnReqChangeFightHero();
        }
    }

    public void OnReqChangeFightHero()
    {
        if (cfg is not null) HeroManager.Instance.ReqChangeHero(cfg.q_id, isTrans ? End : Begin);
    }

    /// <summary>The text that says what the hero's form does.</summary>
    private static int HintOf(int hero) =>
        hero switch { 1008 => 300388, 1002 => 300389, 1040 => 300390, 1041 => 300391, 1042 => 300392, 1043 => 484042, _ => 0 };

    /// <summary>
    /// The timer is cancelled so that no late tick follows the reset. ShowLook comes last, since it
    /// reads the new isLock and cfg.
    /// </summary>
    private void Empty(bool locked)
    {
        isLock = locked;
        cfg = null;
        hv = null;
        isCd = false;
        isTrans = false;
        isPlay = false;
        sli_cd.Value = 0;
        fightSlider.Value = 1;
        CancelTimer(nameof(UpdateFightHero));
        effect.SetActive(false);
        tips.SetActive(false);
        ShowLook();
    }

    private void ShowLook()
    {
        spr_line.Object.SetActive(cfg is not null);
        spr_icon.Object.SetActive(cfg is not null);
        fightSlider.Object.SetActive(cfg is not null);
        Find("maskPanel/Sprite_lock").SetActive(isLock);
        Find("maskPanel/Sprite_plus").SetActive(cfg is null && !isLock);
    }

    // All of it follows from the two times and the player's shape, so it is right after a reconnect too.
    private void UpdateFightHero()
    {
        if (cfg is null || hv is null) return;

        long now = Now;
        int form = Player.MainPlayer.FightHeroID;
        // The player has left the form before its time: with overTime 10000 and now 4000, 6000 is
        // kept. The test for 0 takes it once, or it would shrink with each tick.
        if (cancleTime == 0 && form == 0 && overTime > now) cancleTime = overTime - now;
        // Both are needed: the time may still run after the form was left, and the shape may be
        // another hero's.
        isTrans = now < overTime && form == cfg.q_id;
        bool isReady = !isTrans && now >= cdOverTime;
        // q_soulcd counts from the start of the form, so the cooldown alone lasts q_soulcd -
        // q_soultime, plus what an early end has added. With 60000, 10000 and 4000 that is 54000;
        // 27000 left then gives 1 - 0.5 = 0.5. The slider empties during the form and fills during
        // the cooldown.
        fightSlider.Value = isTrans ? (float)(overTime - now) / hv.q_soultime
            : isReady ? 1
            : 1 - (float)(cdOverTime - now) / (hv.q_soulcd - hv.q_soultime + cancleTime);
        Fill.Color = isTrans || isReady ? soulTime : cdTime;
        effect.SetActive(isReady);
        tips.SetActive(isReady && Player.MainPlayer.Level < HintsBelowLevel);
        // At rest the timer is not started again; the next SetCD sets it going.
        if (isReady) (overTime, cancleTime) = (0, 0);
        else StartTimer(nameof(UpdateFightHero), Tick, Step);
        SetPower();
    }

    /// <summary>
    /// Starts the chain: the ready effect, then PlayerOver, then ShowEffect every 5 seconds. isPlay
    /// keeps the repeated calls of SetPower from starting a second one.
    /// </summary>
    private void PlayEffect()
    {
        if (isCd || isPlay) return;

        isPlay = true;
        UIManager.Instance.PlayUIEffect(ReadyEffect, spr_icon.Object, spr_icon, onEffectFinished: PlayerOver);
    }

    private void PlayerOver()
    {
        // The effect may end after the button is gone. isPlay is tested before JudgeTransPower,
        // which would log an error for a groove emptied meanwhile.
        if (this.Exists() && isPlay && JudgeTransPower()) StartTimer(nameof(ShowEffect), ShowEffect, PulseEvery);
    }

    private void ShowEffect()
    {
        // A hidden button skips the drawing but keeps the chain alive, so the pulse goes on when
        // it is shown again.
        if (isPlay && Object.IsShown)
            UIManager.Instance.PlayUIEffect(PulseEffect, spr_icon.Object, spr_icon, lastTime: PulseSeconds);
        PlayerOver();
    }
}
