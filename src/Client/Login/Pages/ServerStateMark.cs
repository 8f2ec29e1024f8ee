namespace Kel;

/// <summary>Has its label show how a server is, by a word and a colour.</summary>
public sealed class ServerStateMark : Component
{
    /// <summary>From maintenance, through the loads, to full.</summary>
    public Color[] Colors = [];

    public void Show(LoginServerInfo server)
    {
        int state = Math.Clamp(server.State, LoginServerInfo.InMaintenance, LoginServerInfo.Full);
        Label word = Get<Label>()!;
        word.Text = $"● {(state == LoginServerInfo.InMaintenance ? LoginText.Maintenance : LoginText.FirstServerState + state).Format()}";
        word.Color = Colors[state - LoginServerInfo.InMaintenance];
    }
}
