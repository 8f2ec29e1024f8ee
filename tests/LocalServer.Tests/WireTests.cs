/*
 * Checks the wire format in two ways: fixed records against known bytes, and each record class by
 * a round trip through Wire.Encode and Wire.Merge. The fixed bytes are needed because a round trip
 * alone would pass a mistake that encoder and decoder share. Other tests hold decoding of bad
 * input to bounded memory and pin the login digest.
 */
using System.Collections;
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class WireTests
{
    /// <summary>
    /// Signs depend on the member: state -1 is zigzagged to 01, while direction -90 is
    /// sign-extended to ten bytes. A member left unset writes nothing, but isOnline set to false
    /// writes 1800.
    /// </summary>
    public static TheoryData<IRecord, string> Bodies => new()
    {
        { new Login_HeartBeatMessage { systime = 300, offsettime = 8 }, "18AC022008" },
        { new Login_HeartBeatMessage { msgID = Protos_Login.ReqReconnect }, "08DAA20F" },
        { new ServerInfo { name = "a", zonename = "", state = -1 }, "1A01612801" },
        { new AbsInfo { direction = -90, position = new() { x = 1 } }, "1A050D0000803F20A6FFFFFFFFFFFFFFFF01" },
        { new ReqRelationListMessage(), "" },
        { new ReqRelationListMessage { isOnline = false }, "1800" },
        { new Login_ReqGameListMessage { ids = { 2, 0, 1 } }, "180218001801" },
    };

    [Theory, MemberData(nameof(Bodies), DisableDiscoveryEnumeration = true)]
    public void Bodies_have_the_standard_bytes(IRecord record, string hex) =>
        Assert.Equal(hex, Convert.ToHexString(Wire.Encode(record)));

    [Fact]
    public void Packed_lists_are_read_and_unknown_fields_survive()
    {
        // 1A 02 05 07 is field 3 as one block of two bytes, and 78 09 is field 15 holding 9.
        // Encoding repeats tag 18 for each id and puts the unknown field last.
        var message = Wire.Decode<Login_ReqGameListMessage>(Convert.FromHexString("1A020507" + "7809"));
        Assert.Equal([5u, 7u], message.ids);
        Assert.Equal("180518077809", Convert.ToHexString(Wire.Encode(message)));
    }

    [Theory]
    [InlineData("7B", 16_000)] // groups of an unknown field, each inside the last
    [InlineData("12F0FFFFFF03", 1)] // a text that claims a gigabyte
    [InlineData("7AF0FFFFFF03", 1)] // an unknown field that does
    public void A_small_hostile_body_costs_neither_the_stack_nor_the_memory(string hex, int times)
    {
        // 7B opens a group of field 15, so 16,000 of them nest that deep. An overflowing stack
        // would end the process, which ThrowsAny could not catch.
        byte[] body = Convert.FromHexString(string.Concat(Enumerable.Repeat(hex, times)));
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.ThrowsAny<Exception>(() => Wire.Decode<Login_ReqTokenLoginMessage>(body));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 16 << 20);
    }

    [Fact]
    public void Every_field_of_every_class_comes_back_as_it_was_sent()
    {
        int count = 0;
        foreach (Type type in Samples.Classes<IRecord>())
        {
            // The callback gives -1, -2, -3 and so on across all classes, so a number that lands
            // in the wrong field changes the text.
            var sent = (IRecord)Samples.Filled(type, () => -++count);
            IRecord received = Wire.Merge(Wire.Encode(sent), (IRecord)Activator.CreateInstance(type)!);
            Assert.Equal(Text(sent), Text(received));
        }
    }

    [Fact]
    public void The_proof_is_the_digest_of_channel_time_device_and_key() => Assert.Equal(
        "74660e0c4dbcc3a31f692ada6fb0b40a",
        LoginProof.Compute(new Login_ReqTokenLoginMessage { channel = "100", servertime = -5, imei = "device" }, "key"));

    private static string Text(object? value) => value switch
    {
        IRecord => $"({string.Join(' ', value.GetType().GetProperties().Select(field => $"{field.Name}={Text(field.GetValue(value))}"))})",
        IList list => $"[{string.Join(' ', list.Cast<object>().Select(Text))}]",
        _ => $"{value}",
    };
}
