namespace Kel;

/// <summary>The pages of the login window.</summary>
public enum LoginWindow
{
    Regist = 0,
    Login = 1,
    SelectServer = 2,
    CreateRole = 3,
    SelectRole = 4,
    SelectedServer = 5,
}
