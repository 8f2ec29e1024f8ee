using com.proto;

namespace Kel;

/// <summary>The line that is being typed, with the items that are linked in it.</summary>
internal sealed class ChatDraft(TextInput input)
{
    private readonly OrderedDictionary<long, GoodsInfo> addGoodsInfoList = [];

    public TextInput Field => input;

    /// <summary>The links that still stand in the text.</summary>
    public IReadOnlyList<GoodsInfo> Links
    {
        get
        {
            DropDeletedLinks();
            return addGoodsInfoList.Values;
        }
    }

    public void Clear()
    {
        addGoodsInfoList.Clear();
        Field.Value = "";
    }

    /// <summary>Empties the field for the next line, which the player may type at once.</summary>
    public void BeginNext()
    {
        addGoodsInfoList.Clear();
        Field.BeginNext();
    }

    /// <summary>False when there is no room for it. Typing goes on behind it.</summary>
    public bool Append(string text)
    {
        bool fits = Field.Value.Length + text.Length <= ChatManagerNew.LongestInput;
        if (fits) Field.Value += text;
        Field.Focus();
        return fits;
    }

    public bool Append(EmojiTemplate emoji) => Append(emoji.q_analysis.Split(',')[0]);

    /// <summary>Items of one kind are told apart by the lowest free number.</summary>
    public bool Append(Goods goods)
    {
        var link = new GoodsInfo { id = goods.ID, modelId = goods.goodindex, addition = Describe(goods) };
        while (Links.Any(other => other.modelId == link.modelId && other.count == link.count)) link.count++;
        return ChatManagerNew.LinkText(link) is { } text && Append(text) && addGoodsInfoList.TryAdd(link.id, link);
    }

    private void DropDeletedLinks()
    {
        for (int i = addGoodsInfoList.Count - 1; i >= 0; i--)
        {
            if (!Field.Value.Contains(ChatManagerNew.LinkText(addGoodsInfoList.GetAt(i).Value)!))
                addGoodsInfoList.RemoveAt(i);
        }
    }

    private static string Describe(Goods goods)
    {
        IEnumerable<string> entries = goods.BaseAddon.Select(static addon => $"0:{addon.type},{addon.max}-{addon.min}")
            .Concat((goods.recastInfoData.curAtt ?? []).Select(static recast => $"1:{recast.type},{recast.value}-{recast.value}"));
        return $"{string.Join(';', entries)}/{goods.GetAttackValue()}";
    }
}
