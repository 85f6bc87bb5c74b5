/*
 * Finds the parts of a JPEG, PNG, RIFF, MP3 or film file that tell of its making, and copies the
 * file without them. Find looks at the first bytes and picks a walker for the format, which lazily
 * yields Change records: a stretch of the file and what is written in its place. IsIn stops at the
 * first of them, while CopyWithout applies them in one pass. That pass relies on each walker
 * yielding its changes in file order and without overlap.
 */
using System.Buffers.Binary;
using System.Text;
using SkiaSharp;

namespace LocalServer.Media;

/// <summary>
/// What cameras and programs write beside picture and sound: where a file was made, with what, by whom (GPS, EXIF, XMP, ID3 and their
/// like). How a photo is to be turned stays, and so do its colours.
/// </summary>
public static class MediaMetadata
{
    private const int BLOCK = 1 << 16;

    /// <summary>
    /// Latin-1 beginnings of the JPEG program segments that stay; the longest has 12 characters,
    /// which is as much as FindInJpeg reads to compare.
    /// </summary>
    private static readonly string[] NEEDED_IN_JPEG = ["JFIF\0", "ICC_PROFILE\0", "Adobe"];
    private static readonly string[] UNNEEDED_IN_PNG = ["tEXt", "zTXt", "iTXt", "tIME", "eXIf"];
    private static readonly string[] UNNEEDED_IN_RIFF = ["EXIF", "XMP ", "_PMX", "id3 ", "ID3 ", "bext", "iXML"];
    private static readonly string[] FIRST_IN_FILM = ["ftyp", "moov", "mdat", "wide", "free", "skip"];

    /// <summary>A part of a file that gives way to these bytes and as many zeros.</summary>
    private sealed record Change(long Position, long Length, byte[] Bytes, long Zeros = 0);

    public static bool IsIn(string path)
    {
        using var file = File.OpenRead(path);
        return Find(file).Any();
    }

    public static void CopyWithout(string path, Stream target)
    {
        // Two streams, because Find is still walking while the copy goes on: the walkers move the
        // position of one, and the other remembers how far the copy has come.
        using var file = File.OpenRead(path);
        using var content = File.OpenRead(path);
        foreach (var change in Find(file))
        {
            // Copies what is untouched since the last change. A change that began before the end
            // of the last one would make this negative and throw.
            Copy(change.Position - content.Position);
            target.Write(change.Bytes);
            // Zeros go out in blocks, so a large blanked part never needs an array of its own
            // size; 70000 zeros become 65536 and 4464.
            for (var left = change.Zeros; left > 0; left -= BLOCK) target.Write(new byte[Math.Min(left, BLOCK)]);
            content.Position = change.Position + change.Length;
        }
        content.CopyTo(target);

        void Copy(long length)
        {
            var block = new byte[Math.Min(length, BLOCK)];
            for (var left = length; left > 0; left -= block.Length)
            {
                var part = block.AsSpan(0, (int)Math.Min(left, block.Length));
                content.ReadExactly(part);
                target.Write(part);
            }
        }
    }

    /// <summary>
    /// Goes by content and not by the file's extension. An unknown or empty file yields no changes,
    /// so it is copied whole.
    /// </summary>
    private static IEnumerable<Change> Find(FileStream file)
    {
        var start = Read(file, 0, 12);
        if (start is [0xFF, 0xD8, ..]) return FindInJpeg(file);
        if (NameAt(start, 0) == "\u0089PNG") return FindInPng(file);
        if (NameAt(start, 0) == "RIFF") return FindInRiff(file);
        // Films begin with a box whose first four bytes are its length, so the name to look for
        // stands at 4.
        if (FIRST_IN_FILM.Contains(NameAt(start, 4))) return FindInFilm(file, 0, file.Length, parent: "");
        return start is [(byte)'I', (byte)'D', (byte)'3', ..] or [0xFF, >= 0xE0, ..] ? FindInMp3(file, start) : [];
    }

    private static IEnumerable<Change> FindInJpeg(FileStream file)
    {
        const int endOfImage = 0xD9, firstOfPrograms = 0xE0, lastOfPrograms = 0xEF, comment = 0xFE;

        // The turn is saved first, as a new EXIF segment right behind the two opening bytes; the
        // old EXIF is dropped by the loop below with the other program segments.
        using (var codec = SKCodec.Create(file.Name))
            if (codec?.EncodedOrigin is { } turn and not SKEncodedOrigin.TopLeft) yield return new Change(2, 0, DescribeTurn(turn));

        for (long position = 2; FindMarker(file, position) is var (marker, data);)
        {
            // Phones hide films and second pictures behind the end.
            if (marker == endOfImage && data < file.Length) yield return new Change(data, file.Length - data, []);
            if (marker == endOfImage || Read(file, data, 2) is not { Length: 2 } size) yield break;

            var length = BinaryPrimitives.ReadUInt16BigEndian(size);
            // Only program segments and comments can go; tables, frames and scans are needed,
            // whatever they contain.
            var isNeeded = marker is not (>= firstOfPrograms and <= lastOfPrograms or comment)
                || Encoding.Latin1.GetString(Read(file, data + 2, 12)) is var part
                && NEEDED_IN_JPEG.Any(name => part.StartsWith(name, StringComparison.Ordinal));
            // The length counts its own two bytes but not the marker. With data at 4 and a length
            // of 16 the next segment is sought from 20, and the change covers 18 bytes from 2.
            position = Math.Min(data + length, file.Length);
            if (!isNeeded) yield return new Change(data - 2, position - data + 2, []);
        }
    }

    /// <summary>Skips what is compressed, where 0xFF is followed by 0 or by a mark to restart from.</summary>
    private static (int Marker, long Data)? FindMarker(FileStream file, long position)
    {
        file.Position = position;
        for (int last = 0, value = file.ReadByte(); value >= 0; last = value, value = file.ReadByte())
        {
            // Repeated 0xFF before a marker is padding: in FF FF E1 the second is passed over and
            // E1 is reported, with the position just behind it.
            if (last == 0xFF && value is not (0 or 0xFF or >= 0xD0 and <= 0xD7)) return (value, file.Position);
        }
        return null;
    }

    /// <summary>The smallest EXIF that says it.</summary>
    private static byte[] DescribeTurn(SKEncodedOrigin turn) =>
    [
        0xFF, 0xE1, 0, 34, .. "Exif\0\0"u8, .. "MM\0*\0\0\0\u0008"u8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, (byte)turn, 0, 0, 0, 0, 0, 0,
    ];

    private static IEnumerable<Change> FindInPng(FileStream file)
    {
        // Length, name and checksum take four bytes each. The checksum covers its own chunk alone,
        // so taking out whole chunks leaves the others valid.
        const int frame = 12;

        for (long position = 8; Read(file, position, 8) is { Length: 8 } head;)
        {
            var next = position + frame + BinaryPrimitives.ReadUInt32BigEndian(head);
            if (next > file.Length) yield break;
            if (UNNEEDED_IN_PNG.Contains(NameAt(head, 4))) yield return new Change(position, next - position, []);
            position = next;
        }
    }

    private static IEnumerable<Change> FindInRiff(FileStream file)
    {
        for (long position = 12; Read(file, position, 12) is { Length: 12 } head;)
        {
            var length = BinaryPrimitives.ReadUInt32LittleEndian(head.AsSpan(4));
            if (position + 8 + length > file.Length) yield break;
            // The chunk is renamed and zeroed at its old length, so the size in the RIFF head and
            // positions elsewhere still hold. Of the lists only INFO goes.
            if (UNNEEDED_IN_RIFF.Contains(NameAt(head, 0)) || NameAt(head, 0) == "LIST" && NameAt(head, 8) == "INFO")
                yield return new Change(position, 8 + length, [.. "JUNK"u8, .. head[4..8]], length);
            // Chunks are padded to an even length: one of 5 bytes takes 8 + 5 + 1 = 14.
            position += 8 + length + length % 2;
        }
    }

    /// <summary>Newer tags stand in front, older ones at the end.</summary>
    private static IEnumerable<Change> FindInMp3(FileStream file, byte[] start)
    {
        const int head = 10, bitsOfByte = 7, oldTag = 128;

        if (start[0] == 'I' && start.Length >= head)
        {
            // Each of the four length bytes carries seven bits: 0, 0, 2, 1 gives 2 * 128 + 1 =
            // 257, and 267 with the head.
            var length = head + start[6..head].Aggregate(0, (sum, part) => sum << bitsOfByte | part & 0x7F);
            // A length beyond the end is wrong, and says nothing of where the sound begins.
            if (length < file.Length) yield return new Change(0, length, []);
            // Here the front tag would reach into the last 128 bytes, and a second change would
            // overlap the first.
            if (length > file.Length - oldTag) yield break;
        }

        if (file.Length > oldTag && NameAt(Read(file, file.Length - oldTag, 4), 0).StartsWith("TAG", StringComparison.Ordinal))
            yield return new Change(file.Length - oldTag, oldTag, []);
    }

    /// <summary>Everything keeps its place, since films name positions in themselves.</summary>
    private static IEnumerable<Change> FindInFilm(FileStream file, long position, long end, string parent)
    {
        const int usualHead = 8, longHead = 16;

        while (position < end && Read(file, position, longHead) is { Length: >= usualHead } head)
        {
            var (length, name) = ((long)BinaryPrimitives.ReadUInt32BigEndian(head), NameAt(head, 4));
            // A length of 1 means that the real one follows the name in eight bytes; otherwise
            // those bytes are already content and are cut from the head.
            if (length == 1 && head.Length == longHead) length = BinaryPrimitives.ReadInt64BigEndian(head.AsSpan(usualHead));
            else head = head[..usualHead];
            if (length == 0) length = end - position;
            // A box must hold its own head and end within its parent. This also guarantees that
            // position moves on, so the loop ends.
            if (length < head.Length || length > end - position) yield break;

            // The box becomes "free" with its head kept and the rest zeroed: a udta of 100 bytes
            // turns into 8 bytes and 92 zeros. At the top level udta and meta stay.
            if (name == "uuid" || parent != "" && name is "udta" or "meta")
            {
                yield return new Change(position, length, [.. head[..4], .. "free"u8, .. head[usualHead..]], length - head.Length);
            }
            else if (name == "moov" && parent == "" || name == "trak" && parent == "moov")
            {
                foreach (var inner in FindInFilm(file, position + head.Length, position + length, name)) yield return inner;
            }
            position += length;
        }
    }

    /// <summary>
    /// Returns fewer bytes than asked for at the end of the file, and none beyond it; callers check
    /// the length to notice this.
    /// </summary>
    private static byte[] Read(FileStream file, long position, int count)
    {
        var bytes = new byte[count];
        file.Position = position;
        return bytes[..file.ReadAtLeast(bytes, count, throwOnEndOfStream: false)];
    }

    private static string NameAt(byte[] bytes, int position) =>
        position + 4 <= bytes.Length ? Encoding.Latin1.GetString(bytes, position, 4) : "";
}
