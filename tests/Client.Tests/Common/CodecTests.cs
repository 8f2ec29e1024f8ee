/*
 * Checks the checksum, Base64, cipher and LZW code against known values or by undoing what was
 * done. The LZW cases share Decode, which packs codes into a bit stream and gives it to a new
 * decoder, so no table carries over between cases. The packet case has to go on with the key that
 * EncryptDES changes by reference.
 */
using System.Text;

namespace Kel.Tests;

public sealed class CodecTests
{
    [Fact]
    public void Standard_forms_give_their_published_values()
    {
        // The length 9 keeps the trailing xx out of the sum.
        CRC.DataCrc32("123456789xx"u8.ToArray(), 9, out uint crc);
        Assert.Equal(0xCBF43926, crc);
        // One byte per character: ÿ goes in as FF, where UTF-8 would give w78=.
        Assert.Equal(["YWJj", "YQ==", "/w=="], new[] { "abc", "a", "ÿ" }.Select(Base64.encode));

        MyRC5Key key = MyRC5.RC5_32_set_key(Convert.FromHexString("915F4619BE41B2516355A50110A9CE91"));
        byte[] block = Convert.FromHexString("0021A5DBEE154B8F6D");
        // The 1 is an offset: the leading 00 stays as it is and the eight bytes after it are
        // enciphered.
        MyRC5.RC5_32_encrypt(ref block, 1, key);
        Assert.Equal("00F7C013AC5B2B8952", Convert.ToHexString(block));
        MyRC5.RC5_32_decrypt(ref block, 1, key);
        Assert.Equal("0021A5DBEE154B8F6D", Convert.ToHexString(block));
    }

    /// <summary>
    /// 256 empties the table and 257 ends the stream. In the second case 260 comes before its entry
    /// exists, so it means the previous text plus its own first letter: a, b, ab, aba. The third
    /// case needs four bytes and has room for three; the fourth names 259 while 258 is the next
    /// free entry.
    /// </summary>
    [Theory]
    [InlineData(new[] { 97, 98, 256, 99, 257 }, 9, "abc")]
    [InlineData(new[] { 256, 97, 98, 258, 260, 257 }, 9, "abababa")]
    [InlineData(new[] { 97, 98, 258, 257 }, 3, "-1")]
    [InlineData(new[] { 97, 259, 259, 259, 257 }, 9000, "-3")]
    public void Lzw_streams(int[] codes, uint room, string expected)
    {
        byte[] output = Decode(codes.Select(code => (code, 9)), room, out int count);
        Assert.Equal(expected, count < 0 ? $"{count}" : Encoding.ASCII.GetString(output, 0, count));
    }

    [Fact]
    public void Lzw_codes_grow_to_twelve_bits_and_no_further()
    {
        // Single bytes only: each but the first adds an entry.
        int[] bytes = [.. Enumerable.Range(0, 5000).Select(i => i * 7 % 256)];
        // The width must hold the entry that this code adds, 257 + i: at i = 255 that is 512, so
        // ten bits start there.
        var codes = bytes.Append(LZW.CODE_EOF).Select((code, i) => (code, Math.Clamp(BitOperations.Log2((uint)(257 + i)) + 1, 9, 12)));
        byte[] output = Decode(codes, 6000, out int count);
        Assert.Equal(bytes, output.Take(count).Select(value => (int)value));
    }

    [Fact]
    public void A_scrambled_packet_can_be_read_back()
    {
        byte[] packet = [1, 2, 3, 4, 5];
        uint key = 1;
        DES.EncryptDES(ref packet, ref key);
        Assert.Equal((16, 2745024u), (packet.Length, key));

        DES.DecryptDES(packet);
        // Deciphering leaves a mask on the data: the first word is XORed with the new key, the
        // second with the key plus KeyStep.
        byte[] data = [.. BitConverter.GetBytes(BitConverter.ToUInt32(packet, 8) ^ key),
            .. BitConverter.GetBytes(BitConverter.ToUInt32(packet, 12) ^ (key + DES.KeyStep))];
        Assert.Equal([1, 2, 3, 4, 5, DES.Fill, DES.Fill, DES.Fill], data);
        Assert.Equal((CRC.GetCrc32(data, 8) ^ key, key), CipherBlock.Read(packet));

        byte[] blocks = [1, 2, 3, 4, 5, 6, 7, 8, 9];
        // Size 2 takes in two of the nine bytes; the result still spans sixteen, with Fill up to
        // the eighth and zeros after.
        DES.SecondEncryptDES(ref blocks, ref key, size: 2);
        DES.DecryptDES(blocks);
        Assert.Equal([1, 2, .. Enumerable.Repeat(DES.Fill, 6), .. new byte[8]], blocks);
    }

    private static byte[] Decode(IEnumerable<(int Code, int Bits)> codes, uint room, out int count)
    {
        // Lowest bit first; a last chunk of fewer than eight bits leaves the high bits zero.
        byte[] stream = [.. codes.SelectMany(each => Enumerable.Range(0, each.Bits).Select(bit => each.Code >> bit & 1))
            .Chunk(8).Select(bits => (byte)bits.Select((bit, place) => bit << place).Sum())];
        var decoder = new LZW();
        decoder.SetEncoderData(stream, (uint)stream.Length);
        return decoder.lzw_decode(new byte[room], room, out count);
    }
}
