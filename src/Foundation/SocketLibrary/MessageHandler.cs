namespace kel.core;

/// <summary>A decoded message that waits for the main thread.</summary>
public readonly record struct PBMessage(int msgID, object pb);

/// <summary>The callbacks of one message id. Only the main thread uses it.</summary>
public sealed class MessageHandler(int msgID, Type type)
{
    // Replaced, never changed: a callback may add or remove others while the list is being walked.
    private ActionType[] callbackList = [];

    /// <summary>The class that the id is decoded with.</summary>
    public Type type { get; } = type;

    /// <param name="notify">The callback is removed after its first call.</param>
    public void AddAction<T>(Action<T> action, bool notify = false) where T : class
    {
        if (callbackList.Any(entry => entry.Matches(action))) return;

        Action<object> call = action as Action<object> ?? (message => action((T)message));
        callbackList = [.. callbackList, new ActionType(action, call, notify)];
    }

    public void RemoveOn(Delegate action) => Remove(entry => entry.Matches(action));

    public void Clear() => Remove(_ => true);

    /// <summary>Calls the newest callback first; one that fails does not stop the others.</summary>
    public void HandlerMsg(PBMessage msg)
    {
        ActionType[] entries = callbackList;
        for (int i = entries.Length - 1; i >= 0; i--)
        {
            ActionType entry = entries[i];
            if (entry.IsRemoved) continue;
            if (entry.notify) RemoveOn(entry.action);

            try
            {
                entry.Call(msg.pb);
            }
            catch (Exception error)
            {
                Faults.Report($"处理消息ID={msgID} 出现异常，详细信息：", error);
            }
        }
    }

    private void Remove(Func<ActionType, bool> unwanted)
    {
        foreach (ActionType entry in callbackList) entry.IsRemoved = unwanted(entry);
        callbackList = Array.FindAll(callbackList, entry => !entry.IsRemoved);
    }

    private sealed record ActionType(Delegate action, Action<object> Call, bool notify)
    {
        public bool IsRemoved { get; set; }

        public bool Matches(Delegate other) => action.Target == other.Target && action.Method == other.Method;
    }
}
