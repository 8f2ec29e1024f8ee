namespace Kel.Engine;

public sealed partial class TextInput
{
    /// <summary>The last key that has gone down since the field has the focus.</summary>
    private Key _struck;
    private bool _isHeldOver;

    /// <summary>Takes one event while it has the focus.</summary>
    internal void Handle(in InputEvent input)
    {
        // Whoever was running still holds the key: neither that nor the letter that comes with it is meant for the field.
        bool isKey = input.Kind == InputKind.KeyDown;
        if (isKey && !input.IsRepeat) _struck = Leaves(input.Key) ? Key.None : input.Key;
        bool isMeant = isKey ? input.Key == _struck : !_isHeldOver;
        _isHeldOver = input.IsRepeat && !isMeant;
        if (!isMeant) return;

        string before = Value;
        switch (input.Kind)
        {
            case InputKind.Text:
                _composition = "";
                Type(input.Text);
                break;
            case InputKind.Composition:
                _composition = TextEditor.Clean(input.Text, LongestValue, digitsOnly: false, multiline: false);
                _compositionCaret = Math.Clamp(input.Caret, 0, _composition.Length);
                if (_composition != "") _editor.ReplaceSelection("");
                break;
            case InputKind.KeyDown when _composition == "":
                // While the input method composes, the keys are its own.
                if (input.Modifiers.HasFlag(KeyModifiers.Control)) Shortcut(input.Letter);
                else Strike(input.Key, input.Modifiers.HasFlag(KeyModifiers.Shift));
                break;
            default:
                return;
        }

        _isTyped |= Value != before;
        _isDraft &= Value == before;
        Show();
        if (Value != before) Written?.Invoke();
        if (Value != before && input.Key is not (Key.Enter or Key.KeypadEnter)) Changed?.Invoke();
    }

    /// <summary>
    /// Whether nobody else hears of the key. Where nothing has been typed, Escape is meant for the window as well, as up and down
    /// are in a single line.
    /// </summary>
    internal bool Keeps(Key key) => _composition != "" || key switch
    {
        _ when Leaves(key) => false,
        Key.Escape => IsWritten,
        Key.Up or Key.Down => Multiline,
        _ => true,
    };

    /// <summary>
    /// Whether the key answers a window that has come over the field since the player last wrote. Half a price sells, so over a number
    /// it does so at once.
    /// </summary>
    private bool Leaves(Key key) =>
        key is Key.Enter or Key.KeypadEnter or Key.Escape
        && _composition == ""
        && (Kind == TextKind.Digits || !IsWriting)
        && WidgetHost.Current?.IsBehindWindow(Object) == true;

    private void Type(string text)
    {
        string kept = TextEditor.Clean(
            text, Room - Value.Length + _editor.Selection.Length, Kind == TextKind.Digits, Multiline);
        if (kept != "") _editor.ReplaceSelection(kept);
    }

    private void Shortcut(Key key)
    {
        if (key == Key.A) _editor.SelectAll();
        if (key == Key.V) Type(Device.Clipboard);
        if (key is not (Key.C or Key.X) || Kind == TextKind.Password || _editor.Selection == "") return;

        Device.Clipboard = _editor.Selection;
        if (key == Key.X) _editor.ReplaceSelection("");
    }

    private void Strike(Key key, bool shift)
    {
        bool collapses = !shift && _editor.From != _editor.To;
        switch (key)
        {
            case Key.Left:
                _editor.MoveTo(collapses ? _editor.From : _editor.Previous, shift);
                break;
            case Key.Right:
                _editor.MoveTo(collapses ? _editor.To : _editor.Next, shift);
                break;
            case Key.Up or Key.Down when Multiline && Label is not null:
                var step = new Vector2(0, key == Key.Up ? Label.Layout.LinePitch : -Label.Layout.LinePitch);
                _editor.MoveTo(TextCaret.IndexAt(Label, TextCaret.PlaceOf(Label, _editor.Caret) + step), shift);
                break;
            case Key.Home or Key.End:
                _editor.MoveTo(key == Key.Home ? 0 : Value.Length, shift);
                break;
            case Key.Backspace or Key.Delete:
                _editor.Erase(forward: key == Key.Delete);
                break;
            case Key.Enter or Key.KeypadEnter when Multiline && (shift || Submitted is null):
                Type("\n");
                Changed?.Invoke();
                break;
            case Key.Enter or Key.KeypadEnter when Submitted is null || Newcomers.Admits(Get<HitArea>()!, IsWritten && !_isDraft && IsWriting):
                Blur();
                Submitted?.Invoke();
                break;
            case Key.Escape:
                Blur();
                break;
            case Key.Tab:
                FocusNeighbour(shift ? -1 : 1);
                break;
        }
    }

    private void FocusNeighbour(int step)
    {
        List<TextInput> fields = FieldsAround();
        if (fields.Count > 1) fields[(fields.IndexOf(this) + step + fields.Count) % fields.Count].FocusAll();
    }

    private bool IsMeantFirst() => Value == "" || (Kind != TextKind.Digits && FieldsAround().Count == 1);

    private List<TextInput> FieldsAround()
    {
        List<TextInput> fields = TemplateRoot.Around(Object).GetAllBelow<TextInput>();
        fields.RemoveAll(other => other != this && !(other.IsRunning && other.Object.IsShown));
        return fields;
    }
}
