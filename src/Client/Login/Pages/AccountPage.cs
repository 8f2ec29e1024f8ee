/*
 * Switches between a welcome panel and an account form, and starts either the quick guest login or
 * a login with a typed account. Enter loads the stored accounts into _remembered, which feeds both
 * the form and its drop-down of known accounts. Clicks come in by control name through _OnClick,
 * while submitting either text field runs LogIn directly. The callbacks handed to Session.LogIn
 * write the login back to _remembered, so that the next Enter opens accordingly. With SDK login
 * the form stays hidden on entry and the SDK takes over.
 */
namespace Kel;

/// <summary>The first page: one button for who has no account, and a form for who has.</summary>
public sealed class AccountPage : LoginPage
{
    private const float RowHeight = 40;
    private const float ListMargins = 16;

    private SceneObject Welcome => field ??= Find("Welcome");
    private SceneObject Form => field ??= Find("Form");
    private SceneObject Known => field ??= Find("Form/Known");
    private TextInput Account => field ??= Find<TextInput>("Form/Account");
    private TextInput Password => field ??= Find<TextInput>("Form/Password");
    private Toggle KeepsPassword => field ??= Find<Toggle>("Form/Keep");
    private RememberedAccounts _remembered = new();

    public override LoginWindow Id => LoginWindow.Login;

    public override bool Init()
    {
        Account.Submitted = LogIn;
        Password.Submitted = LogIn;
        return base.Init();
    }

    public override void Enter()
    {
        base.Enter();
        App.ForgetAccount();
        // Read anew on each entry, because RegistrationPage writes to the same store through an
        // instance of its own.
        _remembered = RememberedAccounts.Load();
        // Filled before ShowForm, which looks at the fields to decide where the focus goes.
        Fill(_remembered.Accounts.FirstOrDefault());
        // The form opens at once only if an account is known and the last login wasn't the
        // guest's; otherwise the welcome panel comes first.
        ShowForm(!GameApp.UseSdkLogin && _remembered is { Accounts.Count: > 0, GuestCameLast: false });
        Find("Welcome/Others").SetActive(!GameApp.UseSdkLogin);
        // The SDK login starts without a click; Btn_Quick calls the same method, so the player can
        // start it again.
        if (GameApp.UseSdkLogin) StartRoutine(Helper.DelayToInvokeDo(AllSDKManager.Instance.LoginGame, 0));
    }

    public override void Leave()
    {
        Password.Value = "";
        base.Leave();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Quick":
                StartQuickly();
                break;
            case "Btn_Account" or "Btn_Back":
                ShowForm(name == "Btn_Account");
                break;
            case "Btn_Register":
                Login.ShowLoginWindow(LoginWindow.Regist);
                break;
            case "Btn_Login":
                LogIn();
                break;
            case "Btn_Known" or "Outside":
                ShowKnown(name == "Btn_Known");
                break;
            default:
                OnKnownClicked(name);
                break;
        }
    }

    private void OnKnownClicked(string name)
    {
        // "Account_2" gives 2, which is used directly as an index into the list. ShowKnown names
        // no rows itself but shows them by list position, so it has to run after a change to the
        // list.
        if (NumberOf(name, "Account_") is { } chosen)
        {
            Fill(_remembered.Accounts[(int)chosen]);
            ShowForm(true);
        }
        else if (NumberOf(name, "Forget_") is { } row)
        {
            // The name is taken first, because Forget replaces the list and the row number would
            // then point at another account.
            string forgotten = _remembered.Accounts[(int)row].Name;
            _remembered.Forget(forgotten);
            // Only a form that shows the forgotten account is refilled, with the latest one left
            // or with nothing; anything else typed there stays.
            if (Account.Value == forgotten) Fill(_remembered.Accounts.FirstOrDefault());
            ShowKnown(_remembered.Accounts.Count > 0);
        }
    }

    private void StartQuickly()
    {
        if (GameApp.UseSdkLogin)
        {
            AllSDKManager.Instance.LoginGame();
            return;
        }

        RememberedAccount guest = RememberedAccounts.Guest();
        Login.Session.LogIn(guest.Name, guest.Password, () =>
        {
            App.bFastLogin = true;
            _remembered.RememberGuest();
        });
    }

    private void LogIn()
    {
        string account = LoginRules.CleanAccount(Account.Value);
        string password = Password.Value;
        // All three values are read before the login, since Leave empties the password field and
        // the callback still needs what was submitted.
        bool keeps = KeepsPassword.Value;
        if (LoginRules.LoginProblem(account, password) is { } problem)
        {
            Notice = problem.Format();
            FocusFirstEmpty();
            return;
        }

        DataManager.Instance.loginname = account;
        Login.Session.LogIn(account, password, () =>
        {
            App.bFastLogin = false;
            App.bSavePassword = keeps;
            _remembered.Remember(account, keeps ? password : null);
        });
    }

    private void Fill(RememberedAccount? account)
    {
        Account.Value = account?.Name ?? "";
        Password.Value = account?.Password ?? "";
        // The box is ticked exactly when a password was stored, so logging in again keeps the
        // player's earlier choice.
        KeepsPassword.SetSilently(Password.Value != "");
    }

    private void ShowForm(bool shown)
    {
        Notice = "";
        Welcome.SetActive(!shown);
        Form.SetActive(shown);
        ShowKnown(false);
        if (shown) FocusFirstEmpty();
    }

    private void FocusFirstEmpty()
    {
        // The cleaned name is tested, so an entry that cleaning reduces to nothing counts as
        // empty. With both fields filled the focus stays where it is.
        if (LoginRules.CleanAccount(Account.Value) == "") Account.Focus();
        else if (Password.Value == "") Password.Focus();
    }

    private void ShowKnown(bool shown)
    {
        List<RememberedAccount> accounts = _remembered.Accounts;
        Find("Form/Btn_Known").SetActive(accounts.Count > 0);
        Known.SetActive(shown);
        // Two accounts give 2 * 40 + 16 = 96. The count is capped because there are only as many
        // rows as RememberedAccounts.Most.
        Find<Widget>("Form/Known/Ground").Height = (int)(Math.Min(accounts.Count, RememberedAccounts.Most) * RowHeight + ListMargins);
        // Runs over all rows, not just the used ones, so that rows left from a longer list are
        // hidden and emptied.
        for (int row = 0; row < RememberedAccounts.Most; row++)
        {
            Find($"Form/Known/Account_{row}").SetActive(row < accounts.Count);
            Find<Label>($"Form/Known/Account_{row}/Label").Text = accounts.ElementAtOrDefault(row)?.Name ?? "";
        }
    }
}
