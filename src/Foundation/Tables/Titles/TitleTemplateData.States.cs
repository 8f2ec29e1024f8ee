/*
 * Tracks the player's titles by group and id. OnFinished files a state that is not owned for each
 * row; SetData then updates the state that GetTitleData finds, or files a new one.
 */
namespace Kel;

// What the local player has of each title. Entries change in place.
public sealed partial class TitleTemplateData
{
    /// <summary>Group → title → state, in the order of the table.</summary>
    public static readonly OrderedDictionary<int, OrderedDictionary<int, TitleSerVerData>> titleSerDataDic = [];

    public static IEnumerable<TitleSerVerData> States =>
        titleSerDataDic.Values.SelectMany(static group => group.Values);

    public static void SetSerData(TitleSerVerData data)
    {
        // A title without a row has no known group, so its state is dropped without a message.
        if (data.templateData is not { } row) return;

        // Leaves an existing group alone, so the titles already in it stay.
        titleSerDataDic.TryAdd(row.q_title_groupid, []);
        titleSerDataDic[row.q_title_groupid][row.q_title_id] = data;
    }

    public static void SetData(int titleID, bool isShow, long getTime, long timeLimit)
    {
        // Updates the object that is already filed, so that holders of a reference see the change.
        if (GetTitleData(titleID) is { } state) state.SetData(titleID, isShow, getTime, timeLimit);
        else SetSerData(new TitleSerVerData(titleID, isShow, getTime, timeLimit));
    }

    /// <summary>
    /// Asks the table for the group first, because the states cannot be looked up by title alone.
    /// </summary>
    public static TitleSerVerData? GetTitleData(int titleID) =>
        FindTemplate(titleID) is { } row
            ? titleSerDataDic.GetValueOrDefault(row.q_title_groupid)?.GetValueOrDefault(titleID)
            : null;

    /// <summary>Makes every title one that is not owned.</summary>
    public static void ResetStates()
    {
        foreach (TitleSerVerData state in States) state.SetData(state.titleID, false, 0, 0);
    }

    public override void OnFinished()
    {
        Clear();
        foreach (TitleTemplate row in Rows) SetSerData(new TitleSerVerData(row));
    }

    public override void Clear() => titleSerDataDic.Clear();
}
