using com.proto;

namespace Kel;

internal enum FortuneWindowText
{
    NotDrawn = 1300010,
}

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
        Find<Label>("Box/Verse").Text = stick is null ? FortuneWindowText.NotDrawn.Format() : LanguageTemplateData.GetString(stick.text);
        Find("Box/Btn_Draw").SetUsable(stick is null);
        Find("Box/Gift").ShowGoods(Helper.FirstConfigGoods(stick?.gift));
    }
}
