namespace Kel;

public sealed partial class Helper
{
    private readonly CellRequests _cellsOnTheirWay = new();
}
