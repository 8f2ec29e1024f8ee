/*
 * Holds auction house names as plain rows keyed by q_id, with no lookup beyond what the table base
 * offers.
 */
namespace Kel;

/// <summary>A name entry of the auction house.</summary>
[ConfigStructAttr]
public sealed class AuctionTemplate : ITemplate<int>
{
    public int q_id;
    public int q_bianhao;
    public string q_name = "";
    public int q_namexiao;
    public string q_namemiaos = "";

    public int GetKey() => q_id;
}

public sealed class AuctionTemplateData : TemplateDict<int, AuctionTemplate>;
