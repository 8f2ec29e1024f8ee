/*
 * Keeps the hero bar in step with the game. Init takes four delegates and clones the groove's
 * button; Open then settles the locks in CheckHeroBtnListStatus and places the heroes in
 * CheckHeroStatus, which also draws the power and the form's time. Later a change of power
 * refreshes the buttons and the gauge, and a change of form makes the buttons read their heroes
 * again and restarts the time slider. That slider runs on overTime and changeTime, which
 * FollowTime reads every 0.1 seconds and clears at the end.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The bar on the main screen: the groove's button, the power, and the time that is left of a hero's form.
/// </summary>
public sealed partial class UIHeroBtnList : WindowSingleton<UIHeroBtnList>
{
    public const int FirstGroove = 1;
    internal const int GrooveFunction = 110;
    private const int FirstFormRemark = 1000043;
    private const int FullEffect = 2062, StaysFullEffect = 2063;
    private const float Step = 0.1f;

    public readonly Dictionary<int, UIHeroBtn> heroTransBtnDic = [];

    private Slider sli_power => field ??= Find<Slider>("Gauges/Power");
    private Label lab_power => field ??= Find<Label>("Gauges/Power/Label");
    private Slider sli_time => field ??= Find<Slider>("Gauges/Time");
    private long overTime;
    private long changeTime;
    private bool playEffect;

    /// <summary>No form or cooldown runs, so that another hero may take the groove. True also without a bar.</summary>
    public static bool IsGrooveAtRest => Instance?.heroTransBtnDic.GetValueOrDefault(FirstGroove)?.IsAtRest ?? true;

    public override bool Init()
    {
        // Assigned, not added, so a second Init cannot make a handler run twice; whatever the
        // delegate held before is replaced.
        DelegateManager.OnSetFightHero = OnSetFightHero;
        DelegateManager.TransformPowerChange = OnUserSoulPowerChanged;
        DelegateManager.OnChangeFightHero = OnChangeFightHero;
        DelegateManager.OnHeroChangeOver = OnHeroChangeOver;
        CreateHeroGroove();
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        CheckHeroBtnListStatus();
        CheckHeroStatus();
    }

    /// <summary>
    /// The buttons stay in the dictionary; they are only emptied and locked.
    /// </summary>
    public override void Clear()
    {
        foreach (UIHeroBtn button in heroTransBtnDic.Values) button.SetLock(true);
    }

    public override void OnDestroy()
    {
        // Removes only this bar's own handler, so one that another bar has assigned since then
        // stays.
        DelegateManager.OnSetFightHero -= OnSetFightHero;
        DelegateManager.TransformPowerChange -= OnUserSoulPowerChanged;
        DelegateManager.OnChangeFightHero -= OnChangeFightHero;
        DelegateManager.OnHeroChangeOver -= OnHeroChangeOver;
        base.OnDestroy();
    }

    public void CheckHeroBtnListStatus()
    {
        foreach ((int groove, UIHeroBtn button) in heroTransBtnDic)
        {
            // Both the bar's function and the groove's have to be open. A closed one still does
            // not lock a groove that holds a hero.
            bool isOpen = DataManager.Instance.FunctionCanUse(GrooveFunction)
                && DataManager.Instance.FunctionCanUse(button.Function);
            if (isOpen && button.GetLock()) button.ResetStatus();
            else if (!isOpen && HeroTemplateData.GetHeroByGroove(groove) is null) button.SetLock(true);
        }
    }

    public void CheckHeroStatus()
    {
        foreach ((int groove, UIHeroBtn button) in heroTransBtnDic)
        {
            // SetHero also unlocks, so a hero in the groove outweighs the lock. A locked groove
            // without a hero is left as it is.
            if (HeroTemplateData.GetHeroByGroove(groove) is { } hero) button.SetHero(hero);
            else if (!button.GetLock()) button.ResetStatus();
        }

        // Has to come before ChangeHeroPower, which counts the power as full only while its slider
        // is active in the hierarchy.
        Find("Gauges").SetActive(HeroTemplateData.GetHeroByGroove(FirstGroove) is not null);
        ChangeHeroPower();
        ShowTransCoolDown(HeroTemplateData.GetHero(Player.MainPlayer.FightHeroID));
    }

    /// <summary>A function may have been unlocked.</summary>
    public void OnPlayerLevelUp() => CheckHeroBtnListStatus();

    public void ShowBlock(bool on) => Find("block").SetActive(on);

    public void ChangeHeroPower()
    {
        long power = HeroManager.Instance.TransformPower;
        long most = HeroManager.Instance.MaxTransformPower;
        lab_power.Text = $"{power}/{most}";
        // Without the cast, 30 of 120 would divide as whole numbers and give 0 instead of 0.25.
        sli_power.Value = (float)power / most;
        bool isFull = power >= most && sli_power.Object.ActiveInHierarchy;
        // The effects change only when the gauge becomes full or stops being so; otherwise each
        // call at full power would start them afresh.
        if (isFull == playEffect) return;

        playEffect = isFull;
        SceneObject shine = Find("Gauges/Power/Shine");
        // Iterates over a copy, since destroying an effect may change the children.
        foreach (SceneObject effect in shine.Children.ToArray()) effect.Get<Effect>()?.Destroy();
        if (isFull) UIManager.Instance.PlayUIEffect(FullEffect, shine, lab_power, onEffectFinished: StayFull);

        void StayFull()
        {
            // By the time the first effect ends, the power may have been spent or the bar
            // destroyed.
            if (playEffect && shine.Exists())
                UIManager.Instance.PlayUIEffect(StaysFullEffect, shine, lab_power, autoDestroy: false);
        }
    }

    public void ShowTransCoolDown(Hero hero)
    {
        overTime = hero.changeTime;
        changeTime = HeroValueTemplateData.GetTemplate(hero.modelId, hero.star)?.q_soultime ?? 0;
        // The timer starts before the first call, so that FollowTime can cancel it at once when no
        // time is left.
        StartTimer(nameof(FollowTime), FollowTime, Step, Step);
        FollowTime();
    }

    // The list lies in the main screen's bottom panel.
    protected override void SortLayer()
    {
    }

    /// <summary>
    /// The template object stays where it is and a copy goes into the panel. thisGroove is set
    /// right after the cloning, because the button's Function depends on it: with 0 it would be
    /// 109.
    /// </summary>
    private void CreateHeroGroove()
    {
        SceneObject groove = Find("Sprite_groove").Clone(Find("Panel_groove"));
        groove.Name = $"Item_Hero_{FirstGroove}";
        groove.ResetLocal();
        groove.SetActive(true);
        (heroTransBtnDic[FirstGroove] = groove.Get<UIHeroBtn>()!).thisGroove = FirstGroove;
        Find<GridLayout>("Panel_groove").Arrange();
    }

    private void FollowTime()
    {
        long left = overTime - GameApp.ServerTime;
        // The share of the form that is left: 2500 of 10000 gives 0.25. At 0 or below the slider
        // is emptied and hidden.
        sli_time.Value = left > 0 ? (float)left / changeTime : 0;
        sli_time.Object.SetActive(left > 0);
        if (left > 0) return;

        overTime = 0;
        changeTime = 0;
        CancelTimer(nameof(FollowTime));
    }

    /// <summary>
    /// The message itself is not read; both checks take the heroes afresh from HeroTemplateData.
    /// </summary>
    private void OnSetFightHero(ResSetFightHeroMessage msg)
    {
        CheckHeroBtnListStatus();
        CheckHeroStatus();
    }

    private void OnUserSoulPowerChanged()
    {
        // The buttons need it too, because each compares the power with its own hero's cost.
        foreach (UIHeroBtn button in heroTransBtnDic.Values) button.SetPower();
        ChangeHeroPower();
    }

    private void OnChangeFightHero(Hero hero)
    {
        if (TimeLineManager.Instance.IsInOpeningFilm) UIManager.Instance.OpenTriggerCaseUI(FirstFormRemark);
        OnHeroChangeOver(hero.battleGrid);
    }

    /// <summary>
    /// The groove is not used: every button reads its hero again, and the time slider follows the
    /// form that the player has now.
    /// </summary>
    private void OnHeroChangeOver(int groove)
    {
        foreach (UIHeroBtn button in heroTransBtnDic.Values) button.UpdateState();
        ShowTransCoolDown(HeroTemplateData.GetHero(Player.MainPlayer.FightHeroID));
    }
}
