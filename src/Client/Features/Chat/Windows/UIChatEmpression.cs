namespace Kel;

/// <summary>Lists the emoji, and reports the one that is picked to whoever opened it, who also closes it.</summary>
public sealed class UIChatEmpression : Window
{
    /// <summary>What it reports for a click beside it.</summary>
    public const int NonePicked = -1;

    private GridLayout itemGrid => field ??= Find<GridLayout>("content/Panel/Grid");

    public static bool IsOpen => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_ChatEmpression);

    /// <summary>
    /// Two chats can be open at once, so only the one that opens the panel takes its answer and closes it.
    /// </summary>
    public static void SetOpen(bool open, Action<int> listener, Vector3 position)
    {
        if (!open && DelegateManager.ClickChatEmpression != listener) return;

        DelegateManager.ClickChatEmpression = open ? listener : null;
        if (open) UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_ChatEmpression, position);
        else UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_ChatEmpression, showLastWindow: false);
    }

    /// <param name="args">Where it stands.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [Vector3 position, ..]) Find("content").LocalPosition = position;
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
