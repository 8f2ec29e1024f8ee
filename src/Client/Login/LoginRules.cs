namespace Kel;

/// <summary>What is checked before the server is asked. Null means that nothing is wrong.</summary>
public static class LoginRules
{
    public const int MostRoles = 4;

    private const int ShortestName = 2;
    private const int LongestName = 6;
    private const int ShortestAccount = 3;
    private const int ShortestPassword = 6;
    private const int DrawsForAName = 20;

    public static string CleanAccount(string typed) => typed.Replace("\\n", "").Trim();

    public static LoginText? LoginProblem(string account, string password) =>
        account == "" ? LoginText.AccountMissing : password == "" ? LoginText.PasswordMissing : null;

    public static LoginText? RegistrationProblem(string account, string password, string repeated)
    {
        if (account.Length < ShortestAccount || account.Any(char.IsWhiteSpace)) return LoginText.AccountMalformed;
        if (password.Length < ShortestPassword) return LoginText.PasswordTooShort;
        return password == repeated ? null : LoginText.PasswordsDiffer;
    }

    public static LoginText? NameProblem(string name) => name.Length switch
    {
        0 => LoginText.NameMissing,
        < ShortestName => LoginText.NameTooShort,
        > LongestName => LoginText.NameTooLong,
        _ => Helper.Instance.CheckStrSpecial(name) || WordsTemplateData.CheckWords(name) ? LoginText.NameForbidden : null,
    };

    /// <summary>
    /// A name that passes the checks and differs from the present one; two harmless halves can make a banned word.
    /// </summary>
    public static string DrawName(int sex, string present) => Enumerable.Range(0, DrawsForAName)
        .Select(_ => WordsTemplateData.GetRandomName(sex))
        .FirstOrDefault(name => name != present && NameProblem(name) is null, present);
}
