/*
 * Swaps a character's skin shader for a flash shader, waits a tenth of a second in a coroutine,
 * and puts the former shader back. Characters other than players and bosses are left alone, as are
 * those in the static dead state.
 */
using System.Collections;

namespace Kel;

public sealed partial class EffectManager
{
    private const string FlashShader = "KEL/FlashColor";
    private const float FlashSeconds = 0.1f;

    /// <summary>Lights a player or a boss up for a moment.</summary>
    public void PlayFlashColor(MapObject character) => StartRoutine(FlashColor(character));

    private static IEnumerator FlashColor(MapObject character)
    {
        bool flashes = character.Type == ObType.Player || character is MonsterObject { MonsterType: MonsterType.BOSS };
        if (!flashes || character.BaseStatus == PersonBaseStatus.STATIC_DIE || character.SkinShader is not { } own)
            yield break;
        if (Shader.Find(FlashShader) is not { } flash || character.SkinMaterial is not { } skin) yield break;

        skin.Shader = flash;
        yield return Yielders.WaitForSeconds(FlashSeconds);
        skin.Shader = own;
    }
}
