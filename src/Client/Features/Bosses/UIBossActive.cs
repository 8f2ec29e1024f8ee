/*
 * Drives the calendar's boss page as a cascade: SelectType fills the layers and calls SelectLayer,
 * which fills the boss list through SetBossList and ends in SelectBoss, which shows the details. A
 * tap enters the cascade at its own step, and the whole list enters at the top through UpdateUI
 * and SetTypeBtnList. Each step stores its choice before calling the next, which reads it.
 * defalutBossTemplate steers the cascade to a wished boss and is dropped afterwards. Following and
 * travelling act on the boss chosen last.
 */
using com.proto;

namespace Kel;

/// <summary>The calendar's page of bosses. A choice runs down from the kind through the layer to one boss.</summary>
public sealed partial class UIBossActive : WindowSingleton<UIBossActive>
{
    public const int Followed = 1;

    private const int NotFollowed = 2;
    private const float WaitSeconds = 2;
    private const string TypeButton = "itemSortBtn";

    /// <summary>
    /// Kinds that get no button while GameApp.HidesSensitiveUI holds.
    /// </summary>
    private static readonly int[] SensitiveTypes = [2, 3, 4];
    private static readonly Color IdleLayerCaption = Color.FromBytes(161, 58, 30);

    /// <summary>
    /// The cells of the layer on show, in grid order; SetBossList rebuilds it.
    /// </summary>
    private readonly List<UIBossItem> uIBossItems = [];
    private int selectType;
    private int selectLayer;
    private BossTemplate? selectBossTemplate;
    /// <summary>
    /// Set only while SetTypeBtnList runs its cascade; null at other times, so that taps fall back
    /// to the first layer and the first boss.
    /// </summary>
    private BossTemplate? defalutBossTemplate;
    private GridLayout TypeGrid => field ??= Find<GridLayout>("types");
    private GridLayout LayerGrid => field ??= Find<GridLayout>("left/layers");
    private GridLayout BossGrid => field ??= Find<GridLayout>("left/List/Grid");
    private Toggle FollowToggle => field ??= Find<Toggle>("middle/focusToggle");

    public int curBossId => selectBossTemplate?.q_id ?? 0;

    private BossInfos? selectBossInfo => BossClock.RecordOf(selectBossTemplate);

    private UIBossItem? selectBossItem => uIBossItems.Find(item => item.curBossData == selectBossTemplate);

    public override void Open(params object?[] args)
    {
        base.Open(args);
        new ReqBossInofsAllMessage().SendAndWait(WaitSeconds);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        Helper.Instance.ClearGridChild(RareDrops);
        defalutBossTemplate = null;
    }

    /// <param name="type">Whether the whole list has come, or a change.</param>
    public void UpdateUI(int type)
    {
        // Only the whole list rebuilds the buttons and the selection. A change refreshes the cells
        // and details in place, so the player's choice stays.
        if (type == GameObjectManager.WholeBossList) SetTypeBtnList();
        if (type != GameObjectManager.BossUpdate) return;

        uIBossItems.ForEach(item => item.UpdateUI());
        UpdateBossInfoUI();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The index means a kind, a layer or a boss id, depending on the button, as each fill set
        // it with SetIndex. The three selections need no chosen boss; the remaining buttons do.
        int index = obj?.Get<UICommonItem>()?.Index ?? 0;
        // Matched by its start, since SetTypeBtnList appends the kind: "itemSortBtn_3" for kind 3.
        if (name.StartsWith(TypeButton, StringComparison.Ordinal)) SelectType(index);
        else if (name == "layerBtn") SelectLayer(index);
        else if (name == "ItemBtn") SelectBoss(BossTemplateData.FindTemplate(index));
        else if (selectBossTemplate is not { } boss) return;
        else if (name == "gotoDirect") GoTo(boss);
        else if (name == "focusToggle") ToggleFollowing(boss);
        else if (name == "HelpBtn")
        {
            WindowMessageTips.Instance?.ShowMessageTip(LanguageTemplateData.GetString(boss.q_activity_rule), isAutoHight: true);
        }
    }

    private static BossTemplate FirstOf(Dictionary<int, BossTemplate> layer) => layer.Values.First();

    /// <summary>
    /// How many tickets make up for the VIP level that the player lacks; null where none are asked for.
    /// </summary>
    private static int? TicketsFor(BossTemplate boss) =>
        Player.MainPlayer.VipLevel is > 0 and int level && level < boss.q_vip && PayGood.ListOf(boss.q_viplack_consume) is [var cost, ..]
            ? cost.nNumber
            : null;

    private static void GoTo(BossTemplate boss)
    {
        // A player of VIP 2 at a boss for VIP 4 with a cost of 3 tickets is asked first. At VIP 0,
        // at VIP 4 or above, or without a listed cost, TicketsFor gives null and the trip starts
        // at once.
        if (TicketsFor(boss) is { } tickets)
            WindowMessageTips.Confirm(
                BossText.TicketQuestion.Format(boss.q_vip, Player.MainPlayer.VipLevel, tickets), Go);
        else Go();

        // An errand that went on would walk the player straight back.
        void Go()
        {
            Player.MainPlayer.AiTaskContainer.StopAllAI();
            QuestManager.Instance.StayBehind();
            new ReqGotoMessage { bossId = boss.q_id }.Send();
        }
    }

    private void SetTypeBtnList()
    {
        // The calendar's wish holds once. Kept, it would leave every other kind and layer without a selection.
        UIActivityNew calendar = UIActivityNew.Instance!;
        defalutBossTemplate = BossTemplateData.FindTemplate(calendar.bossDefaultID);
        calendar.bossDefaultID = 0;

        bool hidesSome = GameApp.HidesSensitiveUI;
        // One boss stands for each kind, the first of its first layer, as the button needs only
        // the type and its name.
        BossTemplate[] kinds = [.. BossTemplateData.BossDatas.Values.Select(layers => FirstOf(layers.Values.First()))
            .Where(boss => !hidesSome || !SensitiveTypes.Contains(boss.q_type))];
        TypeGrid.ShowRows(kinds, static (button, boss) =>
        {
            button.Object.Name = $"{TypeButton}_{boss.q_type}";
            button.SetIndex(boss.q_type);
            button.labelList.ForEach(label => label.Text = LanguageTemplateData.GetString(boss.q_typeName));
        });

        // The calendar's kind comes first, then that of the wished boss, then the first button's.
        // With bossType 0 and a wished boss of type 3, kind 3 is opened; with neither, the first
        // kind on show.
        int wanted = calendar.bossType != 0
            ? calendar.bossType
            : (defalutBossTemplate ?? kinds.FirstOrDefault())?.q_type ?? 0;
        // A kind that has no button, because it is hidden or unknown, isn't opened.
        if (kinds.Any(boss => boss.q_type == wanted)) SelectType(wanted);
        // Must come after SelectType, because SelectType and SetBossList both read the wish on the
        // way down.
        defalutBossTemplate = null;
        UIManager.Instance.SetFunctionBtnEnable();
    }

    private void SelectType(int type)
    {
        // The list of bosses may still be on its way.
        if (!BossTemplateData.BossDatas.TryGetValue(type, out Dictionary<int, Dictionary<int, BossTemplate>>? kind))
            return;

        selectType = type;
        foreach (SceneObject button in TypeGrid.Object.Children)
            button.Get<Toggle>()!.SetSilently(button.Get<UICommonItem>()?.Index == type);
        Find<ScrollArea>("left/List").ResetToStart();

        // One boss stands for each layer and lends the button its number and name.
        BossTemplate[] layers = [.. kind.Values.Select(FirstOf)];
        LayerGrid.ShowRows(layers, static (button, boss) =>
        {
            button.SetIndex(boss.q_layer);
            button.labelList[0].Text = LanguageTemplateData.GetString(boss.q_layerName);
        });
        // A single layer leaves nothing to choose, so a plain label takes the place of the
        // buttons.
        LayerGrid.Object.SetActive(layers.Length > 1);
        Find("left/onlyLayer").SetActive(layers.Length == 1);
        Find<Label>("left/onlyLayer/Label").Text = LanguageTemplateData.GetString(layers[0].q_layerName);
        // The wished boss decides the layer only if it belongs to this kind.
        SelectLayer((defalutBossTemplate?.q_type == type ? defalutBossTemplate : layers[0]).q_layer);
    }

    private void SelectLayer(int layer)
    {
        // Nor has the blank button that stands here until then a layer.
        if (BossTemplateData.BossDatas.GetValueOrDefault(selectType)?.ContainsKey(layer) != true) return;

        // Stored first, since SetBossList looks the bosses up by selectType and selectLayer.
        selectLayer = layer;
        SetBossList();
        foreach (UICommonItem button in LayerGrid.Object.Children.Select(child => child.Get<UICommonItem>()!))
        {
            bool isChosen = button.Index == layer;
            button.Get<Sprite>()!.SpriteName = isChosen ? "cmn_bth_01" : "Button_anniu3";
            button.labelList[0].Color = isChosen ? Color.White : IdleLayerCaption;
        }
    }

    private void SetBossList()
    {
        // Lowest level first. A boss without monster data has a null key and so sorts before the
        // others, and equal levels keep their order.
        BossTemplate[] bosses = [.. BossTemplateData.BossDatas[selectType][selectLayer].Values.OrderBy(boss => boss.MonsterData?.q_level)];
        // Emptied before the fill, whose callback adds the cells one by one; otherwise cells of
        // the last layer would be counted twice.
        uIBossItems.Clear();
        BossGrid.ShowRows(bosses, (cell, boss) =>
        {
            cell.SetIndex(boss.q_id);
            uIBossItems.Add(cell.Get<UIBossItem>()!);
            uIBossItems[^1].SetData(boss);
        });
        // Without a wish, or with one from another layer, the first and so lowest boss is chosen.
        SelectBoss(bosses.Contains(defalutBossTemplate) ? defalutBossTemplate : bosses[0]);
    }

    private void SelectBoss(BossTemplate? boss)
    {
        selectBossTemplate = boss;
        foreach (UIBossItem item in uIBossItems)
        {
            item.Get<Toggle>()!.SetSilently(item.curBossData == boss);
            item.UpDateName(item.curBossData == boss);
        }

        UpdateBossInfoUI();
        // A rule id of 0 means that there is no rule to show, so the help button goes.
        Find("middle/HelpBtn").SetActive(boss is { q_activity_rule: not 0 });
        ShowFollowing();
    }

    private void ShowFollowing()
    {
        // A boss without a record counts as not followed.
        FollowToggle.SetSilently(selectBossInfo?.isFocus == Followed);
        selectBossItem?.UpdateUI();
    }

    private void ToggleFollowing(BossTemplate boss)
    {
        // The toggle is read as the tap left it: off means stop following, which needs no
        // question. Switching on asks first, and any answer but OK lets ShowFollowing put the
        // toggle back to what the record says.
        if (!FollowToggle.Value)
        {
            Follow(boss, NotFollowed);
            return;
        }

        WindowMessageTips.Instance?.ShowMessageTip(EMessageBtnType.BTN_Tog_OK, BossText.FollowQuestion.Format(), "ET_Boss", answer =>
        {
            if (answer == EMessageBtnClickType.Click_OK) Follow(boss, Followed);
            else ShowFollowing();
        });
    }

    private void Follow(BossTemplate boss, int focus)
    {
        // The server is told the monster's id, while the local store takes the boss's own id and
        // type; the two must not be swapped.
        new ReqFocusBossMessage { focus = focus, bossId = boss.q_monsterId }.Send();
        // Recorded without waiting for an answer, so that ShowFollowing below already reads the
        // new state.
        GameObjectManager.Instance.SetBossInfoFocus(boss.q_id, boss.q_type, focus);
        ShowFollowing();
    }
}
