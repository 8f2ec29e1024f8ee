namespace Kel;

/// <summary>Makes an account, which is then logged in.</summary>
public sealed class RegistrationPage : LoginPage
{
    private TextInput _account = null!; // bound in Init
    private TextInput _password = null!;
    private TextInput _repeated = null!;
    private Toggle _keepsPassword = null!;

    public override LoginWindow Id => LoginWindow.Regist;

    public override bool Init()
    {
        _account = Find<TextInput>("Form/Account");
        _password = Find<TextInput>("Form/Password");
        _repeated = Find<TextInput>("Form/Repeated");
        _keepsPassword = Find<Toggle>("Form/Keep");
        _account.Submitted = _password.Focus;
        _password.Submitted = _repeated.Focus;
        _repeated.Submitted = Register;
        return base.Init();
    }

    public override void Enter()
    {
        base.Enter();
        _account.Focus();
    }

    public override void Leave()
    {
        (_account.Value, _password.Value, _repeated.Value) = ("", "", "");
        _keepsPassword.SetSilently(false);
        base.Leave();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Register") Register();
        if (name == "Btn_Back") Login.ShowLoginWindow(LoginWindow.Login);
    }

    private void Register()
    {
        (string account, string password, bool keeps) = (LoginRules.CleanAccount(_account.Value), _password.Value, _keepsPassword.Value);
        if (LoginRules.RegistrationProblem(account, password, _repeated.Value) is { } problem)
        {
            Notice = problem.Format();
            (problem switch { LoginText.AccountMalformed => _account, LoginText.PasswordTooShort => _password, _ => _repeated }).Focus();
            return;
        }

        Login.Session.Register(account, password, () =>
        {
            (App.bFastLogin, App.bSavePassword) = (false, keeps);
            RememberedAccounts.Load().Remember(account, keeps ? password : null);
        });
    }
}
