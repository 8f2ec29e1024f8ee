using System.Buffers.Binary;
using System.Globalization;
using System.Security.Cryptography;

namespace Kel.Data;

/// <summary>The first 128 bits of the SHA-256 of a package's file. All zero stands for "none".</summary>
public readonly record struct PackageHash(UInt128 Value)
{
    public bool IsValid => Value != 0;

    public static PackageHash Of(ReadOnlySpan<byte> bytes) =>
        new(BinaryPrimitives.ReadUInt128BigEndian(SHA256.HashData(bytes)));

    public static bool TryParse(ReadOnlySpan<char> text, out PackageHash hash)
    {
        bool parsed = UInt128.TryParse(text, NumberStyles.AllowHexSpecifier, null, out UInt128 value);
        hash = new PackageHash(value);
        return parsed;
    }

    public override string ToString() => Value.ToString("x32");
}
