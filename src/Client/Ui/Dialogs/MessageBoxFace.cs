/*
 * Fills in and sizes the message box for one MessageQuestion. WindowMessageTips calls Draw when a
 * question's turn comes, and reads IsTicked on the answer, before the next Draw clears the tick.
 * Draw sets the captions, buttons and item, then leaves the text to DrawText, which measures it
 * and derives the height of the whole box from it.
 */
namespace Kel;

/// <summary>Lays the message box out for one question.</summary>
public sealed class MessageBoxFace : Component
{
    private const int TitleText = 1060101;
    private const int OkText = 1060102;
    private const int CancelText = 1060103;
    private const int CloseText = 1060104;
    private const float Header = 84;
    private const float Footer = 96;
    private const float TickRow = 44;
    private const float Margin = 40;
    private const float ItemColumn = 86;
    private const float UsualText = 88;
    private const float LongestText = 420;
    private const float ButtonOffset = 88;

    public bool IsTicked => Find<Toggle>("Toggle").Value;

    public void Draw(MessageQuestion question)
    {
        Find<Label>("Frame/Title").Text = Caption(question.Title, TitleText);
        Find("Frame/Btn_Close").SetActive(question.HasClose);
        Find("Toggle").SetActive(question.HasTick);
        // A tick left from the previous question would otherwise count for this one.
        Find<Toggle>("Toggle").SetSilently(false);
        // A lone button stands at 0; a pair stands at 88 for OK and -88 for cancel. A final
        // question moves the highlight to cancel.
        DrawButton("btn_ok", question.HasOk, question.HasCancel ? ButtonOffset : 0, Caption(question.OkText, OkText), !question.IsFinal);
        DrawButton(
            "btn_canel", question.HasCancel, question.HasOk ? -ButtonOffset : 0,
            Caption(question.CancelText, question.HasOk ? CancelText : CloseText), question.IsFinal);

        GoodsTemplate? goods = question.GoodsId == 0 ? null : GoodsTemplateData.GetTemplate(question.GoodsId);
        Find("Item").SetActive(goods is not null);
        if (goods is not null) ItemCellLook.Draw(Find("Item"), goods, question.Amount);

        DrawText(question, indent: goods is null ? 0 : ItemColumn);
        Get<Appear>()?.Replay();
    }

    private static string Caption(string given, int usual) =>
        string.IsNullOrEmpty(given) ? LanguageTemplateData.GetString(usual) : given;

    private void DrawButton(string name, bool shown, float x, string caption, bool isSuggested)
    {
        SceneObject button = Find(name);
        button.Get<Sprite>()!.SpriteName = isSuggested ? "btn_jade" : "btn_bronze";
        button.SetActive(shown);
        button.LocalPosition = button.LocalPosition with { X = x };
        Find<Label>($"{name}/Label").Text = caption;
    }

    private void DrawText(MessageQuestion question, float indent)
    {
        Label content = Find<Label>("Content");
        content.Align = indent > 0 ? TextAlign.Left : question.Alignment;
        // The label has to follow its text first, at the width set next, so that its Height can be
        // measured below.
        content.Resize = LabelResize.Height;
        content.Width = Find<Widget>("Frame/Bg").Width - 2 * Margin - indent;
        content.Text = question.Text;

        float least = question.FitsText && indent == 0 ? 0 : UsualText;
        // Rounded up to an even number: 51 becomes 52. A measured 30 with font size 20 gives 50,
        // which FitsText keeps if there is no item; otherwise it is raised to 88, and the whole
        // box is 84 + 88 + 96 = 268.
        float height = MathF.Ceiling(Math.Clamp(content.Height + content.FontSize, least, LongestText) / 2) * 2;
        float whole = Header + height + Footer + (question.HasTick ? TickRow : 0);

        // The box may stretch the text along with it.
        Get<GrowingBox>()!.Height = whole;
        content.Resize = LabelResize.Fixed;
        content.Height = height;
        // Measured from the middle of the box: 268 / 2 - 84 - 44 = 6, or 28 with a tick row.
        float middle = whole / 2 - Header - height / 2;
        content.Object.LocalPosition = new Vector3(indent / 2, middle, 0);
        Find("Item").LocalPosition = Find("Item").LocalPosition with { Y = middle };
    }
}
