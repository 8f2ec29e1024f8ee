/*
 * Logs the path of an object once for each time that a flag is set: PrintPathNow for a path in the
 * UI, BodyPathNow for one inside a model. Update asks the matching Describe method for the text,
 * which is either the path or the reason why there is none, and then clears both flags.
 */
namespace Kel;

/// <summary>
/// For those who fill the guide's and the effects' tables: logs an object's path when one of the flags is set.
/// </summary>
public sealed class GetGameObjectPath : Component
{
    private const int MostSteps = 20;
    private const string PathText = "目标对象的路径为：";
    private const string OutsideText = "目标对象不在UI系统下，请重新设置目标对象！";

    public SceneObject? Target;
    public bool NeedBoxCollider = true;
    public bool IsCuurentObject = true;
    public bool PrintPathNow;
    public bool BodyPathNow;

    private SceneObject? RootGo;

    public override void Start() => RootGo = Object.Root;

    public override void Update()
    {
        if (PrintPathNow) Log.Error(DescribeUIPath());
        if (BodyPathNow) Log.Error(DescribeBodyPath());
        PrintPathNow = false;
        BodyPathNow = false;
    }

    private string DescribeUIPath()
    {
        // Overwrites a Target set by hand; clear IsCuurentObject to ask for another object.
        if (IsCuurentObject) Target = Object;
        if (!Target.Exists()) return "目标对象为Null，请设置目标对象！";
        if (NeedBoxCollider && Target.Get<HitArea>() is null && Target.Get<BoxCollider>() is null)
        {
            return "目标对象不包含BoxCollider组件，请重新设置目标对象！";
        }

        // The target must share the root that Start has noted. A path with 20 slashes still
        // passes, one with 21 doesn't.
        return Target.Root == RootGo && Target.Path.Count('/') <= MostSteps ? PathText + Target.Path : OutsideText;
    }

    private string DescribeBodyPath()
    {
        string path = "";
        SceneObject? above = Object.Parent;
        for (int i = 0; i < MostSteps && above is not null; i++)
        {
            path = $"{above.Name}/{path}";
            // The first parent with an Animator is the last one added. With parents Hand and then
            // Model, which has the Animator, the result is "Model/Hand/"; the object's own name is
            // left out.
            above = above.Get<Animator>() is null ? above.Parent : null;
        }

        return path == "" ? OutsideText : PathText + path;
    }
}
