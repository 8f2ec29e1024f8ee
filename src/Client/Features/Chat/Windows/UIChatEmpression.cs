namespace Kel;

/// <summary>Lists the emoji, and reports the one that is picked to whoever opened it, who also closes it.</summary>
public sealed class UIChatEmpression : Window
{
    /// <summary>What it reports for a click beside it.</summary>
    public const int NonePicked = -1;

    private SceneObject Content => field ??= Find("content");
    private Func<Vector3> _place = static () => default;

    private GridLayout itemGrid => field ??= Find<GridLayout>("content/Panel/Grid");

    public static bool IsOpen => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_ChatEmpression);

    /// <summary>
    /// Two chats can be open at once, so only the one that opens the panel takes its answer and closes it.
    /// </summary>
    /// <param name="place">Asked again and again: the window's shape may change.</param>
    public static void SetOpen(bool open, Action<int> listener, Func<Vector3> place)
    {
        if (!open && DelegateManager.ClickChatEmpression != listener) return;

        DelegateManager.ClickChatEmpression = open ? listener : null;
        if (open) UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_ChatEmpression, place);
        else UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_ChatEmpression, showLastWindow: false);
    }

    public override void LateUpdate() => Content.LocalPosition = _place();

    /// <param name="args">Where it stands.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [Func<Vector3> place, ..]) _place = place;
        Content.LocalPosition = _place();
        itemGrid.ShowRows(EmojiTemplateData.Rows, static (cell, emoji) =>
        {
            cell.Object.Name = "Item_Brow";
            cell.SetIndex(emoji.q_id);
            DynamicExpression.Show(cell.Object, emoji);
        });
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (DelegateManager.ClickChatEmpression is { } listener)
            listener(obj?.Get<UICommonItem>()?.Index ?? NonePicked);
        else Close();
    }
}
