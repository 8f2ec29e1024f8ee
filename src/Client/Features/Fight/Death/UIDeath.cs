/*
 * Opening copies the last death notice and the map's row into fields, fills the labels and buttons
 * from them, and starts a timer that refreshes cost and countdown. A click on a button becomes a
 * way number from 1 to 5, stored at way - 1 in btnList, and goes to DeathManager as a request. The
 * window closes when the relive event reports life, or when the timer finds the player alive.
 */
using com.proto;

namespace Kel;

/// <summary>
/// Names the killer, and offers the map's ways to revive. It stays until the player lives again, since a request may be refused.
/// </summary>
public sealed class UIDeath : Window
{
    private const int Ways = 5;
    private const int rebornItem = 1260001;
    private const int NoAutomaticRevive = -1;
    private const float AnswerSeconds = 1.5f;

    private readonly SceneObject[] btnList = new SceneObject[Ways];
    private Label lab_name => field ??= Find<Label>("Label_killerName");
    private Label lab_time => field ??= Find<Label>("Label_time");
    private GridLayout grid => field ??= Find<GridLayout>("BtnPanel/Sprite_btnList");

    private PersonDieInfo _death = new();
    private MapTemplate _map = new();
    private double _answerDue;

    private static Player Player => Player.MainPlayer;

    public override bool Init()
    {
        for (int i = 0; i < Ways; i++)
        {
            // Each lambda needs its own copy. The loop has one i for all rounds, so capturing it
            // would leave every button asking for way 6.
            int way = i + 1;
            btnList[i] = grid.Object.Children[i];
            btnList[i].Offer(() => Revival(way));
        }

        return base.Init();
    }

    /// <summary>Also while a roll or a question hides it.</summary>
    public override bool HasAttentionFrom(SceneObject? asking) => asking != Object;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Empty objects replace a missing notice or map row, so the methods below read both fields
        // without null checks.
        _death = DeathManager.Instance.DeathMsg ?? new();
        _map = MapTemplateData.FindTemplate(Player.MapModelID) ?? new();
        // Lifts the lockout left by an earlier death, so the first click counts at once.
        _answerDue = 0;
        AdjustLabelPostion();
        // Must run before ShowRebornTime, which overwrites the default way's plain caption with
        // one that shows the remaining lock.
        ShowRebornBtn();
        ShowRebornTime();
        CancelTimer(nameof(UpdateTime));
        StartTimer(nameof(UpdateTime), UpdateTime, 1, 1);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        CancelTimer(nameof(UpdateTime));
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // IndexOf gives -1 for anything that is not a revive button, hence way 0, which is
        // dropped. Clicks within 1.5 seconds of the last request are dropped too.
        int way = Array.IndexOf(btnList, obj) + 1;
        if (way == 0 || Time.Now < _answerDue) return;

        _answerDue = Time.Now + AnswerSeconds;
        DeathManager.Instance.OnReqReviveMessage(way);
    }

    [Hears(nameof(DelegateManager.OnPlayerRelive))]
    public void ResOnPlayerRelive(bool lives)
    {
        if (lives) Close();
    }

    /// <summary>
    /// The names of the ways follow SecondsToRevive in the text table: way 1 is 740805, way 5 is
    /// 740809.
    /// </summary>
    private static string NameOf(int way) => LanguageTemplateData.GetString((int)FightTexts.SecondsToRevive + way);

    private static long SecondsUntil(long time) => Math.Max(Helper.SecondsUntil(time), 0);

    private void UpdateTime()
    {
        // The notice of the revival is lost to a reconnect, or may come while this window loads.
        if (Player.IsAlive) Close();
        else ShowRebornTime();
    }

    private void AdjustLabelPostion()
    {
        // For a player the live object's name comes first, then the name in the notice. Other
        // killers are named from the monster table, and without a row the name is empty, which
        // hides the caption below.
        if (_death.killerType == (int)ObType.Player)
        {
            lab_name.Text = GameObjectManager.Instance.GetRoleObject(_death.killer)?.DisName ?? _death.killerName;
        }
        else
        {
            lab_name.Text = MonsterTemplateData.FindTemplate(_death.modelId) is { } row
                ? LanguageTemplateData.GetString(row.q_showname)
                : "";
        }

        Find("Label_caption").SetActiveScale(lab_name.Text != "");
    }

    private void ShowRebornBtn()
    {
        for (int way = 1; way <= Ways; way++)
        {
            btnList[way - 1].SetActiveScale(DeathManager.IsOffered(way));

            // That one shows its price instead.
            btnList[way - 1].Write("Label", way == DeathManager.PaidRevive ? "" : NameOf(way));
        }

        grid.Arrange();
        grid.Object.LocalPosition = grid.Object.LocalPosition with { X = -grid.Room.Size.X / 2 };

        // Where there is nothing to choose, the player goes on in his windows until he rises.
        bool offersChoice = Enumerable.Range(1, Ways).Any(DeathManager.IsOffered);
        Find("Shade").SetActiveScale(offersChoice);
        uiData!.Passive = !offersChoice;
    }

    // One flower, or as many gems of either kind.
    private (int Item, long Count) Price =>
        Player.GetGoodsNum(rebornItem) >= _death.roseNum ? (rebornItem, _death.roseNum)
        : (Player.bindGem >= _death.diamondNum ? GoodsId.BoundGem : GoodsId.Gem, _death.diamondNum);

    /// <summary>
    /// Joins two conditions: the map's default way waits until q_resurgencetime after the death,
    /// and the paid way needs its price in hand. A way that is neither is ready at once.
    /// </summary>
    private Readiness Revival(int way) =>
        (way == _map.q_defaulttype ? Readiness.After(SecondsUntil(_death.time + _map.q_resurgencetime)) : Readiness.Ready)
            .Then(way == DeathManager.PaidRevive ? Readiness.Holding(Price.Item, Price.Count) : Readiness.Ready);

    private void ShowCost(SceneObject button)
    {
        (int item, long amount) = Price;
        button.Part<Sprite>("Sprite_costGold/Sprite").SpriteName = GoodsTemplateData.FindTemplate(item)?.c_icon ?? "";
        Label cost = button.Part<Label>("Sprite_costGold/Label_cost");
        cost.Text = FightTexts.ReviveCost.Format(amount);
        // The same test as in Revival, so white means that the price can be paid.
        cost.Color = Readiness.Holding(item, amount).IsReady ? Color.White : Color.FromRgb(0xFF7A66);
    }

    private void ShowRebornTime()
    {
        // A recharge may have paid for it meanwhile.
        ShowCost(btnList[DeathManager.PaidRevive - 1]);

        int way = _map.q_defaulttype;
        // An empty map row gives way 0, which has no button; the cost above is refreshed all the
        // same.
        if (way is < 1 or > Ways) return;

        // Two countdowns start at the death: q_typetime leads to the automatic revival,
        // q_resurgencetime to the unlocking of the default button. With -1 for the first, the
        // label stays empty.
        bool revivesItself = _map.q_typetime != NoAutomaticRevive;
        lab_time.Text = revivesItself ? FightTexts.SecondsToRevive.Format(SecondsUntil(_death.time + _map.q_typetime)) + NameOf(way) : "";

        long locked = SecondsUntil(_death.time + _map.q_resurgencetime);
        btnList[way - 1].Write("Label", NameOf(way) + (locked > 0 ? FightTexts.ReviveLocked.Format(locked) : ""));
    }
}
