using com.proto;

namespace Kel;

/// <summary>The part of the result that shows what a won trial has brought.</summary>
public sealed class RealmReachedPanel : Component
{
    private const int GainRows = 5;

    public void Fill(ResRealmUpMessage reached)
    {
        Find<Label>("StateUp/NewValue").Text = HolyManager.GetRealmName(reached.realmId, b: true, bColor: false, bBrackets: false);
        Find<Label>("PowerUpList/FightPower/Value").Text = DungeonUiText.Power.Format();
        Find<Label>("PowerUpList/FightPower/NewValue").Text = $"{reached.fightNum}";

        // LATER(realm): the realm before, the unlocks, the gains and the model, from HolyManager's GetPreID, GetRealmUpItemBylv, GetLastRealm and GetModelID
    }
}
