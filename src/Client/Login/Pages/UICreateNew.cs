/*
 * Lets the player choose an occupation, a sex and a name, and sends the request that creates the
 * role. Each selection, whether by click, arrow key or on entry, goes through Choose, which
 * settles the sex, draws a name if needed and then calls Draw. _job and _sex hold the selection,
 * while _drawnName tells a drawn name from a typed one. The figure arrives separately through
 * DelegateManager and is kept only to show skills on it. SendNameForCheck is the one way to the
 * request.
 */
using com.proto;

namespace Kel;

/// <summary>
/// Role creation. It opens with an occupation, a sex and a name already chosen, so that one click is enough.
/// </summary>
public sealed class UICreateNew : LoginPage
{
    private const string JobPrefix = "Job_";
    private const string SkillPrefix = "Skill_";

    private RecyclingList JobCells => field ??= Find<RecyclingList>("Left/Jobs/List");
    private OccupationCard Card => field ??= Find<OccupationCard>("Card");
    private TextInput NameInput => field ??= Find<TextInput>("Bottom/Name");
    private List<CreateTemplate> _jobs = [];
    private CreateTemplate? _job;
    private CreateRole? _figure;
    private int _sex;
    private string _drawnName = "";

    public override LoginWindow Id => LoginWindow.CreateRole;

    public override bool Init()
    {
        NameInput.Submitted = SendNameForCheck;
        return base.Init();
    }

    public override void Enter()
    {
        base.Enter();
        DelegateManager.OnCreatedRoleModel = OnCreatedRoleModel;
        // Preview occupations are listed too, but can't be created: SendNameForCheck turns them
        // down.
        _jobs = [.. CreateTemplateData.Rows.Where(job => job.q_active || job.q_PreviewCreate).OrderBy(job => job.q_professionid)];
        // Emptying both makes Choose draw a fresh name on each entry.
        NameInput.Value = _drawnName = "";
        // The first active occupation is preferred; one that is only a preview is taken if none is
        // active.
        if ((_jobs.Find(job => job.q_active) ?? _jobs.FirstOrDefault()) is { } first) Choose(first, first.q_defaultSex);
    }

    public override void Leave()
    {
        // The handler is removed only while it is still this page's, so one set by somebody else
        // in the meantime survives.
        if (DelegateManager.OnCreatedRoleModel == OnCreatedRoleModel) DelegateManager.OnCreatedRoleModel = null;
        base.Leave();
    }

    public override void Draw()
    {
        if (_job is not { } job) return;

        JobCells.Show(_jobs.Count, DrawJob);
        Card.Show(job);
        DrawSex("Card/Sex/Btn_Male", job, Sexes.Male);
        DrawSex("Card/Sex/Btn_Female", job, Sexes.Female);
        Find<Sprite>("Bottom/Btn_Create").SpriteName = job.q_active ? "btn_jade" : "btn_grey";
        // The figure's model depends on _sex as well as the occupation, so both must be set before
        // Draw runs.
        Login.ShowFigure(new RoleLook(ModelOf(job), job.q_professionid, _sex));
    }

    public override void Update()
    {
        base.Update();
        // ElementAtOrDefault gives null for -1 and for an index past the end, so the selection
        // stops at both ends and doesn't wrap around.
        if (ArrowStep is not 0 and int step && _jobs.ElementAtOrDefault(_jobs.IndexOf(_job!) + step) is { } next)
        {
            Choose(next, next.q_defaultSex);
        }
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Back")
        {
            // Without any role there is no role page to go back to, so the server page is shown.
            Login.ShowLoginWindow(GameApp.Account.AllPlayer.Count > 0 ? LoginWindow.SelectRole : LoginWindow.SelectedServer);
        }

        if (_job is null) return;

        // The number is an occupation's id, not its place in the list. A click on the one already
        // chosen is ignored, which keeps the player's choice of sex from going back to the
        // default.
        if (NumberOf(name, JobPrefix) is { } id && _jobs.Find(job => job.q_professionid == id) is { } job
            && job != _job)
        {
            Choose(job, job.q_defaultSex);
        }

        if (NumberOf(name, SkillPrefix) is { } button && _figure.Exists()) _figure.ShowSkill((int)button);
        if (name == "Btn_Male") Choose(_job, Sexes.Male);
        if (name == "Btn_Female") Choose(_job, Sexes.Female);
        if (name == "Btn_Dice") DrawName();
        if (name == "Btn_Create") SendNameForCheck();
    }

    public void SendNameForCheck()
    {
        string name = NameInput.Value.Trim();
        // A closed or missing occupation is reported before any problem with the name. It also
        // means that _job can't be null once this check has passed.
        LoginText? problem = _job is { q_active: true } ? LoginRules.NameProblem(name) : LoginText.OccupationClosed;
        if (problem is not null)
        {
            Notice = problem.Value.Format();
            AwaitName();
            return;
        }

        Login.Session.Ask(() => SendCreateRole(_job!, name));
    }

    private static bool IsOpen(CreateTemplate job, int sex) => sex == Sexes.Male ? job.q_maleOpen : job.q_femaleOpen;

    private int ModelOf(CreateTemplate job) => _sex == Sexes.Male ? job.q_modelid_Name : job.q_modelid_female_Name;

    private void SendCreateRole(CreateTemplate job, string name)
    {
        Log.Warning("申请创建新角色");
        MsgManager.Instance.isNewRole = true;
        var request = new ReqCreateCharacterMessage
        {
            userID = App.CurUserID,
            job = job.q_professionid,
            name = name,
            characterModelId = ModelOf(job),
            sex = _sex,
        };
        request.Send();
        Log.Error($"发送创建角色的消息:job={request.job},icon={request.icon},name={name},characterModelId={request.characterModelId},sex ={_sex}");
    }

    private void OnCreatedRoleModel(CreateRole figure) => _figure = figure;

    private void Choose(CreateTemplate job, int sex)
    {
        // Falls back to the other sex if the wanted one is closed. The other isn't checked, so
        // this relies on an occupation having at least one of them open.
        if (!IsOpen(job, sex)) sex = sex == Sexes.Male ? Sexes.Female : Sexes.Male;

        // A name that the player has typed is never replaced.
        bool needsName = NameInput.Value == "" || (NameInput.Value == _drawnName && sex != _sex);
        // needsName compares against the old _sex, so it is worked out before this assignment.
        // DrawName reads the new one, so it comes after. For example, going from male to female
        // replaces a drawn name, but not a typed one.
        _job = job;
        _sex = sex;
        if (needsName) DrawName();
        // Set after DrawName, so the notice for a closed occupation is the last word.
        Notice = job.q_active ? "" : LoginText.OccupationClosed.Format();
        Draw();
        AwaitName();
    }

    private void DrawName()
    {
        NameInput.Value = _drawnName = LoginRules.DrawName(_sex, NameInput.Value);
        // A new name clears an earlier complaint about the name, but leaves the notice that the
        // occupation is closed.
        if (_job is { q_active: true }) Notice = "";
        AwaitName();
    }

    /// <summary>Whoever types now writes a name, in place of one that was only drawn.</summary>
    private void AwaitName()
    {
        // A drawn name gets FocusAll, so that typing replaces it; a typed one gets plain focus, so
        // that it can be edited.
        if (NameInput.Value == _drawnName) NameInput.FocusAll();
        else NameInput.Focus();
    }

    private void DrawSex(string path, CreateTemplate job, int sex)
    {
        // If the occupation offers a choice, each open sex has its button; if not, only the button
        // of the current sex is visible.
        Find(path).SetActive(job.q_showSex ? IsOpen(job, sex) : sex == _sex);
        Find($"{path}/Select").SetActive(sex == _sex);
        Find<Sprite>($"{path}/Icon").SpriteName = Helper.Instance.GetHeadIconByOcc(job.q_professionid, sex);
    }

    private void DrawJob(SceneObject cell, int index)
    {
        CreateTemplate job = _jobs[index];
        // The id in the name is what _OnClick looks up, so it must stay in step with JobPrefix.
        cell.Name = $"{JobPrefix}{job.q_professionid}";
        cell.Find("Select")!.SetActive(job == _job);
        cell.Find("Lock")!.SetActive(!job.q_active);
        cell.Write("Name", LanguageTemplateData.GetString(job.q_profession_name));
        cell.Write("Kind", LanguageTemplateData.GetString(job.q_introduceTitle));

        Sprite icon = cell.Part<Sprite>("Icon");
        icon.SpriteName = job == _job ? job.q_icon_name_check : job.q_icon_name;
        icon.Grey = !job.q_active;
    }
}
