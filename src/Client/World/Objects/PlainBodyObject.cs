namespace Kel;

/// <summary>A map object whose model has only feet, a middle and a top to hang things on.</summary>
public abstract class PlainBodyObject : MapObject
{
    private BodyPoint? bodyPoint;

    public override void OnModelLoadSuccess(SceneObject? go)
    {
        bodyPoint = go?.Get<BodyPoint>();
        bodyPoint?.InitBind(null, go!);
        base.OnModelLoadSuccess(go);
    }

    public override SceneObject GetBindPos(int bindType)
    {
        SceneObject? point = bindType switch
        {
            BindPoints.Down or BindPoints.Feet => bodyPoint?.Down,
            BindPoints.Up => bodyPoint?.Up,
            BindPoints.Medium => bodyPoint?.Medium,
            _ => null,
        };
        return point.Exists() ? point : Object;
    }
}
