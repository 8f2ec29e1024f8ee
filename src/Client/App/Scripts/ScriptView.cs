using System.Reflection;

namespace Kel;

/// <summary>The base of all windows and panels. The script assembly can back one with a class named after it.</summary>
public partial class ScriptView : HearingComponent
{
    /// <summary>"Bag" binds "HotFix_Project.BagController". Empty stands for the view's own class name.</summary>
    public string scriptName = "";

    protected object? controller;
    protected string controllerFullName = "";
    protected MethodInfo? onCtlInitMethod;
    protected MethodInfo? onCtlDestroyMethod;

    public virtual void TryInit()
    {
        if (string.IsNullOrEmpty(scriptName)) scriptName = GetType().Name;
        InitCtlScriptRt();
        if (controller is not null) GameApp.AppDomain.Invoke(onCtlInitMethod, controller, this);
    }

    public override void OnDestroy()
    {
        if (HearsWhileOpen) StopHearing();
        if (controller is not null) GameApp.AppDomain.Invoke(onCtlDestroyMethod, controller);
    }

    /// <summary>Binds the controller, and gives its class to views that look up further methods.</summary>
    public virtual Type? InitCtlScriptRt()
    {
        ScriptDomain domain = GameApp.AppDomain;
        if (!domain.IsLoaded) return null;

        controllerFullName = $"{ScriptRtInit.Namespace}{scriptName}Controller";
        Type? type = null;
        try
        {
            type = domain.FindType(controllerFullName);
            if (type is null) Warn("there is no such class");
            else controller = domain.Instantiate(type);

            onCtlInitMethod = domain.FindMethod(type, "OnInit", 1);
            onCtlDestroyMethod = domain.FindMethod(type, "OnDestroy", 0);
        }
        catch (Exception error)
        {
            Warn(error);
        }

        return type;

        void Warn(object reason) =>
            Log.Warning($"{GetType().FullName} InitCtlScriptRt {controllerFullName} error {reason}");
    }
}
