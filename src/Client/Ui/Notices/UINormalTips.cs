namespace Kel;

/// <summary>Toasts, one at a time. The next one takes the place as soon as the last can have been read.</summary>
public sealed partial class UINormalTips : WindowSingleton<UINormalTips>
{
    private const int MostWaiting = 5;
    private const float FadeIn = 0.15f;
    private const float FadeOut = 0.4f;
    private const float ShortestStay = 2.2f;
    private const float LongestStay = 6;
    private const float UnitsReadPerSecond = 150;
    private const float WidestText = 860;

    private static readonly Vector2 Padding = new(28, 7);

    private readonly Queue<string> _waiting = [];
    private Widget Toast => field ??= Find<Widget>("Toast");
    private Label Text => field ??= Find<Label>("Toast/Label");
    private float _age;
    private float _stay;

    public bool IsAnyShown => Toast.Object.ActiveSelf;

    /// <summary>The text on the screen, and then those that wait.</summary>
    public IEnumerable<string> Shown => IsAnyShown ? [Text.Text, .. _waiting] : [];

    public static void ShowNormalTip(int stringID) => ShowNormalTip(LanguageTemplateData.GetString(stringID));

    public static void ShowNormalTip(string? str)
    {
        if (!string.IsNullOrEmpty(str)) Instance?.Add(str);
    }

    public override void OnDisable()
    {
        _waiting.Clear();
        Toast.Object.SetActive(false);
    }

    public override void Update()
    {
        // Behind a loading screen nobody reads it, and what threw the player out must not go unread.
        if (!IsAnyShown || WindowLoading.Instance is { Object.ActiveSelf: true }) return;

        _age += Time.UnscaledDeltaTime;
        Toast.Alpha = Math.Min(_age / FadeIn, (_stay + FadeOut - _age) / FadeOut);
        if (_waiting.Count > 0 && _age >= _stay / 2) Show(_waiting.Dequeue());
        else if (_age >= _stay + FadeOut) Toast.Object.SetActive(false);
    }

    private void Add(string text)
    {
        if (!Object.ActiveSelf) Open();

        if (!IsAnyShown)
        {
            Show(text);
            return;
        }

        // A key that is hit again and again says its refusal once.
        if (text == (_waiting.Count > 0 ? _waiting.Last() : Text.Text))
        {
            if (_waiting.Count == 0) _age = FadeIn / 3;
            return;
        }

        if (_waiting.Count == MostWaiting) _waiting.Dequeue();
        _waiting.Enqueue(text);
    }

    private void Show(string text)
    {
        Text.Resize = LabelResize.Free;
        Text.Text = text;
        _age = 0;
        _stay = Math.Clamp(Text.Width / UnitsReadPerSecond, ShortestStay, LongestStay);
        if (Text.Width > WidestText)
        {
            Text.Resize = LabelResize.Height;
            Text.Width = WidestText;
        }

        Toast.Size = Text.Size + 2 * Padding;
        Toast.Alpha = 0.1f;
        Toast.Object.SetActive(true);
    }
}
