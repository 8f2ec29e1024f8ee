/*
 * Shows one login page at a time over a shared backdrop and ties the login session to the window's
 * life. Open begins the session and enters the wanted page; Close ends the session and leaves the
 * page. ShowLoginWindow makes the change between pages, and _shown holds the current one, on which
 * Redraw, Tell and Retract work. The backdrop is only told what to show and acts on it in its own
 * Update.
 */
namespace Kel;

/// <summary>The way into the game. Its one argument is the <see cref="LoginWindow"/> page to show.</summary>
public sealed class WindowLogin : WindowSingleton<WindowLogin>
{
    private List<LoginPage> Pages => field ??= Object.GetAllBelow<LoginPage>(includeInactive: true);
    private LoginBackdrop Backdrop => field ??= Find<LoginBackdrop>("Backdrop");
    private SceneObject CutOff => field ??= Find("CutOff");
    private SceneObject Advice => field ??= Find("Backdrop/Painting/Advice");
    private LoginPage? _shown;

    public LoginSession Session => field ??= Object.GetOrAdd<LoginSession>();

    public LoginWindow? Page => _shown?.Id;

    public bool ShowsRoles => Page is LoginWindow.CreateRole or LoginWindow.SelectRole;

    public override void Open(params object?[] args)
    {
        LoginWindow page = args is [LoginWindow wanted, ..] ? wanted : LoginWindow.Login;
        base.Open(args);
        Find<Label>("Backdrop/Painting/Version").Text = LoginText.Version.Format(GameApp.GameVersion);
        MsgManager.Instance.StartShowDelayTime();
        Session.Begin();
        // Without this, opening on the page shown last would only redraw it, since ShowLoginWindow
        // enters a page only when it differs from the current one.
        LeavePage();
        ShowLoginWindow(page);
        Backdrop.Settle();

        // Back from the game, where the role has moved on.
        if (page == LoginWindow.SelectRole) Session.AskForRoles();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        Session.End();
        LeavePage();
        base.Close(showLastWindow, hideBySelf);
    }

    public void ShowLoginWindow(LoginWindow page)
    {
        if (Page != page)
        {
            LeavePage();
            // Must come before the backdrop is set, because ShowsRoles reads the page from _shown.
            // Single throws unless exactly one page has this id.
            _shown = Pages.Single(other => other.Id == page);
            Backdrop.ShowsScene = ShowsRoles;
            Backdrop.ShowsTitle = page != LoginWindow.SelectServer;
            _shown.Enter();
            Newcomers.Add(_shown.Object, isUnasked: false);
        }

        Redraw();
    }

    public T PageOf<T>() where T : LoginPage => Pages.OfType<T>().Single();

    public void Redraw() => _shown?.Draw();

    /// <summary>Says on the page what has gone wrong.</summary>
    public void Tell(string text) => _shown?.Notice = text;

    /// <summary>Takes a text away that is no longer true, if it is still there.</summary>
    public void Retract(string text)
    {
        // A newer notice has a different text and stays.
        if (_shown?.Notice == text) Tell("");
    }

    /// <summary>
    /// The look is only kept here; the backdrop hands it to the scene while a role page is up.
    /// </summary>
    public void ShowFigure(RoleLook? look) => Backdrop.Look = look;

    public override void Update()
    {
        CutOff.SetActive(Session.IsInLobby && !Session.IsReady);
        // The advice gives way to a notice and returns when that is emptied.
        Advice.SetActive(_shown?.Notice is null or "");
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Notice":
                UINotice.OpenBoard();
                break;
            case "Btn_Settings":
                UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_SystemSet);
                break;
            case "Btn_Exit" when GameApp.UseSdkLogin:
                AllSDKManager.Instance.ExitGameFormPlat();
                break;
            case "Btn_Exit":
                GameApp.Instance.ShowExitGameDialogBox();
                break;
        }
    }

    private void LeavePage()
    {
        // Clearing _shown makes Page null, so a second call does nothing and the next page is
        // entered afresh.
        _shown?.Leave();
        _shown = null;
    }
}
