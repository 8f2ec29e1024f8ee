namespace Kel;

/// <summary>
/// A page of the login window. It keeps what was typed into it, and has a line for what has gone wrong.
/// </summary>
public abstract class LoginPage : UIController
{
    private SceneObject NoticePanel => field ??= Find("Notice");
    private Label NoticeLabel => field ??= Find<Label>("Notice/Label");

    public abstract LoginWindow Id { get; }

    public string Notice
    {
        get => NoticePanel.ActiveSelf ? NoticeLabel.Text : "";
        set
        {
            // Off first, so that the same text comes in anew.
            NoticePanel.SetActive(false);
            NoticeLabel.Text = value;
            NoticePanel.SetActive(value != "");
        }
    }

    protected static GameApp App => GameApp.Instance;

    protected WindowLogin Login => field ??= Object.Parent!.Get<WindowLogin>()!;

    /// <summary>Another window is in front, and the keys are its own.</summary>
    protected bool IsCovered =>
        UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIWaitServer) || !UIManager.Instance.IsInFront(Login);

    /// <summary>1 for the down key and -1 for the up key, in the frame of the press.</summary>
    protected int ArrowStep =>
        ((Input.WasPressed(Key.Down) ? 1 : 0) - (Input.WasPressed(Key.Up) ? 1 : 0)) is not 0 and int step
            && !IsCovered
            ? step
            : 0;

    public override bool Init()
    {
        foreach (TextInput input in Object.GetAllBelow<TextInput>(includeInactive: true))
            input.Changed += () => Notice = "";
        return base.Init();
    }

    public virtual void Enter()
    {
        Notice = "";
        Object.SetActive(true);
    }

    public virtual void Leave() => Object.SetActive(false);

    /// <summary>
    /// Shows what is known now. It runs after <see cref="Enter"/>, and again whenever the server has told
    /// something new.
    /// </summary>
    public virtual void Draw()
    {
    }

    /// <summary>
    /// Tab takes the first field while none has the keys; from there on the fields pass it on by themselves.
    /// </summary>
    public override void Update()
    {
        if (Input.WasPressed(Key.Tab) && !IsCovered) Object.GetAllBelow<TextInput>().FirstOrDefault()?.Focus();
    }

    /// <summary>Of a control named "Server_5", 5.</summary>
    protected static long? NumberOf(string name, string prefix) =>
        name.StartsWith(prefix, StringComparison.Ordinal) && long.TryParse(name.AsSpan(prefix.Length), out long number)
            ? number
            : null;
}
