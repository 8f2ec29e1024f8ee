namespace Kel.Engine;

public enum TextKind { Text, Digits, Password }

/// <summary>
/// A field to type in, with selection, clipboard and input method. Tab goes on to the next field, Enter submits.
/// What opens with a field has its caret there, unless it holds a count or all is filled in.
/// </summary>
public sealed partial class TextInput : Component, IPressHandler, IDragHandler
{
    private const int LongestValue = 4096;
    private const float BlinkSeconds = 0.53f;
    private const float PlaceholderAlpha = 0.5f;
    private const float DoubleClickSeconds = 0.35f;
    private const float PauseSeconds = 10;
    private const float LeaveSeconds = 1;
    private const char PasswordDot = '•';

    /// <summary>It had the caret when it went out of sight, as all windows do on the way to another map, and gets it back.</summary>
    private static TextInput? _interrupted;

    private static double _writesUntil;

    private readonly TextEditor _editor = new();
    [Cloned]
    private bool _isDimmed;
    private bool _wasUsable;
    private bool _isTyped;
    private bool _isDraft;
    private bool _isTaken;
    private string _composition = "";
    private int _compositionCaret;
    private int _firstShown;
    private EditMarks _marks;
    private double _touchedAt;
    private double _pressedAt = double.MinValue;

    static TextInput() => FrameLoop.Resetting += static () => _writesUntil = 0;

    /// <summary>The field that takes the keys.</summary>
    public static TextInput? Focused { get; private set; }

    /// <summary>
    /// The player writes, or has just left the field to send that or to close its window. Whoever has left the caret alone for a while
    /// doesn't, and a window may have opened with it.
    /// </summary>
    public static bool IsWriting => Time.RealtimeSinceStart < _writesUntil;

    /// <summary>Setting it raises nothing but <see cref="Written"/>.</summary>
    public string Value
    {
        get => _editor.Text;
        set
        {
            string before = Value;
            _isTaken = false;
            _editor.Set(TextEditor.Clean(value ?? "", Room, digitsOnly: false, Multiline));
            _isTyped &= Value != "";
            Show();
            if (Value != before) Written?.Invoke();
        }
    }

    /// <summary>Shows the value, or the placeholder.</summary>
    public Label? Label { get; set; }

    /// <summary>Shown faintly while the field is empty.</summary>
    public string Placeholder
    {
        get;
        set
        {
            if (value == field) return;

            field = value;
            Show();
        }
    } = "";

    /// <summary>The most characters; 0 is no limit of its own.</summary>
    public int Limit { get; set; }

    public TextKind Kind { get; set; }

    /// <summary>Whether the text wraps. Enter breaks the line, or Shift with Enter where Enter submits.</summary>
    public bool Multiline { get; set; }

    /// <summary>The player has changed the value.</summary>
    public Action? Changed { get; set; }

    /// <summary>The value is another, whether the player or the program has changed it.</summary>
    public Action? Written { get; set; }

    public Action? Submitted { get; set; }

    public Action? FocusLost { get; set; }

    /// <summary>Its line was taken, and no other has been begun, not even in the input method.</summary>
    public bool IsDone => _isTaken && Value == "" && _composition == "";

    private int Room => Limit > 0 ? Math.Min(Limit, LongestValue) : LongestValue;

    private bool IsWritten => _isTyped && Value != "";

    private bool IsUsable => Object.IsShown && Get<HitArea>() is { IsRunning: true };

    public void Focus()
    {
        if (Focused == this || !IsRunning) return;

        Focused?.Blur();
        Focused = this;
        _interrupted = null;
        _struck = Key.None;
        _editor.MoveTo(Value.Length);
        Show();
    }

    /// <summary>The same, and whatever is typed next replaces the value.</summary>
    public void FocusAll()
    {
        Focus();
        _editor.SelectAll();
        Show();
    }

    /// <summary>Its line has been sent: empties it for the next one, which the player may type at once.</summary>
    public void BeginNext()
    {
        Value = "";
        _isTaken = true;
        Focus();
    }

    public void Blur()
    {
        if (Focused != this) return;

        Focused = null;
        if (_interrupted != this) _writesUntil = Math.Min(_writesUntil, Time.RealtimeSinceStart + LeaveSeconds);
        _composition = "";
        Input.EndText();
        Show();
        FocusLost?.Invoke();
    }

    public override void OnCloned(Component original, CloneMap map) => _editor.Set(((TextInput)original).Value);

    public override void OnCreate()
    {
        Object.GetOrAdd<HitArea>();
        Label ??= Object.GetBelow<Label>();
        Show();
    }

    public override void LateUpdate()
    {
        bool isUsable = IsUsable;
        if (isUsable && !_wasUsable && Focused is null && WidgetHost.Current?.MayTakeKeys(Object) != false)
        {
            double writesUntil = _writesUntil;
            bool isBack = IsWritten || _interrupted is { IsUsable: true };
            if (_interrupted is { IsUsable: true } earlier) earlier.Focus();
            else if (IsMeantFirst()) Focus();

            // Whoever finds his line again has touched no key since.
            if (isBack) _writesUntil = writesUntil;
        }

        // What comes back into view has not just been typed.
        _isDraft |= !_wasUsable;
        _wasUsable = isUsable;
    }

    public override void OnDisable()
    {
        _wasUsable = false;
        if (_interrupted == this) _interrupted = null;
        Blur();
    }

    void IPressHandler.OnPress(bool down)
    {
        if (!down) return;

        bool isNew = Focused != this;
        Focus();

        // Whoever clicks into a count means to write another.
        if ((isNew && Kind == TextKind.Digits) || Time.RealtimeSinceStart - _pressedAt < DoubleClickSeconds) _editor.SelectAll();
        else _editor.MoveTo(IndexUnderPointer(), Input.IsHeld(Key.LeftShift) || Input.IsHeld(Key.RightShift));
        _pressedAt = Time.RealtimeSinceStart;
        Show();
    }

    void IDragHandler.OnDrag(Vector2 delta)
    {
        _editor.MoveTo(IndexUnderPointer(), selecting: true);
        Show();
    }

    /// <summary>Once a frame while it has the focus: blinks, and tells the input method where the caret is.</summary>
    internal void KeepFocus()
    {
        if (!Object.IsShown)
        {
            _interrupted = this;
            Blur();
        }

        if (Focused != this || Label is null) return;

        bool lit = (int)((Time.RealtimeSinceStart - _touchedAt) / BlinkSeconds) % 2 == 0;
        Label.Marks = lit ? _marks : _marks with { Caret = -1 };
        Vector2 foot = TextCaret.PlaceOf(Label, _marks.Caret) - new Vector2(0, Label.FontSize * TextLayout.LineHeight / 2);
        Input.BeginText(
            WidgetScreen.ToPointer(Label.Object.ToWorld(new Vector3(foot, 0))), Label.FontSize * TextLayout.LineHeight);
    }

    private int IndexUnderPointer()
    {
        if (Label is null) return Value.Length;

        Vector2 point = Label.Object.ToLocal(Touch.WorldPoint).AsVector2();
        bool isBefore = point.X < Label.Bounds.Min.X && _firstShown > 0 && !Multiline;
        int shown = _firstShown + (isBefore ? -1 : TextCaret.IndexAt(Label, point));

        // What the input method composes is shown at the caret, and is no part of the value.
        int index = shown <= _editor.Caret ? shown : Math.Max(_editor.Caret, shown - _composition.Length);
        return index < Value.Length && char.IsLowSurrogate(Value[index]) ? index - 1 : index;
    }

    private void Show()
    {
        if (Label is null || Object.IsTemplate) return;

        bool isFocused = Focused == this;
        bool showsPlaceholder = Value == "" && _composition == "";
        if (showsPlaceholder != _isDimmed) Label.Alpha = showsPlaceholder ? PlaceholderAlpha : 1;
        _isDimmed = showsPlaceholder;

        string text = Value.Insert(_editor.Caret, _composition);
        if (Kind == TextKind.Password) text = new string(PasswordDot, text.Length);
        int caret = isFocused ? _editor.Caret + _compositionCaret * Math.Sign(_composition.Length) : 0;
        Label.Markup = false;
        string shown = PartAround(Label, text, caret);
        Label.Text = showsPlaceholder ? Placeholder : shown;

        (int from, int to) = _composition == ""
            ? (_editor.From, _editor.To)
            : (_editor.Caret, _editor.Caret + _composition.Length);
        _marks = new EditMarks(caret - _firstShown, from - _firstShown, to - _firstShown, _composition != "");
        _touchedAt = Time.RealtimeSinceStart;
        Label.Marks = null;
        if (!isFocused) return;

        _writesUntil = _touchedAt + PauseSeconds;
        KeepFocus();
    }

    // One line that is too long for the field slides, so that the caret stays in view.
    private string PartAround(Label label, string text, int caret)
    {
        float room = label.Resize == LabelResize.Free ? Get<Widget>()?.Width ?? float.MaxValue : label.Width;
        if (Multiline || Fits(0, text.Length))
        {
            _firstShown = 0;
            return text;
        }

        int first = caret;
        while (first > 0 && Fits(first - 1, first > _firstShown ? caret : text.Length)) first--;
        int end = caret;
        while (end < text.Length && Fits(first, end + 1)) end++;
        _firstShown = first < caret && char.IsLowSurrogate(text[first]) ? first + 1 : first;
        return text[_firstShown..end];

        bool Fits(int from, int to) => label.Measure(text[from..to]).X <= room;
    }
}
