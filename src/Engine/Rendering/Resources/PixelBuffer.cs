using Memory = System.Runtime.InteropServices.NativeMemory;

namespace Kel.Engine;

/// <summary>
/// A picture's bytes on their way to the device, black and clear at first. They are many and soon of no use, and among
/// the collected objects they would stay for minutes after that; here they are gone at once.
/// </summary>
internal sealed unsafe class PixelBuffer(int length) : IDisposable
{
    private void* _bytes = Memory.AllocZeroed((nuint)length);

    ~PixelBuffer() => Free();

    /// <summary>Only for as long as the buffer is held.</summary>
    public Span<byte> Bytes => new(_bytes, _bytes is null ? 0 : length);

    public void Dispose()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    private void Free()
    {
        Memory.Free(_bytes);
        _bytes = null;
    }
}
