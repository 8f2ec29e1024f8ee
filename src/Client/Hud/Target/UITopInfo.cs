namespace Kel;

/// <summary>The head of the selected object, the effect with a map's name, and the count before an arena's fight.</summary>
public sealed class UITopInfo : UIController
{
    private const string Head = "Objeact_headUI";
    private const string Portrait = "Sprite_head";
    private const float NameEffectSeconds = 3;
    private const float SecondsToFight = 5;
    private static readonly RecentTexts<string> OwnerLines = new(static name => FightTexts.OwnerPrefix.Format() + name, capacity: 16);
    private static readonly Vector3 NameEffectPlace = new(0, -250, 0);

    private SceneObject obj_headUI = null!; // bound in Init, as all widgets here
    private Sprite spr_head = null!;
    private Sprite spr_headIconBorder = null!;
    private Sprite spLevelBg = null!;
    private Sprite spr_Att = null!;
    private Label lab_level = null!;
    private Label lab_name = null!;
    private Label lab_hp = null!;
    private Label lab_belong_Player = null!;
    private SceneObject angryObj = null!;
    private Label angryLabel = null!;
    private UIBuff buffObj = null!;
    private LayeredBar _bar = null!;

    private int bloodCount;
    private long curShowMID;
    private float _arenaSeconds;

    /// <summary>The selected object was too far away to be shown.</summary>
    private bool _awaitsTarget;

    public bool IsHeadShown => obj_headUI.IsShown;

    private static MapObject? Target => UIManager.Instance.SelectObject;

    public override bool Init()
    {
        obj_headUI = Find(Head);
        spr_head = Find<Sprite>($"{Head}/{Portrait}");
        spr_headIconBorder = Find<Sprite>($"{Head}/headIconBorder");
        spLevelBg = Find<Sprite>($"{Head}/Sprite_leve_plate");
        spr_Att = Find<Sprite>($"{Head}/Sprite_Att");
        lab_level = Find<Label>($"{Head}/Label_level");
        lab_name = Find<Label>($"{Head}/Label_name");
        lab_hp = Find<Label>($"{Head}/Label_hp");
        lab_belong_Player = Find<Label>($"{Head}/belongPlayerName");
        angryObj = Find($"{Head}/angry");
        angryLabel = Find<Label>($"{Head}/angry/value");
        buffObj = Find<UIBuff>($"{Head}/buff");
        _bar = Find<LayeredBar>($"{Head}/BloodBar");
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

        (UIManager.Instance.openUIPos, UIManager.Instance.openTipsType) = (new Vector3(Touch.Position, 0), EOpenBtnListType.EOBLT_Common);
        MsgManager.Instance.ReqSelectPlayerAttributeMessage(role.ID, role.onServerId);
    }

    public void ShowSelectHeadInfo()
    {
        Player player = Player.MainPlayer;
        if (Target is not { Type: ObType.Player or ObType.Monster } target || !target.CanBeSelect(selectObjcet: player)) return;

        _awaitsTarget = Vector3.Distance(player.Position, target.Position) > UIManager.SELECTDIS;
        if (_awaitsTarget || PackedText.IsNone(target.GetHeadIcon())) return;

        MonsterTemplate? row = (target as MonsterObject)?.MonsterBase;
        bloodCount = target is NPC ? 1 : row?.q_bloodbar ?? 1;
        (spr_head.SpriteName, lab_name.Text) = (target.GetHeadIcon(), target.DisName);
        spr_head.Get<HitArea>()!.Enabled = target is RoleObject;
        spr_headIconBorder.SpriteName = row is null ? "Bottom_head_portrait" : "Bottom_head_portrait01";
        spr_Att.SpriteName = row is null ? "" : Helper.Instance.GetMonsterWuxingSprName(row.q_wuxingdis);
        Helper.SetLevelAndBg(target.Level, lab_level, spLevelBg);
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
        (curShowMID, bloodCount, _awaitsTarget) = (0, 0, false);
    }

    public void UpdateHp()
    {
        if (Target is not { } target || !obj_headUI.IsActiveSelf()) return;

        lab_hp.Text = NumberTexts.Fraction(target.CurHpValue, target.CurMaxHpValue);
        _bar.Show(target.HP, target.MaxHP, bloodCount, atOnce: target.ID != curShowMID);
        curShowMID = target.ID;

        // A boss finds its owner only with the first blow.
        UpdateMonsterBelong(target is MonsterObject { MonsterType: MonsterType.MONSTER or MonsterType.BOSS } ? target.Attribute.ownerName : "");
    }

    public void UpdateBuffCount()
    {
        if (Target is { } target) buffObj.SetBuffRole(target);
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

    private void ShowSceneNameEffect(string effectName) =>
        UIManager.Instance.PlayUIEffect(effectName, Object, Get<Widget>(), NameEffectPlace, Vector3.One, true, null, NameEffectSeconds);
}
