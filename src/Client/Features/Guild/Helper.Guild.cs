/*
 * Turns a guild post into its name through a text id; any other post asks for text 0.
 */
using com.proto;

namespace Kel;

public sealed partial class Helper
{
    public static string GetPostNameByUnionPost(UnionPost post) => Text(post switch
    {
        UnionPost.UNIONBADGE => 727009,
        UnionPost.UNIONPROBADGE => 727083,
        UnionPost.UNIONELDER => 727084,
        UnionPost.UNIONMEMBER => 727085,
        _ => 0,
    });
}
