/*
 * Checks how accounts are typed in, registered, remembered and forgotten at the login window. Most
 * tests start the client up to that window, press its buttons by name, and then read the fields,
 * the notice or RememberedAccounts. The list of accounts and the quick start lie in Settings under
 * keys of their own, so some tests write there directly to play a damaged store or a second game.
 */
namespace Kel.Tests;

public sealed class AccountTests : LoginTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_password_is_kept_only_when_asked_for_and_never_in_clear(bool asked)
    {
        StartToLogin();
        // From here on the settings belong to a file in the test's folder, which can be read back
        // after saving.
        Settings.Open(Folder["settings.json"]);
        Server.Execute($"account shoudeng {Password}");
        Press("Btn_Account");
        // The name is typed with blanks around it and is expected without them after the switch.
        Robot.Play("type \" shoudeng \"", "key Tab", $"type \"{Password}\"");
        if (asked) Press("Keep");
        Press("Btn_Login");
        Assert.Equal(LoginWindow.SelectedServer, Login.Page);

        Press("Btn_Switch");

        Assert.Equal(("shoudeng", asked ? Password : ""), (Typed("Account"), Typed("Password")));
        // The password is in the stored list only if it was asked for, and there only in encrypted
        // form. Saving first makes sure that the file is up to date when it is searched.
        Assert.Equal(asked, Helper.DecryptDES(Settings.Get(RememberedAccounts.StoreKey)).Contains(Password));
        Settings.Save();
        Assert.DoesNotContain(Password, File.ReadAllText(Folder["settings.json"]));
        Assert.DoesNotContain(Logged.Lines, line => line.Contains(Password) || line.Contains("***"));
    }

    [Fact]
    public void A_refused_login_says_why_keeps_what_was_typed_and_remembers_nothing()
    {
        StartToLogin();
        Server.Execute($"account shoudeng {Password}");
        Press("Btn_Account");
        Press("Btn_Login");
        Assert.Equal("请输入账号", Notice);

        Fill("Account", "shoudeng");
        Fill("Password", "not-the-one");
        Press("Btn_Login");
        Assert.Contains("密码不对", Notice);
        // Both fields keep their content, so that a slip can be corrected without typing
        // everything again.
        Assert.Equal(("shoudeng", "not-the-one"), (Typed("Account"), Typed("Password")));
        Assert.Empty(RememberedAccounts.Load().Accounts);

        Press("Btn_Register");
        // Enter leads from the name to the password and on to its repetition.
        Robot.Play("type \"shoudeng\"", "key Enter", "type \"another-one\"", "key Enter", "type \"another-one\"");
        Press("Btn_Register");
        Assert.Contains("已经有人用了", Notice);

        // Only the name is replaced. The registration succeeds because both passwords are still
        // there after the refusal.
        Fill("Account", "xunye");
        Press("Btn_Register");
        Assert.Equal(LoginWindow.SelectedServer, Login.Page);
        Assert.Equal("xunye", GameApp.Account.username);
    }

    [Fact]
    public void Whoever_registers_after_others_finds_nothing_of_them_and_keeps_no_password_unasked()
    {
        StartToLogin();
        // The quick start comes first, and its account must not turn up in the list at the end.
        Press("Btn_Quick");
        Press("Btn_Switch");
        foreach (string account in new[] { "xunye", "tingyu" })
        {
            Press("Btn_Register");
            // In the second round the password kept for the first account must not appear in the
            // form.
            Assert.Equal("", Login.Object.GetBelow<RegistrationPage>()!.Find<TextInput>("Form/Password").Value);
            Robot.Play($"type \"{account}\"", "key Enter", $"type \"{Password}\"", "key Enter", $"type \"{Password}\"");
            if (account == "xunye") Press("Keep");
            Press("Btn_Register");
            Assert.Contains(account, Login.Object.GetBelow<UILoginNew>()!.Find<Label>("Welcome").Text);
            Press("Btn_Switch");
        }

        // The latest comes first. The account registered without Keep is listed by name, with an
        // empty password.
        Assert.Equal(
            [("tingyu", ""), ("xunye", Password)], RememberedAccounts.Load().Accounts.Select(account => (account.Name, account.Password)));
    }

    /// <summary>
    /// Each of these must give an empty list and not an exception, or a damaged setting would bar
    /// the way to the login.
    /// </summary>
    [Theory]
    [InlineData("not even base 64")]
    [InlineData("AAAAAAAAAAAAAAAAAAAAAA==")]
    [InlineData("<RememberedAccounts><Accounts>")]
    public void Stored_accounts_that_cannot_be_read_count_as_none(string stored)
    {
        Settings.Set(RememberedAccounts.StoreKey, stored);

        Assert.Empty(RememberedAccounts.Load().Accounts);
    }

    [Fact]
    public void The_quick_start_still_leads_in_when_its_secret_cannot_be_read()
    {
        StartToLogin();
        Press("Btn_Quick");
        Press("Btn_Switch");
        // An earlier quick start has stored a secret, which is now spoilt. The next one must reach
        // the choice of servers all the same.
        Settings.Set(RememberedAccounts.GuestStoreKey, "damaged");

        Press("Btn_Quick");

        Assert.Equal(LoginWindow.SelectedServer, Login.Page);
    }

    [Fact]
    public void Two_games_that_were_started_together_have_one_quick_start_and_one_list_of_accounts()
    {
        string path = Folder["settings.json"];
        Settings.Open(path);
        new RememberedAccounts().Remember("shixing", "lamp-oil-7");
        RememberedAccount first = RememberedAccounts.Guest();
        string stored = File.ReadAllText(path);

        // The other game has looked at the settings before the first one wrote them.
        File.Delete(path);
        // The spare copy goes too, so that opening the settings finds nothing of the first game.
        File.Delete(path + ".spare");
        Settings.Open(path);
        RememberedAccounts offered = RememberedAccounts.Load();
        // The file is back, but the settings in memory and the list in offered date from before.
        // The second game must take over the stored quick start instead of making a new one.
        File.WriteAllText(path, stored);
        RememberedAccount second = RememberedAccounts.Guest();
        // Saves from the outdated, empty list. The account that the other game stored must survive
        // this.
        offered.RememberGuest();

        Assert.Equal((first.Name, first.Password), (second.Name, second.Password));
        Assert.Equal("lamp-oil-7", Assert.Single(RememberedAccounts.Load().Accounts).Password);
    }

    [Fact]
    public void The_latest_accounts_are_offered_once_each_and_can_be_forgotten()
    {
        var remembered = new RememberedAccounts();
        // "TWO" replaces "two", as case doesn't count, and moves to the front. Four places are
        // kept, so "five" pushes out "one" and the list is five, TWO, four, three.
        foreach (string name in new[] { "one", "two", "three", "four", "TWO", "five" })
            remembered.Remember(name, $"{name}-secret");
        StartToLogin();

        Press("Btn_Known");
        // Forgetting the first entry, "five", moves the others up. Account_1 is then "four", whose
        // name and password fill the form.
        Press("Forget_0");
        Press("Account_1");

        Assert.Equal(["TWO", "four", "three"], RememberedAccounts.Load().Accounts.Select(account => account.Name));
        Assert.Equal(("four", "four-secret"), (Typed("Account"), Typed("Password")));
    }

    /// <summary>
    /// Reads the form of the login page, not that of the registration page.
    /// </summary>
    private static string Typed(string field) => Login.Find<TextInput>($"Login/Form/{field}").Value;
}
