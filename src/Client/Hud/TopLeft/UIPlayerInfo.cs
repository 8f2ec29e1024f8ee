namespace Kel;

/// <summary>The local player's portrait with name, level, health, fight value and VIP level.</summary>
public sealed class UIPlayerInfo : WindowSingleton<UIPlayerInfo>
{
    private const string Portrait = "Icon_Prof";
    private const string Vip = "vipSprite";
    private const string Buffs = "BuffList";
    private const string Frame = "Bottom_head_portrait";
    private const float ThinnestBar = 0.01f;

    private Label Level_label => field ??= Find<Label>("Label_Lv");
    private Sprite spLevelBg => field ??= Find<Sprite>("levelPlate");
    private Label Name_Label => field ??= Find<Label>("Slider/Label_Name");
    private Label Fightvalue_Label => field ??= Find<Label>("Sprite_Fightvalue_bg/Label_fight_value");
    private Slider Hp_slider => field ??= Find<Slider>("Slider/Slider_Hp");
    private Label label_hp => field ??= Find<Label>("Slider/Slider_Hp/label_hp");
    private Sprite Occupation_Icon => field ??= Find<Sprite>(Portrait);
    private TweenColor headtween => field ??= Find<TweenColor>(Portrait);
    private SceneObject clipPanel => field ??= Find("clipPanel");
    private Sprite soulHeadIcon => field ??= Find<Sprite>($"clipPanel/{Portrait}");
    private SceneObject LeaderSprite => field ??= Find("LeaderSprite");
    private Sprite HeadBoderSprite => field ??= Find<Sprite>("headBorder");
    private Label vipLabel => field ??= Find<Label>($"{Vip}/Label_name");
    private TrialVipCard vipExperience => field ??= Find<TrialVipCard>($"{Vip}/Experience");
    private SceneObject BuffsButton => field ??= Find(Buffs);
    private SceneObject VipBadge => field ??= Find(Vip);

    private (string Name, long Fight, int Job, int Gender, int Vip) _shown;

    public bool IsMain { get; private set; }

    // Asked for each time, since every role is another object.
    private static Player curPlayer => Player.MainPlayer;

    private static (string Name, long Fight, int Job, int Gender, int Vip) Record =>
        (curPlayer.DisName, curPlayer.BaseAbility.Fight, curPlayer.Job, curPlayer.Gender, curPlayer.VipLevel);

    public override bool Init()
    {
        LeaderSprite.SetActiveScale(false);
        AllowVip(true);
        Listen();
        InitMain();
        return base.Init();
    }

    public override void Update()
    {
        BuffsButton.SetActiveScale(curPlayer.Buffs.Count > 0);
        if (_shown != Record) ShowRecord();
    }

    public override void OnDestroy()
    {
        DelegateManager.UpdateLeaderStaet -= SetLeaderFlag;
        DelegateManager.OnVipLevelExpChange -= UpdateVipLevel;
        base.OnDestroy();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == Portrait && !TimeLineManager.Instance.IsInOpeningFilm)
            UIManager.Instance.OpenCharacterUI(curPlayer);
        else if (name == Buffs && curPlayer.Buffs.Count > 0) UIManager.Instance.OpenWindow(UI_ID_ENUM.UIBuffList);
        else if (name == Vip) UIManager.Instance.OpenVipUI(curPlayer.VipLevel);
    }

    public void InitMain()
    {
        IsMain = true;
        ShowPKState(false);
        if (curPlayer.ID == 0) return;

        Listen();
        UpdateLevel();
        ShowRecord();
        ChangeHeadIconFrame(0);
        UpdateHpBar();
        SetLeaderFlag(false);
    }

    public void UpdateLevel() => Helper.SetLevelAndBg(curPlayer.Level, Level_label, spLevelBg, true);

    public void UpdateHpBar()
    {
        float share = curPlayer.curHpBarValue;
        Hp_slider.Value = share < ThinnestBar ? 0 : share;
        label_hp.Text = curPlayer.CurHPMaxHpValue;
    }

    public void UpdateFightValueLabel(long fightValue) => Fightvalue_Label.Text = NumberTexts.Plain(fightValue);

    public void UpdateVipLevel()
    {
        vipLabel.Text = NumberTexts.Plain(curPlayer.VipLevel);
        vipExperience.Object.SetActive(curPlayer.IsExperienceVip && curPlayer.VipExperienceEndTime > GameApp.ServerTime);
    }

    /// <summary>The operator may hide the badge for good.</summary>
    public void AllowVip(bool allow) => VipBadge.SetActiveScale(allow && !GameApp.HidesSensitiveUI);

    /// <param name="isLeader">Not believed: the team's record decides.</param>
    public void SetLeaderFlag(bool isLeader) =>
        LeaderSprite.SetActiveScale(TeamManagerNew.Instance.uti is { isLeader: true });

    /// <summary>Lets the portrait pulse red.</summary>
    public void ShowPKState(bool show)
    {
        headtween.Enabled = show;
        if (!show) Occupation_Icon.Color = Color.White;
    }

    /// <param name="spriteName">Empty for the portrait of the player's occupation.</param>
    public void ChageHeadIcon(string? spriteName)
    {
        bool isOwn = string.IsNullOrEmpty(spriteName);
        if (isOwn) Occupation_Icon.SpriteName = Helper.Instance.GetHeadIconByOcc(curPlayer.Job, curPlayer.Gender);
        else soulHeadIcon.SpriteName = spriteName!;

        Occupation_Icon.SetActiveScale(isOwn);
        clipPanel.SetActiveScale(!isOwn);
    }

    /// <param name="quality">All qualities have the same frame.</param>
    public void ChangeHeadIconFrame(int quality) => HeadBoderSprite.SpriteName = Frame;

    private void ShowRecord()
    {
        _shown = Record;
        Name_Label.Text = curPlayer.DisName;
        UpdateFightValueLabel(curPlayer.BaseAbility.Fight);
        UpdateVipLevel();
        if (!curPlayer.IsBeHero) ChageHeadIcon("");
    }

    // Runs at every opening, and adds nothing twice.
    private void Listen()
    {
        DelegateManager.UpdateLeaderStaet = SetLeaderFlag;
        DelegateManager.OnVipLevelExpChange -= UpdateVipLevel;
        DelegateManager.OnVipLevelExpChange += UpdateVipLevel;
    }
}
