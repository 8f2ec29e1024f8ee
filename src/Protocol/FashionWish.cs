namespace Kel;

/// <summary>What a client asks of the cabinet of looks.</summary>
public enum FashionWish
{
    Unlock = 1,
    CabinetData = 2,
    Buy = 3,
    Wear = 4,
    TakeOff = 5,
    RaiseCabinet = 6,
}
