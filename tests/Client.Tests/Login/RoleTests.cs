/*
 * Tests the pages for creating and choosing roles, along with the figure that the login scene
 * shows for them. Input goes in through Robot, Press and CreateRoleNamed; results are read from
 * the page's fields and notice, from GameApp.Account and from LoginsceneManager.Current.Figure. A
 * figure appears some time after a choice, so tests that look at a finished one wait for Shown
 * first. The last test starts no client and feeds AccountInfo two messages directly.
 */
using com.proto;

namespace Kel.Tests;

public sealed class RoleTests : LoginTest
{
    [Fact]
    public void A_newcomer_needs_nothing_but_the_enter_key()
    {
        double start = Time.RealtimeSinceStart;
        StartToLogin();

        Robot.Play(
            "key Enter", "wait shown UILogin/SelectedServer", "key Enter", "wait shown UILogin/CreateRole", "key Enter",
            "wait map 3800", "wait closed UILogin");

        Assert.InRange(Time.RealtimeSinceStart - start, 0, 15);
        // Nobody typed this name. It was drawn by the game and has to pass the same rules as one
        // that a player enters.
        Assert.Null(LoginRules.NameProblem(Player.MainPlayer.DisName));
    }

    [Fact]
    public void Enter_struck_twice_closes_the_notices_alone_and_makes_no_role_that_nobody_chose()
    {
        StartToLogin();
        Robot.Play("click UILogin/*/Btn_Notice", "wait 0.5");
        Assert.True(UINotice.Instance!.Object.IsShown);
        // The first stroke closes the notice; the second must not reach the login page behind it
        // and log in.
        StrikeTwice(Key.Enter);
        Seconds(0.5f);
        Assert.Equal((false, LoginWindow.Login), (UINotice.Instance.Object.IsShown, Login.Page));

        Press("Btn_Quick");
        Seconds(0.5f);
        // From the page of the chosen server the first stroke leads to creation, where the second
        // would at once make a role with the drawn name.
        StrikeTwice(Key.Enter);
        Seconds(1);
        Assert.Equal(LoginWindow.CreateRole, Login.Page);
        Assert.Empty(GameApp.Account.AllPlayer);
    }

    [Fact]
    public void A_name_that_will_not_do_is_refused_on_the_page_and_stays_in_its_field()
    {
        StartToCreation();
        // Taken from the game's own table, so that the case below keeps up with changes to the
        // words.
        string banned = WordsTemplateData.GetTemplate(3)!.values[0];
        (string Name, string Reason)[] cases =
        [
            (" ", "起个名字"), ("灯", "至少要两个字"), ("[灯火]", "不能使用"), ($"小{banned}", "不能使用"),
            ("灯·火", "不能使用"), ("晚来舟", "已经有人用了"),
        ];

        foreach ((string name, string reason) in cases)
        {
            CreateRoleNamed(name);
            Assert.Contains(reason, Notice);
            Assert.Equal(name, Login.Find<TextInput>("CreateRole/Bottom/Name").Value);
        }

        Press("Job_4");
        // Occupation 4 can be chosen but not created: its button is grey, and a click on it leaves
        // the reason on the page without asking the server.
        Robot.Play("click grey UILogin/*/Btn_Create");
        Assert.False(IsWaiting);
        Assert.Contains("暂未开放", Notice);
    }

    [Fact]
    public void A_name_typed_without_a_click_replaces_the_drawn_one_also_after_another_choice()
    {
        StartToCreation();
        TextInput name = Login.Find<TextInput>("CreateRole/Bottom/Name");
        Robot.Play("type 晚来舟");
        Assert.Equal("晚来舟", name.Value);

        // The dice, another occupation and an arrow key come between, and typing still replaces
        // the whole name without a click into the field.
        Robot.Play("click UILogin/*/Btn_Dice", "click UILogin/*/Job_2", "key Down", "type 晚照");
        Assert.Equal("晚照", name.Value);

        // Backspace takes just the last of the seven characters. Had Enter left the text selected,
        // the field would now be empty.
        Robot.Play("key Control+A", "type 一二三四五六七", "key Enter", "key Backspace");
        Assert.Equal("一二三四五六", name.Value);
    }

    [Fact]
    public void No_frame_shows_a_locked_occupation_beside_the_figure_of_the_one_before()
    {
        StartToCreation();
        // The first figure has to be standing before the choice changes, as the count of 0 below
        // would otherwise prove nothing.
        RunUntil(() => LoginsceneManager.Current?.Figure.Shown is not null);
        CreateRole figure = LoginsceneManager.Current!.Figure;

        // Called directly and not through Robot, so that the state can be checked after Frames()
        // and before the new figure is there.
        Login.Find<UICreateNew>("CreateRole")._OnClick("Job_4", null);
        Frames();

        Assert.Contains("暂未开放", Notice);
        Assert.Equal(0, figure.Object.ChildCount);
        RunUntil(() => figure.Shown is not null);
        Assert.Equal((4, 1), (figure.Shown?.Job, figure.Object.ChildCount));
    }

    [Fact]
    public void The_figure_is_the_last_choice_and_a_typed_name_outlasts_it()
    {
        StartToCreation();
        Fill("Bottom/Name", "晚照");

        // The choices follow one another without waiting for a figure. What is left must be the
        // last one, occupation 3 and male, with nothing remaining from the loads before it.
        Robot.Play("click UILogin/*/Job_2", "click UILogin/*/Job_3", "click UILogin/*/Btn_Male");

        CreateRole figure = LoginsceneManager.Current!.Figure;
        RunUntil(() => figure.Shown == new RoleLook(20320, 3, Sexes.Male));
        Assert.Equal(1, figure.Object.ChildCount);
        Assert.Equal(1, figure.Object.FindBelow("Bip001_Prop1")!.ChildCount);
        Assert.Equal("晚照", Login.Find<TextInput>("CreateRole/Bottom/Name").Value);
    }

    [Fact]
    public void A_listed_role_stands_there_in_what_it_wears()
    {
        const int Wings = 1101, Clothes = 3401;
        StartToCreation();
        CreateRoleNamed("灯下客");
        // The role is dressed on the server's own object while the client is in the world; the
        // login scene has to show it after the return to the list of roles.
        LocalServer.Character role = Server.Get<LocalServer.RoleFeature>().Players[0].Character;
        GoodsTemplate weapon = GoodsTemplateData.Rows.Last(row => row.q_Equiptype == (int)EquipPos.WEAPON && row.s_job == role.Job);
        // Whatever the new role was given is removed first, so that the weapon found in the
        // figure's hand can be traced to the row picked here.
        role.Worn.Clear();
        Server.Get<LocalServer.EquipmentFeature>().Outfit(role, weapon.q_id);
        Server.Get<LocalServer.WornLooksFeature>().Wear(role, WornPlace.Wing, Wings);
        Server.Get<LocalServer.WornLooksFeature>().Wear(role, WornPlace.Fashion, Clothes);

        ReturnFromWorld(selectRole: true);

        CreateRole figure = LoginsceneManager.Current!.Figure;
        RunUntil(() => figure.Shown is not null);
        Assert.Equal(ArtifactTemplateData.GetModleID(Clothes, role.Job, role.Sex), figure.Shown?.ModelId);
        Assert.StartsWith(
            ModelTemplateData.GetModelName(weapon.c_artModelid), Assert.Single(figure.Object.FindBelow("Bip001_Prop1")!.Children).Name);
        Assert.Single(figure.Object.FindBelow("wings")!.Children);
    }

    [Fact]
    public void Roles_are_listed_by_their_last_login_and_deleted_only_after_a_question()
    {
        StartToCreation();
        CreateRoleNamed("灯下客");
        ReturnFromWorld(selectRole: true);
        Press("Btn_New");
        Press("Btn_Female");
        CreateRoleNamed("一二三四五六");
        RunUntil(() => Game.DirectEntry.IsInWorld, seconds: 30);
        Server.Execute("level 30");
        ReturnFromWorld(selectRole: true);
        Assert.Equal(
            [("一二三四五六", 30, Sexes.Female), ("灯下客", 1, Sexes.Male)],
            GameApp.Account.RolesByLastLogin().Select(role => (role.name, role.level, role.sex)));
        Assert.Equal("一二三四五六", GameApp.Account.SelectPlayer!.name);

        Delete("btn_canel");
        // Enter on the question leaves the role alone: two are still there when Down moves the
        // choice from the latest role to "灯下客", which the next call deletes.
        Robot.Play("click UILogin/*/Btn_Delete", "key Enter", "wait closed UIMessageTip", "key Down");
        Delete("btn_ok");
        Assert.Equal("一二三四五六", Assert.Single(GameApp.Account.AllPlayer.Values).name);
        Assert.Equal(LoginWindow.SelectRole, Login.Page);

        // With the last role gone the window turns to creation, no role is selected and the server
        // entry no longer claims to have one.
        Delete("btn_ok");
        Assert.Equal((LoginWindow.CreateRole, 0), (Login.Page, GameApp.Account.SelectPlayerID));
        Assert.False(App.ChoseServerInfo!.HasRole);

        static void Delete(string answer) =>
            Robot.Play("click UILogin/*/Btn_Delete", $"click UIMessageTip/Box/{answer}", "wait closed UIWaitServer");
    }

    [Fact]
    public void An_entry_without_equipment_keeps_the_known_one_but_loses_its_artifacts()
    {
        var account = new AccountInfo();
        account.UpdatePlayerAttribute(new PlayerBase { id = 7, equips = { new() }, wear = new() { artifactWear = { new() } } });

        // The second message carries neither equipment nor wear. An empty equipment list counts as
        // not told, so the one piece stays, while the missing wear clears the artifacts.
        PlayerAttribute role = account.UpdatePlayerAttribute(new PlayerBase { id = 7, level = 2 });

        Assert.Equal((2, 1, 0), (role.level, role.equipment.Count, role.artifactWear.Count));
    }
}
