/*
 * Fills the part of a trial's result that tells what the new realm brings. Fill finds the realm
 * before the one reached and hands it to two guarded steps: the names, power and gains, and then
 * the model with its reward. RowsOf turns a realm step into rows, unlocks first and attributes
 * after them.
 */
using com.proto;

namespace Kel;

/// <summary>The part of the result that shows what a won trial has brought.</summary>
public sealed class RealmReachedPanel : Component
{
    /// <summary>
    /// Both the number of attributes expected and the most that are shown: fewer are logged, and
    /// those beyond five are cut off.
    /// </summary>
    private const int GainRows = 5;

    private static HolyManager Realms => HolyManager.Instance;

    public void Fill(ResRealmUpMessage reached)
    {
        int before = Realms.GetPreID(reached.realmId);
        // A negative next id means that the highest realm is reached. It is only logged, and the
        // panel is still filled.
        if (Realms.GetNextID(reached.realmId) < 0) Log.Error("当前升阶已达到最大!");

        // The two halves are guarded separately and share only the earlier realm, so neither needs
        // the other's result.
        Faults.Guard("The realm's gains", () => ShowGains(reached, before));
        Faults.Guard("The realm's model", () => ShowModel(before));
    }

    private static string NameOf(int realm) =>
        HolyManager.GetRealmName(realm, b: true, bColor: false, bBrackets: false);

    /// <summary>
    /// Runs lazily, while ShowCells walks through the rows. The last value decides whether the
    /// arrow is shown: false for unlocks, true for attributes.
    /// </summary>
    private static IEnumerable<(string Name, string Value, bool Rises)> RowsOf(RealmUpTemplate step)
    {
        foreach (HolyLockData unlock in step.holyLockList)
        {
            yield return (
                LanguageTemplateData.GetString(unlock.language1),
                $"{unlock.data2}{LanguageTemplateData.GetString(unlock.language2)}",
                false);
        }

        // The gains are worked out against the last realm; if there is none, null is passed in its
        // place.
        List<AddonInfo> gains = DataManager.Instance.GetAddonInfoListByOcc(
            step.jjproperty, Realms.GetLastRealm()?.jjproperty);
        if (gains.Count < GainRows) Log.Error($"The realm {step.q_id} raises only {gains.Count} attributes");
        foreach (AddonInfo gain in gains.Take(GainRows))
            yield return (LanguageTemplateData.GetString(gain.type), $"{gain.max}", true);
    }

    private void ShowGains(ResRealmUpMessage reached, int before)
    {
        Find<Label>("StateUp/Value").Text = NameOf(before);
        Find<Label>("StateUp/NewValue").Text = NameOf(reached.realmId);
        Find<Label>("PowerUpList/FightPower/Value").Text = DungeonUiText.Power.Format();
        Find<Label>("PowerUpList/FightPower/NewValue").Text = $"{reached.fightNum}";

        var grid = Find<GridLayout>("PowerUpList/ScrroView/Grid");
        // Without a step the grid gets an empty list of rows.
        grid.ShowCells(Find("PowerUpList/ItemModel"), Realms.GetRealmUpItemBylv(0) is { } step ? RowsOf(step) : [], static (cell, row) =>
        {
            cell.Name = "PowerUpItem";
            // The labels are used differently from those above: here Value holds the name of the
            // gain and NewValue its amount.
            cell.Part<Label>("Value").Text = row.Name;
            cell.Part<Label>("NewValue").Text = row.Value;
            cell.Find("UpIcon")!.SetActive(row.Rises);
        });
    }

    /// <summary>
    /// Takes the realm before the one reached for both the model and the reward. Without a model
    /// the whole block is hidden.
    /// </summary>
    private void ShowModel(int realm)
    {
        ModelTemplate? model = ModelTemplateData.FindTemplate(Realms.GetModelID(realm));
        Find("Reward").SetActive(model is not null);
        if (model is null) return;

        Find<ModelView>("Reward/ModelRoot").Show(model.Name, EModelUIType.EMUIT_DungeonFinish);
        // A missing realm template leads to goods id 0; if no goods are found the text is emptied,
        // so an old reward does not stay.
        Find<Label>("Reward/Lb_GetReward").Text = GoodsTemplateData.FindTemplate(
            RealmUpTemplateData.FindTemplate(realm)?.q_showreward ?? 0) is { } reward
            ? DungeonUiText.RealmReward.Format(Helper.ColorTextByQuality(reward.s_quality, reward.DisplayName))
            : "";
    }
}
