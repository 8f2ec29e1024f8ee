namespace Kel;

/// <summary>Answers the widget toolkit's questions about the game.</summary>
internal sealed class ClientWidgetHost : IWidgetHost
{
    // Templates are also read where no game runs: in previews, and by the content build.
    private readonly Lazy<Dictionary<int, string>> _shippedTexts = new(ReadShippedTexts);

    public string? FindText(string id)
    {
        if (!int.TryParse(id, out int number)) return null;
        if (!LanguageTemplateData.IsInited) return _shippedTexts.Value.GetValueOrDefault(number);
        return LanguageTemplateData.HasTemplate(number) ? LanguageTemplateData.GetString(number) : null;
    }

    public void AddClickSender(SceneObject target, string mode)
    {
        UIEventSend sender = target.GetOrAdd<UIEventSend>();
        sender.sendObject |= mode == "object";
        if (mode == "press") sender.uiEvent = EUIEvent.OnPress;
    }

    public bool? IsOpen(string window) =>
        UIManager.Instance.Exists() && Enum.TryParse(window, out UI_ID_ENUM id)
            ? UIManager.Instance.isActiveWindow(id)
            : null;

    public bool MayTakeKeys(SceneObject field) => field.GetAbove<UIData>() is not { HasLostKeys: true };

    /// <summary>What has come over the window with the field by itself, such as a ready check, takes only the press.</summary>
    public bool LeavesCaret(SceneObject? pressed, SceneObject field) =>
        pressed?.GetAbove<UIData>() is { Layer: > UILayer.First, Urgency: not Urgency.None } window && window != field.GetAbove<UIData>();

    /// <summary>No key revives the dead, who call for help in the chat beside that window. Only a number waits behind it.</summary>
    public bool IsBehindWindow(SceneObject field) =>
        UIManager.Instance.Exists()
        && UIManager.Instance.FrontWindow() is { uiData: { Layer: UILayer.Dialog } or { IsUnasked: true } } front
        && (front is not UIDeath || field.Get<TextInput>() is { Kind: TextKind.Digits })
        && front.uiData != field.GetAbove<UIData>();

    public Color ToneOf(Color color, bool isOnPaper) => isOnPaper ? SignColors.OnPaper(color) : SignColors.OnInk(color);

    private static Dictionary<int, string> ReadShippedTexts()
    {
        var texts = new Dictionary<int, string>();
        foreach (var row in PackedTableSet.Open(PackageFolder.Shipped)[nameof(LanguageTemplate)])
        {
            texts.TryAdd(row.Int("id"), row.Text("value"));
        }

        return texts;
    }
}
