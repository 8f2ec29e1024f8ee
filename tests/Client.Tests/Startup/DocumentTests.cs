/*
 * Checks how data is turned into text and files and back: JSON, XML records, enciphered files,
 * hashes and deep copies. Most tests make a round trip or compare with a fixed result, and the
 * rest feed in broken input or an unusable key and expect null, false or an exception. Files go
 * into the test's own folder.
 */
using System.Collections;
using System.Security.Cryptography;

namespace Kel.Tests;

public sealed class DocumentTests : EngineTest
{
    /// <summary>
    /// In the first case an empty element, trailing commas and the text after the document are
    /// skipped, and -2.5e1 becomes -25. In the second the unknown escape \q is dropped, and é is
    /// written as an escape.
    /// </summary>
    [Theory]
    [InlineData("""{"a": [1,,-2.5e1, {"b": null},]} ignored""", """{"a":[1, -25, {"b":null}]}""")]
    [InlineData("""["x\u0041\q\n", "é\"", true]""", """["xA\n", "\u00e9\"", true]""")]
    public void Json_is_read_leniently_and_written_plainly(string read, string written) =>
        Assert.Equal(written, MyJson.jsonEncode(MyJson.jsonDecode(read)));

    /// <summary>
    /// Positions count from 0: in the first text, 5 is the digit where a colon was due. For the two
    /// unfinished texts it is their length, 6 and 3.
    /// </summary>
    [Theory]
    [InlineData("""{"a" 1}""", 5)]
    [InlineData(".5", 0)]
    [InlineData("""["open""", 6)]
    [InlineData("[[[", 3)]
    public void Broken_json_says_where(string json, int position)
    {
        Assert.Null(MyJson.jsonDecode(json));
        Assert.Equal((false, position), (MyJson.lastDecodeSuccessful(), MyJson.getLastErrorIndex()));
    }

    [Fact]
    public void Json_refuses_what_it_cannot_hold()
    {
        // Unlimited recursion would overflow the stack here, which ends the whole .NET process
        // instead of failing one test.
        Assert.Null(MyJson.jsonDecode(new string('[', 100_000)));
        Assert.Null(MyJson.jsonEncode(new ArrayList { new RewardData() }));
    }

    [Fact]
    public void Xml_records_come_back_from_text_file_and_address()
    {
        // The angle brackets in the name have to be escaped to survive in XML.
        var server = new LastSmallServer { id = 12, name = "灯引<渡口>" };
        MyXML.SaveXml(server, Folder["server.xml"]);

        Assert.Equivalent(server, MyXML.LoadData<LastSmallServer>(MyXML.GetData(server)));
        Assert.Equivalent(server, MyXML.LoadXml<LastSmallServer>(Folder["server.xml"]));
        Assert.Equivalent(server, MyXML.LoadXml<LastSmallServer>("file://" + Folder["server.xml"]));
        // A document of another type gives null, just like a missing file, and not an exception.
        Assert.Null(MyXML.LoadXml<GameConfigure>(Folder["server.xml"]));
        Assert.Null(MyXML.LoadXml<LastSmallServer>(Folder["missing.xml"]));
    }

    [Fact]
    public void Enciphered_records_come_back_and_old_plain_ones_are_still_read()
    {
        Assert.True(MyFile.SaveFileEncryption("密码"u8.ToArray(), Folder["record"]));

        Assert.NotEqual("密码", File.ReadAllText(Folder["record"]));
        Assert.Equal("密码", MyFile.LoadFile(Folder["record"], isEncryption: true)?.ReadToEnd());
        Assert.All(["", "密码 secret"], text => Assert.Equal(text, Helper.DecryptDES(Helper.EncryptDES(text))));
        // "abcd" is also well-formed Base64, so its form alone must not make it count as
        // enciphered.
        Assert.All(["<plain/>", "abcd"], text => Assert.Equal(text, Helper.DecryptDES(text)));
    }

    [Fact]
    public void With_an_unusable_key_nothing_is_stored_in_clear()
    {
        Logged.Allow("can't be saved");
        string[] settings = ["KEL_TEXT_KEY", "KEL_DATA_KEY"];
        try
        {
            Array.ForEach(settings, name => Environment.SetEnvironmentVariable(name, "#2#"));

            Assert.Throws<CryptographicException>(() => Helper.EncryptDES("secret"));
            Assert.False(MyFile.SaveFileEncryption([1], Folder["record"]) || File.Exists(Folder["record"]));
        }
        finally
        {
            // Environment variables belong to the whole process, so they are removed even if an
            // assertion fails.
            Array.ForEach(settings, name => Environment.SetEnvironmentVariable(name, null));
        }
    }

    [Fact]
    public void Hashes_match_their_published_values()
    {
        File.WriteAllText(Folder["abc"], "abc");
        string full = new('x', 64);

        Assert.Equal(0xca2e9442, Helper.GetHash32("a"));
        // Only the first 64 characters count, so whatever follows them leaves the hash unchanged.
        Assert.Equal(Helper.GetHash64(full), Helper.GetHash64(full + "ignored"));
        Assert.Equal(7197, Helper.GetPort("AB"));
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", Helper.GameServerMD5("abc"));
        // The local form is the middle 16 digits of the full MD5 above, without the first and last
        // eight.
        Assert.Equal("3cd24fb0d6963f7d", Helper.GetLocalMD5(Folder["abc"]));
    }

    [Fact]
    public void A_deep_copy_shares_nothing_but_keeps_what_was_shared_inside()
    {
        // The same object stands in the list twice, so the copy must also hold one object twice,
        // not two equal ones.
        var reward = new RewardData { rewardNum = 3 };
        List<RewardData> copy = Helper.DeepCopy(new List<RewardData> { reward, reward });

        Assert.NotSame(reward, copy[0]);
        Assert.Same(copy[0], copy[1]);
        Assert.Equal(3, copy[0].rewardNum);
    }
}
