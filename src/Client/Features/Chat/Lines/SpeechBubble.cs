namespace Kel;

/// <summary>
/// Arranges a portrait at one side of a line, and beside it a bubble around the line's pieces, with its
/// tail to the portrait.
/// </summary>
/// <param name="bubble">Has its pivot in its top left corner.</param>
/// <param name="padding">The bubble's size around a text of one row and no width.</param>
internal sealed class SpeechBubble(Sprite bubble, SceneObject head, ChatPieces pieces, float lineWidth, Vector2 padding, float rowPitch)
{
    private const float HeadSize = 56;
    private const float FromEdge = 64;
    private const float Tail = 8;

    public Sprite Sprite => bubble;

    public void SetShown(bool shown)
    {
        bubble.SetActiveScale(shown);
        head.SetActiveScale(shown);
    }

    /// <summary>Answers with the height of the whole line.</summary>
    public float Place(ChatLayout layout, bool onRight, float top)
    {
        bubble.Size = padding + new Vector2(layout.Width, layout.LastRow * rowPitch);
        bubble.Flip = onRight ? Flip.Horizontal : Flip.None;
        float left = onRight ? lineWidth - FromEdge - bubble.Width : FromEdge;
        bubble.Object.LocalPosition = new Vector3(left, -top, 0);
        head.LocalPosition = new Vector3(onRight ? lineWidth - FromEdge / 2 : FromEdge / 2, -HeadSize / 2 - 2, 0);
        pieces.MoveTo(left + (padding.X + (onRight ? -Tail : Tail)) / 2, -top - padding.Y / 2);
        return top + bubble.Height;
    }

    /// <summary>Where a header of that width starts, so that it is flush with the bubble.</summary>
    public float StartOfHeader(float width, bool onRight) =>
        onRight ? lineWidth - FromEdge - Tail - width : FromEdge + Tail;
}
