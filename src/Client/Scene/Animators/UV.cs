namespace Kel;

/// <summary>Plays a sprite sheet on its object's renderer, from left to right and from the top down.</summary>
public sealed class UV : Component
{
    // The frames' widths don't add up to exactly 1.
    private const float Slack = 0.01f;

    private static readonly int MainWindow = Material.WindowId("_MainTex");

    /// <summary>Frames a second.</summary>
    public float scrollSpeed = 5;
    public float countX = 4;
    public float countY = 4;

    private float tempTime = 1;
    private float offsetX;
    private float offsetY;

    private Vector2 SingleTexSize => new(1 / countX, 1 / countY);

    public override void Start() => ReStart();

    public void ReStart()
    {
        offsetX = 0;
        offsetY = 1 - SingleTexSize.Y;
        tempTime = 1;
        Apply();
    }

    public override void Update()
    {
        tempTime -= Time.DeltaTime * scrollSpeed;
        if (tempTime >= 0) return;

        tempTime = 1;
        offsetX += SingleTexSize.X;
        if (offsetX > 1 - Slack)
        {
            offsetX = 0;
            offsetY -= SingleTexSize.Y;
        }

        if (offsetY < -Slack) offsetY = 1 - SingleTexSize.Y;
        Apply();
    }

    private void Apply() =>
        Get<ObjectRenderer>()?.Material?.SetTextureWindow(MainWindow, SingleTexSize, new Vector2(offsetX, offsetY));
}
