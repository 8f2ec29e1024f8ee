/*
 * Takes a name and a password typed twice, checks them with LoginRules and hands them to
 * Session.Register. The callback stores the account for AccountPage, which reads it on its next
 * Enter. Leave empties the whole form, so nothing typed here is there on a later visit.
 */
namespace Kel;

/// <summary>Makes an account, which is then logged in.</summary>
public sealed class RegistrationPage : LoginPage
{
    private TextInput Account => field ??= Find<TextInput>("Form/Account");
    private TextInput Password => field ??= Find<TextInput>("Form/Password");
    private TextInput Repeated => field ??= Find<TextInput>("Form/Repeated");
    private Toggle KeepsPassword => field ??= Find<Toggle>("Form/Keep");

    public override LoginWindow Id => LoginWindow.Regist;

    public override bool Init()
    {
        // Submitting a field moves on to the next one, and only the last one registers.
        Account.Submitted = Password.Focus;
        Password.Submitted = Repeated.Focus;
        Repeated.Submitted = Register;
        return base.Init();
    }

    public override void Enter()
    {
        base.Enter();
        Account.Focus();
    }

    public override void Leave()
    {
        Account.Value = "";
        Password.Value = "";
        Repeated.Value = "";
        KeepsPassword.SetSilently(false);
        base.Leave();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Register") Register();
        if (name == "Btn_Back") Login.ShowLoginWindow(LoginWindow.Login);
    }

    private void Register()
    {
        // Read up front, because Leave clears the fields while the callback still uses these
        // values.
        string account = LoginRules.CleanAccount(Account.Value);
        string password = Password.Value;
        bool keeps = KeepsPassword.Value;
        if (LoginRules.RegistrationProblem(account, password, Repeated.Value) is { } problem)
        {
            // The focus then goes to the field at fault; any problem that isn't about the name's
            // form or the password's length leads to the repeated password.
            Notice = problem.Format();
            (problem switch { LoginText.AccountMalformed => Account, LoginText.PasswordTooShort => Password, _ => Repeated }).Focus();
            return;
        }

        Login.Session.Register(account, password, () =>
        {
            App.bFastLogin = false;
            App.bSavePassword = keeps;
            // This page holds no list, so it loads the stored one and puts the new account in
            // front. A null password means that none is kept.
            RememberedAccounts.Load().Remember(account, keeps ? password : null);
        });
    }
}
