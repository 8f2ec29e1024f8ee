/*
 * Asks for a final confirmation, and only then sends the divorce request and closes the marriage
 * window; a player without a partner just gets a toast.
 */
using com.proto;

namespace Kel;

public sealed class UIDivorce : MarriagePage
{
    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != "Btn_DivorceConfirm") return;

        if (MarriageWidgets.PartnerId == 0)
        {
            MarriageUiText.NotMarried.Toast();
            return;
        }

        // A spouse who is not among the friends is named from the player's own attributes.
        string partner = MarriageWidgets.Partner?.name ?? Player.MainPlayer.Attribute.marryPersonName;
        WindowMessageTips.ConfirmFinal(MarriageUiText.DivorceQuestion.Format(Markup.Escape(partner)), () =>
        {
            new ReqLiHunMessage().Send();
            TuiMarriageMain.Close();
        });
    }
}
