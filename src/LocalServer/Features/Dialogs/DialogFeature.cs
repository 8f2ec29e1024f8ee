/*
 * Each command builds one message from its arguments and sends it to the given player at once,
 * keeping no state and handling no reply here.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>Console commands that bring up the dialogs which the server drives.</summary>
public sealed class DialogFeature : Feature
{
    private const int GatherChoice = 9;

    [ConsoleCommand("menu", "offers a player choices, joined by |; each is a label, then :GOODS,COUNT for a cost or :grey")]
    private void Menu(Player player, string prompt, string choices)
    {
        var menu = new ResMenuChoicesMessage { content = prompt };
        foreach (string choice in choices.Split('|'))
        {
            string[] fields = choice.Split(':');
            // "Buy:5,2" gives the label "Buy" and the cost "5,2"; "Leave:grey" gives a grey choice
            // without cost, and a bare "Leave" neither. Anything after a second colon is dropped.
            string extra = fields.ElementAtOrDefault(1) ?? "";
            menu.menuChoices.Add(new MenuChoice { label = fields[0], gray = extra == "grey", cost = extra == "grey" ? "" : extra });
        }

        player.Send(menu);
    }

    /// <summary>
    /// The seconds go out as whole milliseconds, so 2.5 becomes 2500 and the default 3000.
    /// </summary>
    [ConsoleCommand("gather", "shows a player the bar of gathering")]
    private void Gather(Player player, string label, float seconds = 3) => player.Send(new ResProgressBarMessage
    {
        menuChoice = new MenuChoice { type = GatherChoice, label = label },
        countDown = (int)(seconds * 1000),
    });

    [ConsoleCommand("lack", "tells a player the ways to get an item")]
    private void Lack(Player player, int goods) => player.Send(new ResAlertMessage { key = goods });
}
