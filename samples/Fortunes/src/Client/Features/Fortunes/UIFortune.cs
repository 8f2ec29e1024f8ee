using com.proto;

namespace Kel;

/// <summary>Draws the day's fortune, and shows it with its gift.</summary>
public sealed class UIFortune : Window
{
    public override void OnEnable()
    {
        DelegateManager.OnFortuneDrawn += Refresh;
        Refresh();
    }

    public override void OnDisable() => DelegateManager.OnFortuneDrawn -= Refresh;

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Draw") new ReqDrawFortuneMessage().Send();
        else if (name == "Btn_Close") Close();
    }

    private void Refresh()
    {
        FortuneTemplate? stick = FortuneTemplateData.FindTemplate(MsgManager.Instance.Fortune);
        Find<Label>("Box/Verse").Text = stick is null ? FortuneText.NotDrawn.Format() : LanguageTemplateData.GetString(stick.text);
        Find("Box/Gift").ShowGoods(Helper.FirstConfigGoods(stick?.gift));
        Find("Box/Btn_Draw").Offer(MsgManager.Instance.FortuneDraw);
    }
}
