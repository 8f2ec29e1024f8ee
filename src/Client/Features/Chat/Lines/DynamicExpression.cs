namespace Kel;

/// <summary>
/// Plays the frames of an emoji on the sprite of its object. Switched off and on, it goes on where it stopped.
/// </summary>
public sealed class DynamicExpression : Component
{
    private string[] ExpressionNameList = [];
    private float frameTime;
    private int index;
    private float _untilNext;

    /// <summary>Shows an emoji on a sprite that may have shown another, moving or not.</summary>
    public static void Show(SceneObject sprite, EmojiTemplate emoji, bool animated = true)
    {
        sprite.Get<DynamicExpression>()?.Enabled = false;
        sprite.Get<Sprite>()!.SpriteName = emoji.q_icon;
        if (animated && emoji.q_expression != "")
            sprite.GetOrAdd<DynamicExpression>().SetExpression(emoji.q_expression, emoji.q_frameTime);
    }

    /// <param name="names">The frames' sprites, joined by "_".</param>
    public void SetExpression(string names, float seconds)
    {
        ExpressionNameList = names.Split('_');
        frameTime = seconds;
        index = 0;
        Enabled = true;
        UpdateExpression();
    }

    public override void Update()
    {
        _untilNext -= Time.UnscaledDeltaTime;
        if (_untilNext <= 0 && ExpressionNameList.Length > 0) UpdateExpression();
    }

    private void UpdateExpression()
    {
        Get<Sprite>()!.SpriteName = ExpressionNameList[index];
        index = (index + 1) % ExpressionNameList.Length;
        _untilNext = frameTime;
    }
}
