namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Item_QuestTrack
{
    private const int FlightCharm = 1261001;

    /// <summary>The item on the goods button; 0 for none.</summary>
    public int goodsIndex;

    public void OnCheckMessageTips(int type, bool ticked, int button)
    {
        if (button != (int)EBtnType.OK) return;

        if (ticked) LocalSetting.SetOnlineSetting(SkipFlyQuestion, 1);
        sendflyask();
    }

    /// <summary>Makes it a row with a name alone.</summary>
    public void Init(string name)
    {
        SetCheck(false);
        ShowPlain(name, goods: null);
    }

    /// <summary>Makes it the row of a quest that is done with an item.</summary>
    public void Init(string tip, bool check, GoodsTemplate? goods, Quest shown)
    {
        quest = shown;
        groupID = shown.GroupID;
        ShowPlain(tip, goods);
    }

    public void DestroyMe()
    {
        SetCheck(false);
        Object.SetActive(false);
        quest = null;
        Object.Destroy();
    }

    public Quest? Getquest() => quest;

    public void sendflyask()
    {
        if (Player.MainPlayer.GetGoodsbyIndex(FlightCharm) is { } charm)
            MsgManager.Instance.ReqUseGoodBackpack(charm, GoodUseType.Use);
    }

    private void ShowPlain(string name, GoodsTemplate? goods)
    {
        TryInit();
        NameLabel.Text = name;
        goodsIndex = goods?.q_id ?? 0;
        Find("Btn_Goods").SetActive(goods is not null);
        if (goods is not null) Find<Sprite>("Btn_Goods/spr_icon").SpriteName = goods.c_icon;
    }
}
