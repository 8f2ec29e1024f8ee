using DialogueModel = com.proto.DialogueModel;

namespace Kel;

/// <summary>A line that is spoken during a film.</summary>
[ConfigStructAttr]
public sealed class MovieTalkTemplate : ITemplate<int>
{
    public int q_id;
    public int q_Groupid;
    public long q_roleID;
    public string q_roleName = "";
    [Holds("Model")] public int q_roleModel;
    public string q_soundID = "";
    [TextId] public int q_dialogueID;
    public int q_cameraAct;
    public int q_cameraShader;
    public int q_roleAnimation;
    public int q_timelimit;

    public int GetKey() => q_id;
}

public sealed class MovieTalkTemplateData : TemplateDict<int, MovieTalkTemplate>
{
    /// <summary>Talk id → its lines, in the form in which the server sends dialogue.</summary>
    public static readonly Dictionary<int, List<DialogueModel>> movieTalkDic = [];

    /// <summary>A new list of the shared records; null for a talk without lines.</summary>
    public static List<DialogueModel>? GetMovieTalkList(int talkId) =>
        movieTalkDic.TryGetValue(talkId, out List<DialogueModel>? lines) ? [.. lines] : null;

    public override void OnFinished()
    {
        foreach (MovieTalkTemplate row in Rows)
        {
            movieTalkDic.GetOrCreate(row.q_Groupid).Add(new DialogueModel
            {
                roleID = row.q_roleID,
                roleName = row.q_roleName,
                roleModel = row.q_roleModel,
                soundSourceName = row.q_soundID,
                dialogueID = row.q_dialogueID,
                cameraAct = row.q_cameraAct,
                cameraShader = row.q_cameraShader,
                roleAnimation = row.q_roleAnimation,
                timelimit = row.q_timelimit,
            });
        }
    }

    public override void Clear() => movieTalkDic.Clear();
}
