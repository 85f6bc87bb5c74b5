/*
 * Converts a list of tutorial progress items to and from a binary object graph: a root object, a
 * List, its backing array, then the items. Read walks the decoded records from the root down and
 * throws InvalidDataException on a wrong class name or an unfitting array. Write uses a private
 * BinaryWriter whose helpers emit the records in sequence. Both directions share the class and
 * member names, so a change to one must be made in the other.
 */
using System.Formats.Nrbf;

namespace TipsManagment;

/// <summary>The progress file, an [MS-NRBF] object graph. It is read as data: no class that it names is ever made.</summary>
public sealed class TutorialProgressFormat : BinaryWriter
{
    private const string LIBRARY = "TipsManagment, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";
    private const string ROOT_CLASS = "TipsManagment.TutorialProgress";
    private const string ITEM_CLASS = "TipsManagment.TutorialProgressItem";
    private const string LIST_CLASS = $"System.Collections.Generic.List`1[[{ITEM_CLASS}, {LIBRARY}]]";
    private const int MAX_ITEMS = 10_000;

    /// <summary>
    /// Items take the ids from 5 upward, so FIRST_ITEM_ID must stay above the fixed ones: three
    /// items get 5, 6 and 7.
    /// </summary>
    private const int ROOT_ID = 1, LIBRARY_ID = 2, LIST_ID = 3, ARRAY_ID = 4, FIRST_ITEM_ID = 5;

    // The format's BinaryTypeEnumeration and PrimitiveTypeEnumeration.
    private const byte PRIMITIVE = 0, SYSTEM_CLASS = 3, CLASS = 4;
    private const byte BOOLEAN = 1, INT32 = 8, INT64 = 9;

    private TutorialProgressFormat(Stream stream) : base(stream) { }

    public static List<TutorialProgressItem> Read(Stream stream)
    {
        // A null list in the root counts as no progress, unlike a wrong root class, which throws.
        if (Expect(NrbfDecoder.Decode(stream), ROOT_CLASS).GetClassRecord("progressItems") is not { } list) return [];
        // The limit applies to the array's length, spare slots included, and is checked before
        // GetArray allocates.
        if (list.GetArrayRecord("_items") is not SZArrayRecord<SerializationRecord> { Length: <= MAX_ITEMS } array)
            throw new InvalidDataException("The list has no fitting array.");

        // A List's array may be longer than its content, so _size cuts off the unused null slots:
        // with 4 slots and a _size of 3, Expect sees three records. A null within the first _size
        // slots throws.
        return
        [
            .. array.GetArray().Take(list.GetInt32("_size")).Select(record => Expect(record, ITEM_CLASS)).Select(item =>
                new TutorialProgressItem(item.GetInt64("Id")) { Done = item.GetBoolean("Done"), IgnoreCount = item.GetInt32("IgnoreCount") }),
        ];
    }

    public static byte[] Write(List<TutorialProgressItem> items)
    {
        var stream = new MemoryStream();
        using var writer = new TutorialProgressFormat(stream);
        writer.WriteRoot();
        writer.WriteList(items.Count);
        foreach (var (index, item) in items.Index()) writer.WriteItem(item, index);
        writer.Write((byte)SerializationRecordType.MessageEnd);
        return stream.ToArray();
    }

    private static ClassRecord Expect(SerializationRecord? record, string className) =>
        record is ClassRecord found && found.TypeName.FullName == className ? found
            : throw new InvalidDataException($"Expected {className}.");

    private void WriteRoot()
    {
        Begin(SerializationRecordType.SerializedStreamHeader, ROOT_ID);
        Write(-1); // no headers
        Write(1); // version 1.0
        Write(0);

        Begin(SerializationRecordType.BinaryLibrary, LIBRARY_ID);
        Write(LIBRARY);

        Begin(SerializationRecordType.ClassWithMembersAndTypes, ROOT_ID);
        WriteClass(ROOT_CLASS, "progressItems");
        Write(SYSTEM_CLASS);
        Write(LIST_CLASS);
        Write(LIBRARY_ID);
        Begin(SerializationRecordType.MemberReference, LIST_ID);
    }

    private void WriteList(int count)
    {
        Begin(SerializationRecordType.SystemClassWithMembersAndTypes, LIST_ID);
        WriteClass(LIST_CLASS, "_items", "_size", "_version");
        // The kinds of the three members come first, then the details of each, in member order.
        // The bytes go out bare, with no length before them.
        Write([CLASS, PRIMITIVE, PRIMITIVE]);
        Write(ITEM_CLASS + "[]");
        // Belongs to the type of _items; a system class record has no library of its own.
        Write(LIBRARY_ID);
        Write([INT32, INT32]);
        Begin(SerializationRecordType.MemberReference, ARRAY_ID);
        Write(count);
        Write(count); // one change for each item

        Begin(SerializationRecordType.BinaryArray, ARRAY_ID);
        Write((byte)0); // a plain array
        Write(1); // of one dimension
        Write(count);
        Write(CLASS);
        Write(ITEM_CLASS);
        Write(LIBRARY_ID);
        // The array refers to items that come later, so WriteItem must use the same ids: index 2
        // is 7 in both places.
        for (var i = 0; i < count; i++) Begin(SerializationRecordType.MemberReference, FIRST_ITEM_ID + i);
    }

    /// <summary>The first item describes the class, the others refer to it.</summary>
    private void WriteItem(TutorialProgressItem item, int index)
    {
        if (index == 0)
        {
            Begin(SerializationRecordType.ClassWithMembersAndTypes, FIRST_ITEM_ID);
            WriteClass(ITEM_CLASS, "Id", "Done", "IgnoreCount");
            Write([PRIMITIVE, PRIMITIVE, PRIMITIVE, INT64, BOOLEAN, INT32]);
            Write(LIBRARY_ID);
        }
        else
        {
            Begin(SerializationRecordType.ClassWithId, FIRST_ITEM_ID + index);
            Write(FIRST_ITEM_ID);
        }

        // No names or types go with the values, so their order and widths must match the
        // declaration above.
        Write(item.Id);
        Write(item.Done);
        Write(item.IgnoreCount);
    }

    private void Begin(SerializationRecordType type, int id)
    {
        Write((byte)type);
        Write(id);
    }

    private void WriteClass(string name, params string[] members)
    {
        Write(name);
        Write(members.Length);
        foreach (var member in members) Write(member);
    }
}
