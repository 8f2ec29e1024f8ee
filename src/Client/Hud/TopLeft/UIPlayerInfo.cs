namespace Kel;

/// <summary>The local player's portrait with name, level, health, fight value and VIP level.</summary>
public sealed class UIPlayerInfo : WindowSingleton<UIPlayerInfo>
{
    private const string Portrait = "Icon_Prof";
    private const string Vip = "vipSprite";
    private const string Buffs = "BuffList";
    private const string Frame = "Bottom_head_portrait";
    private const float ThinnestBar = 0.01f;

    private Label Level_label = null!;
    private Sprite spLevelBg = null!;
    private Label Name_Label = null!;
    private Label Fightvalue_Label = null!;
    private Slider Hp_slider = null!;
    private Label label_hp = null!;
    private Sprite Occupation_Icon = null!;
    private TweenColor headtween = null!;
    private SceneObject clipPanel = null!;
    private Sprite soulHeadIcon = null!;
    private SceneObject LeaderSprite = null!;
    private Sprite HeadBoderSprite = null!;
    private Label vipLabel = null!;
    private TrialVipCard vipExperience = null!;
    private SceneObject _buffsButton = null!;
    private SceneObject _vip = null!;

    public bool IsMain { get; private set; }

    // Asked for each time, since every role is another object.
    private static Player curPlayer => Player.MainPlayer;

    public override bool Init()
    {
        Level_label = Find<Label>("Label_Lv");
        spLevelBg = Find<Sprite>("levelPlate");
        Name_Label = Find<Label>("Slider/Label_Name");
        Fightvalue_Label = Find<Label>("Sprite_Fightvalue_bg/Label_fight_value");
        Hp_slider = Find<Slider>("Slider/Slider_Hp");
        label_hp = Find<Label>("Slider/Slider_Hp/label_hp");
        Occupation_Icon = Find<Sprite>(Portrait);
        headtween = Find<TweenColor>(Portrait);
        clipPanel = Find("clipPanel");
        soulHeadIcon = Find<Sprite>($"clipPanel/{Portrait}");
        LeaderSprite = Find("LeaderSprite");
        HeadBoderSprite = Find<Sprite>("headBorder");
        _buffsButton = Find(Buffs);
        _vip = Find(Vip);
        vipLabel = Find<Label>($"{Vip}/Label_name");
        vipExperience = Find<TrialVipCard>($"{Vip}/Experience");

        LeaderSprite.SetActiveScale(false);
        AllowVip(true);
        Listen();
        InitMain();
        return base.Init();
    }

    public override void Update() => _buffsButton.SetActiveScale(curPlayer.Buffs.Count > 0);

    public override void OnDestroy()
    {
        DelegateManager.UpdateLeaderStaet -= SetLeaderFlag;
        DelegateManager.OnVipLevelExpChange -= UpdateVipLevel;
        base.OnDestroy();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == Portrait && !TimeLineManager.Instance.IsInOpeningFilm) UIManager.Instance.OpenCharacterUI(curPlayer);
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
        Name_Label.Text = curPlayer.DisName;
        UpdateVipLevel();
        UpdateFightValueLabel(curPlayer.BaseAbility.Fight);
        if (!curPlayer.IsBeHero) ChageHeadIcon("");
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
    public void AllowVip(bool allow) => _vip.SetActiveScale(allow && !GameApp.HidesSensitiveUI);

    /// <param name="isLeader">Not believed: the team's record decides.</param>
    public void SetLeaderFlag(bool isLeader) => LeaderSprite.SetActiveScale(TeamManagerNew.Instance.uti is { isLeader: true });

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

    // Runs at every opening, and adds nothing twice.
    private void Listen()
    {
        DelegateManager.UpdateLeaderStaet = SetLeaderFlag;
        DelegateManager.OnVipLevelExpChange -= UpdateVipLevel;
        DelegateManager.OnVipLevelExpChange += UpdateVipLevel;
    }
}
