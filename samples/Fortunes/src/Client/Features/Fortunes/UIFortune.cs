/*
 * Asks the server for a draw, and redraws from the stick kept in Fortunes on enabling and on each
 * FortuneDrawn.
 */
using com.proto;

namespace Kel;

/// <summary>Draws the day's fortune, and shows it with its gift.</summary>
public sealed class UIFortune : Window
{
    public override void OnEnable() => Refresh();

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Sending changes nothing on screen; the redraw waits for the server's answer.
        if (name == "Btn_Draw") new ReqDrawFortuneMessage().Send();
        else if (name == "Btn_Close") Close();
    }

    [On]
    private void OnDrawn(FortuneDrawn _) => Refresh();

    private void Refresh()
    {
        // With no template found, the verse becomes NotDrawn and the gift null.
        FortuneTemplate? stick = FortuneTemplateData.FindTemplate(Fortunes.Instance.Stick);
        Find<Label>("Box/Verse").Text = stick is null
            ? FortuneText.NotDrawn.Format()
            : LanguageTemplateData.GetString(stick.text);
        Find("Box/Gift").ShowGoods(Helper.FirstConfigGoods(stick?.gift));
        Find("Box/Btn_Draw").Offer(static () => Fortunes.Instance.Draw);
    }
}
