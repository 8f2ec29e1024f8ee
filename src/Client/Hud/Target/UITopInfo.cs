namespace Kel;

/// <summary>
/// The head of the selected object, the effect with a map's name, and the count before an arena's fight.
/// </summary>
public sealed class UITopInfo : UIController
{
    private const string Head = "Objeact_headUI";
    private const string Portrait = "Sprite_head";
    private const float NameEffectSeconds = 3;
    private const float SecondsToFight = 5;
    private static readonly RecentTexts<string> OwnerLines = new(static name => FightTexts.OwnerPrefix.Format() + name, capacity: 16);
    private static readonly Vector3 NameEffectPlace = new(0, -250, 0);

    private SceneObject obj_headUI => field ??= Find(Head);
    private Sprite spr_head => field ??= Find<Sprite>($"{Head}/{Portrait}");
    private Sprite spr_headIconBorder => field ??= Find<Sprite>($"{Head}/headIconBorder");
    private Sprite spLevelBg => field ??= Find<Sprite>($"{Head}/Sprite_leve_plate");
    private Sprite spr_Att => field ??= Find<Sprite>($"{Head}/Sprite_Att");
    private Label lab_level => field ??= Find<Label>($"{Head}/Label_level");
    private Label lab_name => field ??= Find<Label>($"{Head}/Label_name");
    private Label lab_hp => field ??= Find<Label>($"{Head}/Label_hp");
    private Label lab_belong_Player => field ??= Find<Label>($"{Head}/belongPlayerName");
    private SceneObject angryObj => field ??= Find($"{Head}/angry");
    private Label angryLabel => field ??= Find<Label>($"{Head}/angry/value");
    private UIBuff buffObj => field ??= Find<UIBuff>($"{Head}/buff");
    private LayeredBar Bar => field ??= Find<LayeredBar>($"{Head}/BloodBar");

    private int bloodCount;
    private long curShowMID;
    private float _arenaSeconds;
    private Effect? _mapName;

    /// <summary>The selected object was too far away to be shown.</summary>
    private bool _awaitsTarget;

    public bool IsHeadShown => obj_headUI.IsShown;

    private static MapObject? Target => UIManager.Instance.SelectObject;

    public override bool Init()
    {
        HideHeadInfo();
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        UpdateBuffCount();
        DelegateManager.ShowSceneNameEffect = ShowSceneNameEffect;
        DelegateManager.UpdateSelectBuff ??= UpdateBuffCount;
        base.Open(args);
        UpdateHp();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        DelegateManager.UpdateSelectBuff -= UpdateBuffCount;
    }

    public override void Clear() => HideHeadInfo();

    public override void OnDestroy()
    {
        DelegateManager.ShowSceneNameEffect -= ShowSceneNameEffect;
        DelegateManager.UpdateSelectBuff -= UpdateBuffCount;
        base.OnDestroy();
    }

    public override void Update()
    {
        if (_awaitsTarget) ShowSelectHeadInfo();
        UpDareAreanTime();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != Portrait || Target is not RoleObject role) return;

        UIManager.Instance.openUIPos = new Vector3(Touch.Position, 0);
        UIManager.Instance.openTipsType = EOpenBtnListType.EOBLT_Common;
        MsgManager.Instance.ReqSelectPlayerAttributeMessage(role.ID, role.onServerId);
    }

    public void ShowSelectHeadInfo()
    {
        Player player = Player.MainPlayer;
        if (Target is not { Type: ObType.Player or ObType.Monster } target || !target.CanBeSelect(selectObjcet: player))
            return;

        _awaitsTarget = Vector3.Distance(player.Position, target.Position) > UIManager.SELECTDIS;
        if (_awaitsTarget || PackedText.IsNone(target.GetHeadIcon())) return;

        MonsterTemplate? row = (target as MonsterObject)?.MonsterBase;
        bloodCount = target is NPC ? 1 : row?.q_bloodbar ?? 1;
        spr_head.SpriteName = target.GetHeadIcon();
        lab_name.Text = target.DisName;

        // The strangers who fill a battle are known nowhere else.
        spr_head.Get<HitArea>()!.Enabled =
            target is RoleObject && !DungeonManager.Instance.IsPlayerBattle && !OpenBattleFields.IsRival(target);
        spr_headIconBorder.SpriteName = row is null ? "Bottom_head_portrait" : "Bottom_head_portrait01";
        spr_Att.SpriteName = row is null ? "" : Helper.Instance.GetMonsterWuxingSprName(row.q_wuxingdis);
        Helper.SetLevelAndBg(target.Level, lab_level, spLevelBg);
        ShowFightingSigns(target);
        SetAngry(row?.q_anger_value ?? 0);
        UpdateBuffCount();
        ShowBoss();
    }

    public void ShowBoss()
    {
        obj_headUI.SetActiveScale(true);
        UpdateHp();
    }

    public void HideHeadInfo()
    {
        obj_headUI.SetActiveScale(false);
        curShowMID = 0;
        bloodCount = 0;
        _awaitsTarget = false;
    }

    public void UpdateHp()
    {
        if (Target is not { } target || !obj_headUI.IsActiveSelf()) return;

        lab_hp.Text = NumberTexts.Fraction(target.CurHpValue, target.CurMaxHpValue);
        Bar.Show(target.HP, target.MaxHP, bloodCount, atOnce: target.ID != curShowMID);
        curShowMID = target.ID;

        // A boss finds its owner only with the first blow.
        UpdateMonsterBelong(target is MonsterObject { MonsterType: MonsterType.MONSTER or MonsterType.BOSS }
            ? target.Attribute.ownerName
            : "");
    }

    public void UpdateBuffCount()
    {
        if (Target is { } target) buffObj.SetBuffRole(target);
    }

    /// <summary>Whoever is there to talk, and what is there to be picked, has neither a life to lose nor a level to fear.</summary>
    private void ShowFightingSigns(MapObject target)
    {
        bool canBeFought = target is not MonsterObject { MonsterType: MonsterType.NPC or MonsterType.SHOPNPC or MonsterType.GATHER };
        Bar.Object.SetActiveScale(canBeFought);
        lab_hp.Object.SetActiveScale(canBeFought);
        lab_level.Object.SetActiveScale(canBeFought);
        spLevelBg.Object.SetActiveScale(canBeFought);
    }

    private void UpdateMonsterBelong(string name) => lab_belong_Player.Text = name == "" ? "" : OwnerLines[name];

    private void SetAngry(int anger)
    {
        angryObj.SetActiveScale(anger != 0);
        angryLabel.Text = NumberTexts.Plain(anger);
    }

    private void UpDareAreanTime()
    {
        SceneManager scenes = SceneManager.Instance;
        bool counts = scenes is { CurMapType: (int)MapType.ARENA, isBeginFight: false };
        _arenaSeconds = counts ? _arenaSeconds + Time.DeltaTime : 0;
        if (_arenaSeconds >= SecondsToFight) scenes.isBeginFight = true;
    }

    [On]
    private void OnMapLeaving(MapLeaving _) => _mapName?.Destroy();

    // Whoever goes straight on reads only where he is.
    private void ShowSceneNameEffect(string effectName)
    {
        _mapName?.Destroy();
        UIManager.Instance.PlayUIEffect(
            effectName, Object, Get<Widget>(), NameEffectPlace, onEffectFinished: () => _mapName = null,
            lastTime: NameEffectSeconds, loadFinish: effect => _mapName = effect);
    }
}
