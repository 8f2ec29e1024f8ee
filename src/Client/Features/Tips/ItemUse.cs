using com.proto;

namespace Kel;

/// <summary>What the tips' "use" comes to for each sort of item.</summary>
internal static class ItemUse
{
    internal const int SkillItem = 213;

    private const int BatchDialog = 1;
    private const int InlayFunction = 213;
    private const int Boost = 217, HeroFragment = 482, TreasureMap = 490;
    private const int UseWornBead = 4;

    /// <summary>The boosts of experience, of which only one runs at a time.</summary>
    private static readonly int[] ExclusiveBuffs = [6010, 6011, 6013];

    private static Player Me => Player.MainPlayer;

    /// <summary>Whether the role may wear the item, or use it. A gem's level is its own, and using it leads to the forge.</summary>
    public static Readiness Fits(GoodsTemplate row) => row.Type == GoodsKind.Gem ? Readiness.Unlocked(InlayFunction)
        : Readiness.When(row.s_job == 0 || row.s_job == Me.Job, TipsText.WrongOccupation)
            .Then(Readiness.When(row.c_sex == 0 || row.c_sex == Me.Gender, TipsText.WrongSex))
            .Then(Readiness.When(Me.Realm >= row.q_realmLevel, TipsText.RealmTooLow))
            .Then(Readiness.When(Me.Level >= row.s_level, TipsText.LevelTooLow));

    public static Readiness Now(GoodsTemplate row) => Fits(row).Then(Readiness.When(
        row.s_subType is not (Player.InstantMedicine or Player.LastingMedicine) || Me.HP < Me.MaxHP, TipsText.Unhurt));

    /// <summary>Whether the tips close afterwards.</summary>
    public static bool Begin(Goods item, GoodsTemplate row, ShowType context)
    {
        Log.Error($"使用物品：{item.DisName}");

        // Where the dialog for the amount can't be had, one is used.
        if (row.s_batchUse == 1
            && item.Amount >= 2
            && UIManager.Instance.OpenBuyUI(item, BatchDialog, (int)Math.Min(item.Amount, int.MaxValue)))
        {
            return true;
        }

        if (GoodsManager.Instance.QuickLinkUI(row)) return true;

        if (context == ShowType.Show_AUTOFIGHTMED) DelegateManager.CheckTableGoods?.Invoke(item);
        else if (row.Type == GoodsKind.Gem) return OpenInlay();
        else if (row.s_subType == HeroFragment) OpenHero(row);
        else if (row.s_subType == Boost && ReplacesBoost(row)) return Ask(TipsText.ReplacesBoost, item, Send);
        else if (TipsContext.IsBead(row))
            UseBead(item, isWorn: context is ShowType.SHOW_MAIN_UI or ShowType.SHOW_EQUIP);
        else if (row.s_subType == SkillItem) Cast(item, row);
        else return UsePlain(item, row);
        return true;
    }

    public static void Play(string sound)
    {
        if (SoundManager.Instance.Exists()) SoundManager.Instance.Play2DSound(sound);
    }

    /// <summary>The gulp of a medicine, the rustle of a scroll.</summary>
    public static void PlaySoundOf(GoodsTemplate row)
    {
        if (row.Type == GoodsKind.Consumable) Play("goods_yaoshui_02");
        if (row.Type == GoodsKind.Scroll) Play("goods_juanzhou");
    }

    private static ReqUseGoodBackpackMessage RequestFor(Goods item, int useType = (int)GoodUseType.Use) =>
        new() { useType = useType, gID = item.ID, gridId = item.PackegPos, count = 1, modeID = item.goodindex };

    private static void Send(Goods item) => RequestFor(item).Send();

    private static bool Ask(TipsText question, Goods item, Action<Goods> confirmed)
    {
        var asked = new ShownItem(item);
        WindowMessageTips.Confirm((int)question, () => asked.IfStillThere(confirmed));
        return false;
    }

    private static bool OpenInlay()
    {
        if (!DataManager.Instance._FunctionCanUse(InlayFunction, haveTip: true)) return false;

        UIManager.TellIfRefused(UIManager.Instance.OpenForgeUI(EForgeType.EFT_INLAY, (int)EquipPos.WEAPON));
        return true;
    }

    private static void OpenHero(GoodsTemplate fragment)
    {
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UICharacter);
        HeroManager.Instance.SetOpenData(HeroTotalType.UpStarBt, HeroManager.HeroOfFragment(fragment.q_id));
        UIManager.TellIfRefused(UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Hero));
    }

    /// <summary>Using the item would end another boost of experience that runs.</summary>
    internal static bool ReplacesBoost(GoodsTemplate row) =>
        Me.Buffs.Values.Any(buff => buff.buffData?.q_buff_id is { } id && id != row.buffID && ExclusiveBuffs.Contains(id));

    private static void UseBead(Goods bead, bool isWorn)
    {
        bool isWasted = Me.Level >= MapObject.MaxLevel && Me.GetNextLvNeedExp() - Me.Exp < bead.ExperiencePearlExp;
        if (isWasted) Ask(TipsText.BeadWasted, bead, Drain);
        else Drain(bead);

        void Drain(Goods item) => RequestFor(item, isWorn ? UseWornBead : (int)GoodUseType.Use).Send();
    }

    /// <summary>The item is used, and used up, only once the player is near enough to cast its skill.</summary>
    internal static void Cast(Goods item, GoodsTemplate row)
    {
        if (row.q_skill_id.Split('_') is not [var id, var level, ..])
        {
            Log.Error("该物品未配置技能！");
            return;
        }

        if (SkillTemplateData.GetTemplate(PackedText.IntOrZero(id), PackedText.IntOrZero(level)) is not { } skill)
            return;

        var used = new ShownItem(item);
        bool isUnderWay = Me.UseSkill(skill, target => used.IfStillThere(goods =>
        {
            ReqUseGoodBackpackMessage request = RequestFor(goods);
            request.targetID.Add(target.ID);
            request.Send();
        }));
        if (isUnderWay) UIManager.Instance.ClearTheWay();
    }

    private static bool UsePlain(Goods item, GoodsTemplate row)
    {
        PlaySoundOf(row);
        bool isAllowed = SceneManager.Instance.CurMapType != (int)MapType.BATTLE;
        if (isAllowed) Send(item);
        else TipsText.NotInBattle.Toast();

        // It leads at once, unless the player has to leave a dungeon first.
        if (row.s_subType == TreasureMap && !SceneManager.Instance.IsInInstance) UIManager.Instance.ClearTheWay();
        return isAllowed;
    }
}
