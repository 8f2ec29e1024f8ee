namespace Kel;

/// <summary>Shows how a server is, as a lamp and a word.</summary>
public sealed class ServerStateMark : Component
{
    /// <summary>From maintenance, through the loads, to full.</summary>
    public Color[] Colors = [];

    public void Show(LoginServerInfo server)
    {
        int state = Math.Clamp(server.State, LoginServerInfo.InMaintenance, LoginServerInfo.Full);
        var word = Find<Label>("Word");
        word.Text = (state == LoginServerInfo.InMaintenance ? LoginText.Maintenance : LoginText.FirstServerState + state).Text();
        word.Color = Find<Sprite>("Lamp").Color = Colors[state - LoginServerInfo.InMaintenance];
    }
}
