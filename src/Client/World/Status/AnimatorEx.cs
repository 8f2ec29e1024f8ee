namespace Kel;

public static class AnimatorEx
{
    /// <summary>Fades to a state also in the middle of another fade, which ends where it is.</summary>
    /// <param name="transitionDuration">A share of the new state's length.</param>
    public static void ForceCrossFade(this Animator animator, string stateName, float transitionDuration, float normalizedTime = 0) =>
        animator.CrossFade(stateName, transitionDuration, normalizedTime);
}
