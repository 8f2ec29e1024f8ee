/*
 * Ties the text ids that are written as constants in code to the rows of the shipped language
 * table. Both tests start the client, which loads that table, then walk the assemblies by
 * reflection and let NamesText decide by naming convention which constants are text ids. A new id
 * that follows the convention is therefore covered without a change here.
 */
using System.Reflection;
using kel.core;

namespace Kel.Tests;

public sealed class NamedTextTests : ClientTest
{
    /// <summary>A text id is named by a member of an enum "…Text" or "…Texts", or by a constant "…Text".</summary>
    [Fact]
    public void Every_named_text_has_its_row()
    {
        StartClient();
        FieldInfo[] named = [.. new[] { typeof(ITemplate), typeof(GameApp), typeof(LocalServer.GameServer) }
            .SelectMany(type => type.Assembly.GetTypes())
            .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
            .Where(field => field.IsLiteral && field.GetRawConstantValue() is int and not 0 && NamesText(field))];

        // Without this, a convention that matches nothing would let the test pass.
        Assert.NotEmpty(named);
        string[] missing = [.. named
            .Where(field => LanguageTemplateData.FindTemplate((int)field.GetRawConstantValue()!) is null)
            .Select(field => $"{field.DeclaringType!.Name}.{field.Name} = {field.GetRawConstantValue()}")];
        Assert.True(missing.Length == 0, $"No row for:\n{string.Join('\n', missing)}");
    }

    /// <summary>Tips and mails are filled by "%s". The gain of experience is neither: the client formats it.</summary>
    [Fact]
    public void No_text_of_the_server_has_a_numbered_marker()
    {
        StartClient();
        Assert.Equal(["LevelText.ExpGained"], typeof(LocalServer.GameServer).Assembly.GetTypes()
            .Where(type => type.IsEnum)
            .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.Public).Where(NamesText))
            .Where(field => LanguageTemplateData.FindTemplate((int)field.GetRawConstantValue()!)?.value.Contains("{0}") == true)
            .Select(field => $"{field.DeclaringType!.Name}.{field.Name}"));
    }

    /// <summary>
    /// For an enum the name of the type decides, so all its members count; elsewhere the field's
    /// own name does.
    /// </summary>
    private static bool NamesText(FieldInfo field) => field.DeclaringType is { IsEnum: true, Name: var name }
        ? name.EndsWith("Text", StringComparison.Ordinal) || name.EndsWith("Texts", StringComparison.Ordinal)
        : field.Name.EndsWith("Text", StringComparison.Ordinal);
}
