/*
 * Reads a FlatBuffers file in place: a table is only the file's memory and a position in it. Find
 * turns a field's number into a position through the table's list of offsets, Follow takes the
 * relative jump stored at a position, and the readers are built from these two.
 */
using System.Runtime.InteropServices;
using System.Text;

namespace ContentBuilder.FaceTracking;

/// <summary>One table of a FlatBuffers file. A field that was not written reads as empty.</summary>
internal readonly struct FlatTable(ReadOnlyMemory<byte> file, int position)
{
    private ReadOnlySpan<byte> File => file.Span;

    public static FlatTable Root(ReadOnlyMemory<byte> file) => new(file, MemoryMarshal.Read<int>(file.Span));

    public T Get<T>(int field) where T : unmanaged => Find(field) is > 0 and var at ? MemoryMarshal.Read<T>(File[at..]) : default;

    public FlatTable Table(int field) => new(file, Follow(Find(field)));

    public string Text(int field) => Encoding.UTF8.GetString(Values<byte>(field));

    public ReadOnlySpan<T> Values<T>(int field) where T : unmanaged
    {
        if (Find(field) is not (> 0 and var at)) return [];

        // A vector is a count of elements, not of bytes, in four bytes, and then the elements.
        var vector = Follow(at);
        var count = MemoryMarshal.Read<int>(File[vector..]);
        return MemoryMarshal.Cast<byte, T>(File[(vector + sizeof(int))..])[..count];
    }

    public FlatTable[] Tables(int field)
    {
        var offsets = Values<int>(field);
        if (offsets.Length == 0) return [];

        var first = Follow(Find(field)) + sizeof(int);
        var tables = new FlatTable[offsets.Length];
        // Each offset counts from its own slot, not from the start of the vector.
        for (var i = 0; i < tables.Length; i++) tables[i] = new(file, first + i * sizeof(int) + offsets[i]);
        return tables;
    }

    private int Follow(int at) => at + MemoryMarshal.Read<int>(File[at..]);

    private int Find(int field)
    {
        var fields = position - MemoryMarshal.Read<int>(File[position..]);
        // Two 16-bit sizes come first, so field 3 has its entry at 4 + 3 * 2 = byte 10.
        var entry = 2 * sizeof(ushort) + field * sizeof(ushort);
        // The list may end before the fields that were not written.
        if (entry >= MemoryMarshal.Read<ushort>(File[fields..])) return 0;

        var offset = MemoryMarshal.Read<ushort>(File[(fields + entry)..]);
        return offset == 0 ? 0 : position + offset;
    }
}
