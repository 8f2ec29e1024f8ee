namespace Kel;

/// <summary>
/// One skill button: its picture, lock and cooldown. A click casts, and holding it casts again and again.
/// </summary>
public sealed partial class Item_Skill : UIController, IClickHandler, IPressHandler
{
    private const string EmptyPicture = "Bottom_skill_ditu";
    private const float comboInterval = 0.25f;
    private const float CooldownStep = 0.1f;
    private const int ReadyEffect = 2057;
    private const int UnlockEffect = 2105;

    private Sprite spr_icon => field ??= Find<Sprite>("Sprite_icon");
    private Slider sli_skill => field ??= Find<Slider>("Slider_Skill");
    private SceneObject spr_lock => field ??= Find("Sprite_lock");
    private Label lab_showTime => field ??= Find<Label>("Label_showTime");
    private Sprite maskSprite => field ??= Find<Sprite>("iconMask");
    private Item_Skill? normalSkill;
    private bool skillLock;
    private bool _isHeld;

    /// <summary>This press has selected somebody.</summary>
    private bool _hasFoundEnemy;

    public SkillTemplate? SkillModel { get; private set; }

    /// <summary>What the lock says about its opening.</summary>
    public string LockText
    {
        set => Find<Label>("Sprite_lock/Label").Text = value;
    }

    public Color Tint
    {
        set => spr_icon.Color = value;
    }

    private bool IsDodge => Name.Contains("Skill6", StringComparison.Ordinal);

    private long MillisecondsLeft => (SkillModel?.CDEndTime ?? 0) - GameApp.ServerTime;

    public override void Clear()
    {
        TryInit();
        CoolDownOver();
        CancelTimer(nameof(OnClick));
        SkillModel = null;
        spr_icon.SpriteName = EmptyPicture;
    }

    public void SetData(SkillTemplate? skill)
    {
        TryInit();
        normalSkill = Object.Parent?.Find("Item_Skill0")?.Get<Item_Skill>();
        if (skill is not { q_skillID: > 0, q_skill_level: > 0 })
        {
            Clear();
            return;
        }

        SkillIsLock(false);
        SkillModel = skill;
        spr_icon.SpriteName = skill.IconName;
        UpdateCDTime();
    }

    /// <param name="uplevel">Lets it shine if this opens it.</param>
    public void SkillIsLock(bool res, bool uplevel = false)
    {
        if (SkillModel is not { } skill) return;

        if (res) CoolDownOver();
        else if (uplevel && spr_icon.SpriteName == EmptyPicture && !Player.MainPlayer.IsBeHero)
            Shine(UnlockEffect, Object);

        spr_icon.SpriteName = res ? EmptyPicture : skill.IconName;
        spr_lock.SetActiveScale(res);
        if (res) GameObjectManager.Instance.deleateskillcanuse(skill.q_skillID);
        else GameObjectManager.Instance.addskillcanuse(skill.q_skillID);
        bool wasLocked = skillLock;
        skillLock = res;
        if (wasLocked && !res) UpdateCDTime();
    }

    public void SkillClickEnabled(bool enabled) => Get<HitArea>()!.Enabled = enabled;

    public void UpdateCDTime()
    {
        CoolDownOver();

        // A locked button says what opens it in the same place.
        if (skillLock || MillisecondsLeft <= 0) return;

        SetCDTimeLabel();
        StartTimer(nameof(UpdateSkillCD), UpdateSkillCD, CooldownStep, CooldownStep);
    }

    /// <param name="canuse">False starts the cooldown now, ahead of the server's word; true ends its display.</param>
    public void CantUseSkill(bool canuse)
    {
        if (canuse || SkillModel is not { } skill)
        {
            CoolDownOver();
            return;
        }

        skill.CDEndTime = GameApp.ServerTime + skill.q_cd;
        UpdateCDTime();
    }

    public void CoolDownOver()
    {
        CancelTimer(nameof(UpdateSkillCD));
        lab_showTime.Text = "";
        sli_skill.Value = 0;
        maskSprite.SetActiveScale(false);
    }

    /// <summary>Lets go of the button, and starts its chain anew.</summary>
    public void ResetSkill()
    {
        CancelTimer(nameof(OnClick));
        SkillModel?.ComboSkill = null;
    }

    public void OnClick()
    {
        Player player = Player.MainPlayer;
        bool runsFromQuest = UINPCTalk.AsksAboutQuest && player.FightStatus != PersonBaseStatus.Fight;
        if (!player.CanSkill || skillLock || runsFromQuest) return;

        MapObject? chosen = UIManager.Instance.SelectObject;
        UseSkill();
        _hasFoundEnemy |= UIManager.Instance.SelectObject != chosen;
        if (!_isHeld) EndChase();
    }

    public void OnPress(bool down)
    {
        CancelTimer(nameof(OnClick));
        _isHeld = down;
        _hasFoundEnemy &= !down;
        if (down && !skillLock) StartTimer(nameof(OnClick), OnClick, comboInterval, comboInterval);
        if (!down) EndChase();
    }

    /// <summary>While its own skill cools, any button but the dodge gives the plain attack.</summary>
    public bool UseSkill()
    {
        if (!Global.Instance.enableskillbutton || SkillModel is null) return false;
        if (IsDodge && Player.MainPlayer.IsBeHero)
        {
            FightTexts.HeroCannotDodge.Toast();
            return false;
        }

        return MillisecondsLeft <= 0 ? UseSkill(SkillModel) : !IsDodge && UseSkill(normalSkill?.SkillModel);
    }

    public bool UseSkill(SkillTemplate? skill) =>
        Player.MainPlayer.IsAlive && SkillModel is not null && Player.MainPlayer.UseSkill(skill);

    /// <summary>
    /// A tap with nobody near only shows the next enemy. The player runs there while the button is held, or at the next tap.
    /// </summary>
    private void EndChase()
    {
        Player player = Player.MainPlayer;
        bool isFar = UIManager.Instance.SelectObject is { } enemy && player.Position.DistanceXZ(enemy.Position) > UIManager.SELECTDIS;
        if (_hasFoundEnemy && isFar && player.IsUnderWay && !player.IsAutoFight) player.StopMove();
    }

    private void SetCDTimeLabel()
    {
        long left = MillisecondsLeft;
        sli_skill.Value = SkillModel is { q_cd: > 0 } skill ? Maths.Clamp01((float)left / skill.q_cd) : 0;
        lab_showTime.Text = NumberTexts.Plain(Math.Max(left / 1000, 1));
        maskSprite.SetActiveScale(true);
    }

    private void UpdateSkillCD()
    {
        if (MillisecondsLeft > 0)
        {
            SetCDTimeLabel();
            return;
        }

        Shine(ReadyEffect, spr_icon.Object);
        CoolDownOver();
    }

    private void Shine(int effect, SceneObject on) => UIManager.Instance.PlayUIEffect(effect, on, spr_icon);
}
