namespace Kel;

public sealed class MountManger : Singleton<MountManger>
{
    public MountUIType defaultShowPageType = MountUIType.ADVANCE;
}
