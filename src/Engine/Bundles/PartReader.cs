using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>Reads numbers and lists from the bytes of a part, and believes no length that the bytes cannot hold.</summary>
internal ref struct PartReader(ReadOnlySpan<byte> bytes)
{
    private ReadOnlySpan<byte> _rest = bytes;

    public readonly bool IsAtEnd => _rest.IsEmpty;

    public int Int32() => MemoryMarshal.Read<int>(Take(4));

    public string Text() => Encoding.UTF8.GetString(Take(Count(1)));

    /// <summary>A list of plain values, after its length.</summary>
    public T[] List<T>() where T : unmanaged => MemoryMarshal.Cast<byte, T>(Take(Count(Unsafe.SizeOf<T>()) * Unsafe.SizeOf<T>())).ToArray();

    /// <summary>Vectors stored as half floats.</summary>
    public Vector3[] HalfVectors() => Array.ConvertAll(List<HalfVector>(), static vector => vector.ToVector());

    /// <summary>The length of a list whose entries take at least so many bytes each.</summary>
    public int Count(int entrySize)
    {
        var count = Int32();
        return count >= 0 && (long)count * entrySize <= _rest.Length
            ? count
            : throw new InvalidDataException("A length in the asset bundle is false.");
    }

    public static void Require(bool isTrue, string what)
    {
        if (!isTrue) throw new InvalidDataException(what);
    }

    private ReadOnlySpan<byte> Take(int length)
    {
        if (length > _rest.Length) throw new InvalidDataException("A part of the asset bundle ends too early.");

        var taken = _rest[..length];
        _rest = _rest[length..];
        return taken;
    }
}

/// <summary>The counterpart of <see cref="PartReader"/>.</summary>
internal sealed class PartWriter
{
    private readonly MemoryStream _bytes = new();

    public byte[] ToArray() => _bytes.ToArray();

    public void Write(int number) => _bytes.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<int>(in number)));

    public void Write(string text) => Write<byte>(Encoding.UTF8.GetBytes(text));

    public void Write<T>(T[] list) where T : unmanaged
    {
        Write(list.Length);
        _bytes.Write(MemoryMarshal.AsBytes<T>(list));
    }

    public void WriteHalf(Vector3[] vectors) => Write(Array.ConvertAll(vectors, static vector => new HalfVector(vector)));
}

[StructLayout(LayoutKind.Sequential)]
internal readonly struct HalfVector(Vector3 vector)
{
    private readonly Half _x = (Half)vector.X, _y = (Half)vector.Y, _z = (Half)vector.Z;

    public Vector3 ToVector() => new((float)_x, (float)_y, (float)_z);
}
