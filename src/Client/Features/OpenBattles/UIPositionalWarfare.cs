namespace Kel;

/// <summary>A second way to the manors' wars, beside the guild's own <see cref="UIClansmanBattle"/>. No button leads here.</summary>
public sealed class UIPositionalWarfare : Window
{
    private SceneObject PopTips = null!; // bound in Init, as all widgets here
    private SceneObject PopInfo = null!;
    private SceneObject ItemRootModel = null!;
    private GridLayout ListGrid = null!;

    public override bool Init()
    {
        PopTips = Find("PopTips");
        PopInfo = Find("PopInfo");
        ItemRootModel = Find("WarfareList/ItemRootModel");
        ListGrid = Find<GridLayout>("WarfareList/ScrollView/Grid");
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        foreach ((int index, UnionFightTemplate manor) in (UnionFightTemplateData.GetAll() ?? []).Index())
        {
            SceneObject entry = Helper.Instance.Instatiate(ListGrid.Object, ItemRootModel, index);
            entry.GetOrAdd<UICommonItem>().SetIndex(manor.q_mapid);
            entry.Write("Lb_Name", LanguageTemplateData.GetString(MapTemplateData.GetTemplate(manor.q_mapid)?.c_nameid ?? 0));
            entry.Part<Picture>("WarfareItem").PictureName = manor.q_texture;
        }

        ListGrid.Arrange();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_close": Close(); break;
            case "Btn_Tips" or "Btn_ClosePopTips": PopTips.SetActive(name == "Btn_Tips"); break;
            case "Btn_ClosePopInfo": PopInfo.SetActive(false); break;
            case "Btn_Enter" when obj?.Parent?.Get<UICommonItem>() is { } entry: MsgManager.Instance.SendTransmitMessage(TransmitType.PositionalWar, entry.Index); break;
        }
    }
}
