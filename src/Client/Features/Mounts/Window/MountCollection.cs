/*
 * Lists the sets of mounts with their bonus and marks which are owned. For each template row the
 * window has an ItemReward draw the set with ShowItem and then hide the unused places with
 * DoneShowIcon. Ownership comes from MountManger at the time of opening.
 */
namespace Kel;

/// <summary>The sets of mounts, and what owning a whole one gives.</summary>
public sealed class MountCollection : Window
{
    public override void Open(params object?[] args)
    {
        base.Open(args);
        Find<GridLayout>("Panel/Grid").ShowRows(MountCollectionTemplateData.Rows, static (item, row) =>
        {
            item.Object.Name = $"Item{row.q_id}";
            item.Get<ItemReward>()!.ShowItem(row, Player.MainPlayer.Job);
            item.Get<ItemReward>()!.DoneShowIcon();
        });
    }

    public override void _OnClick(string name, SceneObject? obj) => Close(showLastWindow: false);
}

/// <summary>One set: its name, its bonus and its mounts, of which the missing ones are grey.</summary>
public sealed class ItemReward : UIController
{
    private const int MostMounts = 4;
    private const string NoMount = "ZB_empty";

    public void ShowItem(MountCollectionTemplate row, int occupation)
    {
        // Entries have the form occupation:bonus. The last one for the player's occupation counts;
        // without a match, or without a colon, the bonus is empty.
        string bonus = row.ActorGroup
            .Select(text => text.Split(':'))
            .LastOrDefault(fields => fields[0] == $"{occupation}")?.ElementAtOrDefault(1) ?? "";
        Find<Label>("GroupName").Text = LanguageTemplateData.GetString(row.q_name);
        Find<Label>("PropertyAdd").Text = string.Join('\n', DataManager.Instance.GetAddonInfoList(bonus)
            .Select(addon => $"{Helper.Instance.GetAddionStruct(addon).name} {Helper.Back_Addinfor(addon, showAddFlag: true)}"));
        for (int i = 0; i < MostMounts; i++)
        {
            // A set with fewer members than places asks for id 0 here; a place without a template
            // gets the NoMount sprite.
            MountTemplate? mount = MountTemplateData.FindTemplate(row.IdAndState.ElementAtOrDefault(i)?.rewardId ?? 0);
            Icon(i).SpriteName = mount?.q_icon ?? NoMount;
            Icon(i).Color = IsOwned(mount?.q_ID ?? 0) ? Color.White : Color.Black;
        }

        // Judges all members of the set, not just those that have a place. A set without members
        // is complete.
        bool isComplete = row.IdAndState.TrueForAll(member => IsOwned(member.rewardId));
        Find<Sprite>("Btn_Active/Sprite").Grey = !isComplete;
        Find<Label>("Btn_Active/Label").Text = (isComplete ? MountTexts.SetComplete : MountTexts.SetIncomplete).Format();
    }

    public void DoneShowIcon()
    {
        // Relies on the sprite names that ShowItem has just set, so it must run after it. The
        // parent is switched off, which takes the whole place away and not the picture alone.
        for (int i = 0; i < MostMounts; i++) Icon(i).Object.Parent!.SetActive(Icon(i).SpriteName != NoMount);
    }

    private static bool IsOwned(int mount) => MountManger.Instance.MountGetStateById(mount) != MountGetState.NoGet;

    private Sprite Icon(int index) => Find<Sprite>($"ItemGroupOfMount/MountItem{index + 1}/bgShow");
}
