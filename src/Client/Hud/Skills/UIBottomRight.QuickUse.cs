/*
 * Shows the chosen item's picture, amount and cooldown, and turns presses into use or choice.
 * OpenQuickUse registers the handlers and draws the item; after that StepQuickUse counts the
 * cooldown down locally, frame by frame. The kind in _cooledKind decides whether a redraw reads
 * the cooldown again or leaves the running count alone.
 */
namespace Kel;

// The button of one chosen item. A short press uses it, a long one chooses another.
public sealed partial class UIBottomRight
{
    private const string QuickUseButton = "btn_primering";
    private const float LongPressSeconds = 0.9f;
    private const int FirstMedicine = 1211027;

    private SceneObject primerBtn => field ??= Find($"haveTween/{QuickUseButton}");
    private Sprite primerIconSprite => field ??= Find<Sprite>($"haveTween/{QuickUseButton}/maskPanel/icon");
    private Label numlabel => field ??= Find<Label>($"haveTween/{QuickUseButton}/maskPanel/num");
    private Sprite cdSprite => field ??= Find<Sprite>($"haveTween/{QuickUseButton}/maskPanel/cd");

    /// <summary>The seconds that are left of the item's cooldown, and all of them.</summary>
    private float curTime, cdTime;

    /// <summary>The kind of item whose cooldown is shown.</summary>
    private int _cooledKind;

    private bool isCd => curTime > 0;

    /// <param name="item">None for the first medicine.</param>
    public void UpdatePrimerUI(Goods? item)
    {
        // The fallback is stored as the player's choice too. If the bag holds none, item stays
        // null and the template still gives the picture, grey and with a count of 0.
        item ??= Player.PrimerGoods = Player.GetGoods(FirstMedicine);
        if ((item?.GoodsBaseInfo ?? GoodsTemplateData.FindTemplate(FirstMedicine)) is not { } row) return;

        long count = Player.GetGoodsNum(row.q_id);
        primerIconSprite.SpriteName = row.c_icon;
        primerIconSprite.Grey = count <= 0;
        numlabel.Text = NumberTexts.Plain(Math.Max(count, 0));
        // A mere change of amount must not restart the count, so only another kind does. Setting
        // _cooledKind to 0 beforehand forces a fresh reading.
        if (_cooledKind != row.q_id) FollowCooldown(row, item);
    }

    /// <summary>The cooldown of that kind of item has begun.</summary>
    public void UpdateUseSuccess(int modelId)
    {
        if (Player.PrimerGoods is not { GoodsBaseInfo: { } row } item || GoodsTemplateData.FindTemplate(modelId) is not { } used) return;
        // Another item's use matters only if both share the same q_leixingshijian, and 0 there
        // means no sharing.
        if (used != row && (used.q_leixingshijian == 0 || used.q_leixingshijian != row.q_leixingshijian)) return;

        UpdatePrimerUI(item);
        // Needed after the redraw, which skips the cooldown when the kind is the same as before.
        FollowCooldown(row, item);
    }

    private static void UseQuickItem()
    {
        if (Player.PrimerGoods is not { Amount: > 0, GoodsBaseInfo: { } row } item) UINormalTips.ShowNormalTip("没有该物品");
        else if (SceneManager.Instance.CurMapType == (int)MapType.BATTLE) FightTexts.NoItemsInBattle.Toast();
        else if (row.s_subType == ItemUse.SkillItem) ItemUse.Cast(item, row);
        else
        {
            ItemUse.PlaySoundOf(row);
            MsgManager.Instance.ReqUseGoodBackpack(item, GoodUseType.Use);
        }
    }

    private void OpenQuickUse()
    {
        // A handler that is already registered stays, so opening again does not add a second one.
        DelegateManager.AddRapidGoods ??= UpdatePrimerUI;
        DelegateManager.UseGoodsSucces ??= UpdateUseSuccess;
        Player.SetXMLData();

        // Behind a talk the seconds were not counted.
        _cooledKind = 0;
        UpdatePrimerUI(Player.PrimerGoods);
    }

    private void ClearQuickUse()
    {
        CancelTimer(nameof(ChooseQuickItem));
        _cooledKind = 0;
        curTime = 0;
        cdSprite.FillAmount = 0;
    }

    private void FollowCooldown(GoodsTemplate row, Goods? item)
    {
        _cooledKind = row.q_id;
        cdTime = row.q_goodusecd / 1000;
        // The cap keeps the fill at 1 or less. With a cdTime of 0 it also leaves isCd false, so
        // the next line does not divide by zero.
        curTime = item is null ? 0 : Math.Min(Player.GetGoodsCD(item), cdTime);
        cdSprite.FillAmount = isCd ? curTime / cdTime : 0;
    }

    private void PressQuickUse(bool down)
    {
        // Whatever else happens, a release ends the hold.
        bool wasShort = HasTimer(nameof(ChooseQuickItem));
        // The timer is looked up before this cancels it: one still pending at the release means a
        // hold under 0.9 s, which uses the item. Once it has fired, the choice is open and the
        // release does nothing more.
        CancelTimer(nameof(ChooseQuickItem));
        if (isCd) FightTexts.ItemCooling.Toast();
        else if (down) StartTimer(nameof(ChooseQuickItem), ChooseQuickItem, LongPressSeconds);
        else if (wasShort) UseQuickItem();
    }

    private void ChooseQuickItem() => UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Primering);

    private void StepQuickUse()
    {
        if (!isCd) return;

        curTime -= Time.DeltaTime;
        cdSprite.FillAmount = Maths.Clamp01(curTime / cdTime);
        // The count has just run out; the kind is unchanged, so this refreshes picture and amount
        // without starting another cooldown.
        if (!isCd) UpdatePrimerUI(Player.PrimerGoods);
    }
}
