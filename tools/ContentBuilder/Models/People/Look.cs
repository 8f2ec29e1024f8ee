namespace Kel.ContentBuilder.Models;

internal enum Sex { Male, Female }

internal enum Hairdo { Topknot, Ponytail, Loops, Loose, Bun, Braids, Wild, Elder }

internal enum Eyes { Calm, Keen, Gentle, Smiling, Old }

internal enum Beard { None, Moustache, Short, Long }

/// <summary>
/// The settings of a person's recipe. A dress is two robe colours, a sash, a trim and one bright accent.
/// </summary>
internal sealed class Look(Recipe recipe)
{
    public bool Female { get; } = recipe.Choice<Sex>("sex") == Sex.Female;
    public uint Skin { get; } = recipe.Color("skin", recipe.Choice<Sex>("sex") == Sex.Female ? 0xffe4d2u : 0xfcdac0u);
    public uint Hair { get; } = recipe.Color("hair", 0x342c3c);
    public uint Iris { get; } = recipe.Color("iris", 0x7a5038);

    /// <summary>The flower painted on the brow; black for none.</summary>
    public uint Mark { get; } = recipe.Color("mark", 0);

    public uint Robe { get; } = recipe.Color("robe", 0xf4f3ee);

    /// <summary>What the robe fades to at the hem; this keeps a figure readable from afar.</summary>
    public uint Hem { get; } = recipe.Color("hem", 0x3f86b8);

    public uint Inner { get; } = recipe.Color("inner", 0xfaf6ee);
    public uint Sash { get; } = recipe.Color("sash", 0x2b5f93);
    public uint Trim { get; } = recipe.Color("trim", 0xe2b458);
    public uint Accent { get; } = recipe.Color("accent", 0x7fe0e0);
    public Hairdo Hairdo { get; } = recipe.Choice<Hairdo>("hairdo");
    public Eyes Eyes { get; } = recipe.Choice<Eyes>("eyes");
    public Beard Beard { get; } = recipe.Choice<Beard>("beard");

    /// <summary>0 is tight, 1 hangs to the knee.</summary>
    public float Sleeve { get; } = recipe.Number("sleeve", .8f);

    /// <summary>The length of the outer skirt: 0.5 to the knee, 1 to the ankle.</summary>
    public float Skirt { get; } = recipe.Number("skirt", .9f);

    /// <summary>The length of the closed skirt below it; with 0 the trousers show.</summary>
    public float Petticoat { get; } = recipe.Number("petticoat", 1);

    /// <summary>The length of the petals that lie over the hips.</summary>
    public float Petals { get; } = recipe.Number("petals", 0);

    public float Bulk { get; } = recipe.Number("bulk", 1);
    public bool Mantle { get; } = recipe.Flag("mantle");
    public bool Ribbons { get; } = recipe.Flag("ribbons");
}
