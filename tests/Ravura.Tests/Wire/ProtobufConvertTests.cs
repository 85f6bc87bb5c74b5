/*
 * Checks how ProtobufConvert numbers the members of records and what bytes result, down to damaged
 * input. RegisterType enters a type and those it refers to into RuntimeTypeModel.Default, which
 * the whole process shares and which keeps its entries between tests. The private records at the
 * end are therefore shaped for particular tests; using one elsewhere, above all Unreached, Broken
 * or TooLate, can change what its test sees. FieldsOf reads the numbers back from the model.
 */
using ProtoBuf;
using ProtoBuf.Meta;
using Ravura.Modules.Serialization;
using Serializer = Ravura.Modules.Serialization.Serializer;

namespace Ravura.Tests.Wire;

public class ProtobufConvertTests
{
    /// <summary>
    /// Letters compare without case first, so "l" stands before "O", where an ordinal sort puts
    /// capitals first. An underscore precedes digits and digits precede letters; if only case
    /// differs, the small letter wins. The order decides the field numbers, so changing it would
    /// change the wire format.
    /// </summary>
    [Theory]
    [InlineData("TimelapseSpeed", "TimeOfDay")]
    [InlineData("Backgrounds", "BackgroundSettings")]
    [InlineData("RequestedBy", "RequestId")]
    [InlineData("Key", "KPI")]
    [InlineData("Name", "NameOfArtist")]
    [InlineData("A_b", "A1")]
    [InlineData("A9", "Aa")]
    [InlineData("id", "Id")]
    [InlineData("aB", "AB")]
    public void Names_sort_as_people_read_them(string first, string second)
    {
        var comparer = new RecordNameComparer();

        Assert.True(comparer.Compare(first, second) < 0);
        Assert.True(comparer.Compare(second, first) > 0);
    }

    [Fact]
    public void Fields_are_numbered_by_marker_and_name()
    {
        ProtobufConvert.RegisterType(typeof(Marked));

        // Top fields come first by their marker, then the unmarked ones by name, then the new
        // fields by theirs. A new property can so be added at the end without moving the others.
        Assert.Equal(
            ["First 10", "Second 11", "Items 12", "PrivatelySet 13", "Zone 14", "AddedFirst 15", "AddedLater 16"],
            FieldsOf(typeof(Marked)));
    }

    [Fact]
    public void Types_that_refer_to_each_other_are_numbered_once()
    {
        // Registering Parent already pulls in Child, which refers back to Parent. The later calls
        // must neither loop nor number anything again.
        ProtobufConvert.RegisterType(typeof(Parent));
        ProtobufConvert.RegisterType(typeof(Child));
        ProtobufConvert.RegisterType(typeof(Parent));

        Assert.Equal(["Children 10", "Name 11"], FieldsOf(typeof(Parent)));
        Assert.Equal(["Age 10", "Parent 11"], FieldsOf(typeof(Child)));
    }

    [Fact]
    public void Elements_behind_a_collection_interface_stay_unknown_until_asked_for()
    {
        ProtobufConvert.RegisterType(typeof(WithNavigation));

        Assert.Equal(["Navigation 10"], FieldsOf(typeof(WithNavigation)));
        // The property itself gets number 10, but its element type is not entered into the model.
        Assert.False(RuntimeTypeModel.Default.IsDefined(typeof(Unreached)));
    }

    [Fact]
    public void Derived_records_stand_in_the_message_of_their_base()
    {
        ProtobufConvert.RegisterType(typeof(Animal));

        var subtypes = RuntimeTypeModel.Default[typeof(Animal)].GetSubtypes();
        // Bird went in first and has 205 from its marker 5. Cat then has one before it, 101 + 1,
        // and Dog has two, 101 + 2.
        Assert.Equal(["Cat 102", "Dog 103", "Bird 205"],
            subtypes.OrderBy(s => s.FieldNumber).Select(s => $"{s.DerivedType.Type.Name} {s.FieldNumber}"));
        // Written and read as Animal, the record must still come back as a Dog, with the Legs that
        // the base declares.
        var dog = Assert.IsType<Dog>(
            ProtobufConvert.DeserializeObject<Animal>(ProtobufConvert.SerializeObject<Animal>(new Dog { Legs = 4 })));
        Assert.Equal(4, dog.Legs);
    }

    [Fact]
    public void A_type_that_cannot_be_registered_fails_each_time_and_leaves_no_trace()
    {
        Assert.ThrowsAny<ArgumentException>(() => ProtobufConvert.RegisterType(typeof(Broken)));
        // The second call shows that the failed attempt was undone: a type left half registered
        // could pass as done.
        Assert.ThrowsAny<ArgumentException>(() => ProtobufConvert.RegisterType(typeof(Broken)));
        Assert.False(RuntimeTypeModel.Default.IsDefined(typeof(Broken)));

        // Writing a Used puts its type to use, after which the model refuses to give it a subtype.
        // This line has to come before TooLate is registered.
        ProtobufConvert.SerializeObject(new Used { Id = 1 });
        Assert.Throws<InvalidOperationException>(() => ProtobufConvert.RegisterType(typeof(TooLate)));
        Assert.Throws<InvalidOperationException>(() => ProtobufConvert.RegisterType(typeof(TooLate)));
        Assert.False(RuntimeTypeModel.Default.IsDefined(typeof(TooLate)));
    }

    [Fact]
    public void Values_have_the_wire_forms_of_the_server()
    {
        var bytes = ProtobufConvert.SerializeObject(new Values
        {
            A = -1,
            B = [1, 300],
            C = 1.5f,
            D = new DateTime(1970, 1, 2),
            E = new Dictionary<long, string> { [7] = "x" },
            F = null,
            G = DayOfWeek.Friday,
            H = [1, 2],
        });

        // A is field 10, key 50; -1 takes ten bytes. B repeats key 58 for each number, 300 being
        // AC 02. C is 1.5 in four bytes, low byte first. D holds the days since 1970 in zigzag
        // form, so 1 is written as 02. E holds an entry with key 7 and value "x". G needs the
        // two-byte key 80 01, and Friday is 5. H is a length and the raw bytes.
        Assert.Equal(
            "50FFFFFFFFFFFFFFFFFF01" + "5801" + "58AC02" + "650000C03F" + "6A020802" + "7205" + "0807" + "120178" + "8001" + "05"
            + "8A01" + "020102",
            Convert.ToHexString(bytes));
    }

    [Fact]
    public void Lists_are_read_whether_they_were_written_as_list_or_array()
    {
        var serializer = new Serializer();
        var bytes = serializer.SerializeProtobuf(new List<Used> { new() { Id = 3 }, new() { Id = 4 } });

        // Each element is field 1 of the outer message: 0A, length 02, then 50 03 for Id 3.
        Assert.Equal("0A0250030A025004", Convert.ToHexString(bytes));
        Assert.Equal([3, 4], serializer.DeserializeProtobuf<Used[]>(bytes).Select(u => u.Id));
        Assert.Equal([3, 4], serializer.DeserializeProtobuf<List<Used>>(new MemoryStream(bytes)).Select(u => u.Id));
        // A zero within a list must be written, or the later elements would move up.
        Assert.Equal([5, 0, 6], serializer.DeserializeProtobuf<long[]>(serializer.SerializeProtobuf(new long[] { 5, 0, 6 })));
        // No bytes at all mean an empty collection, not null.
        Assert.Empty(serializer.DeserializeProtobuf<Used[]>([]));
        Assert.Empty(serializer.DeserializeProtobuf<List<Used>>([]));
    }

    [Fact]
    public void Unknown_fields_are_passed_over()
    {
        // Field 1 with value 5 comes before the Id, 50 07, and field 31 with the one-byte text "A"
        // after it. Neither 1 nor 31 belongs to Used.
        byte[] bytes = [0x08, 0x05, 0x50, 0x07, 0xFA, 0x01, 0x01, 0x41];

        Assert.Equal(7, ProtobufConvert.DeserializeObject<Used>(bytes).Id);
    }

    [Fact]
    public void Damaged_bytes_give_an_exception()
    {
        var whole = ProtobufConvert.SerializeObject(new Parent { Name = "abc", Children = [new Child { Age = 300 }] });
        // 0x53 opens a group in field 10, so this is a million groups, each inside the last and
        // none closed.
        var deep = Enumerable.Repeat((byte)0x53, 1_000_000).ToArray();

        // Name has the highest number and is written last, so the cut leaves two of its three
        // bytes.
        Assert.ThrowsAny<Exception>(() => ProtobufConvert.DeserializeObject<Parent>(whole[..^1]));
        Assert.ThrowsAny<Exception>(() => ProtobufConvert.DeserializeObject<Parent>(deep));
        // The text in field 11 claims 2,147,483,647 bytes, and none follow.
        Assert.ThrowsAny<Exception>(() => ProtobufConvert.DeserializeObject<Parent>([0x5A, 0xFF, 0xFF, 0xFF, 0xFF, 0x07]));
    }

    [Fact]
    public void Records_nested_without_end_give_an_exception()
    {
        byte[] bytes = [];
        var field = (byte)0x52;
        // Wraps from the inside out, switching between field 10, the Children of a Parent, and
        // field 11, the Parent of a Child. That gives more than 6,000 levels with correct lengths,
        // so only the depth can be refused.
        while (bytes.Length < 20_000)
        {
            bytes = [field, .. LengthOf(bytes), .. bytes];
            field = field == 0x52 ? (byte)0x5A : (byte)0x52;
        }

        Assert.ThrowsAny<Exception>(() => ProtobufConvert.DeserializeObject<Parent>(bytes));
    }

    [Fact]
    public void Random_bytes_are_read_or_refused()
    {
        // The fixed seed gives the same inputs on each run, so a failure can be repeated.
        var random = new Random(7);
        var whole = ProtobufConvert.SerializeObject(new Parent { Name = "abc", Children = [new Child { Age = 300 }, new Child()] });

        for (var i = 0; i < 20_000; i++)
        {
            var bytes = whole.ToArray();
            // The upper bound is exclusive: one to four bytes are overwritten, perhaps the same
            // one twice.
            for (var changes = random.Next(1, 5); changes > 0; changes--) bytes[random.Next(bytes.Length)] = (byte)random.Next(256);

            var refusal = Record.Exception(() => ProtobufConvert.DeserializeObject<Parent>(bytes));

            // Null means that the bytes could still be read. An exception of another kind fails
            // the test and is shown in full.
            Assert.True(refusal is null or ProtoException or EndOfStreamException or OverflowException or InvalidOperationException, refusal?.ToString());
        }
    }

    [Fact]
    public void A_record_that_reaches_itself_cannot_be_written()
    {
        var child = new Child();
        child.Parent = new Parent { Children = [child] };

        Assert.ThrowsAny<Exception>(() => ProtobufConvert.SerializeObject(child));
    }

    /// <summary>
    /// Writes the length as a varint: 0 gives 00 and 300 gives AC 02.
    /// </summary>
    private static IEnumerable<byte> LengthOf(byte[] bytes)
    {
        var rest = bytes.Length;
        for (; rest > 127; rest >>= 7) yield return (byte)(rest | 128);
        yield return (byte)rest;
    }

    private static IEnumerable<string> FieldsOf(Type type) =>
        RuntimeTypeModel.Default[type].GetFields().OrderBy(f => f.FieldNumber).Select(f => $"{f.Name} {f.FieldNumber}");

    /// <summary>
    /// Declared out of order, so that the numbers cannot come from the order of declaration.
    /// ReadOnly, WriteOnly, Ignored and Anything get no number, while a private setter is enough
    /// for PrivatelySet.
    /// </summary>
    private class Marked
    {
        [ProtoNewField(2)] public int AddedLater { get; set; }
        [ProtoNewField(1)] public int AddedFirst { get; set; }
        public int Zone { get; set; }
        public int PrivatelySet { get; private set; }
        public int ReadOnly => Zone;
        public int WriteOnly { set => Zone = value; }
        [ProtoIgnore] public int Ignored { get; set; }
        public Dictionary<string, object>? Anything { get; set; }
        public List<int>? Items { get; set; }
        [ProtobufConvert.ProtoTopField(2)] public int Second { get; set; }
        [ProtobufConvert.ProtoTopField(1)] public int First { get; set; }
    }

    private class Parent
    {
        public string? Name { get; set; }
        public List<Child>? Children { get; set; }
    }

    private class Child
    {
        public int Age { get; set; }
        public Parent? Parent { get; set; }
    }

    private class WithNavigation
    {
        public ICollection<Unreached>? Navigation { get; set; }
    }

    private class Unreached
    {
        public int Id { get; set; }
    }

    /// <summary>
    /// The last by name goes in first, after those that it pulls in itself; each takes 101 and the number of earlier ones.
    /// </summary>
    [ProtobufKnownInheritors(typeof(Bird), typeof(Cat), typeof(Dog))]
    private class Animal
    {
        public int Legs { get; set; }
    }

    private class Dog : Animal;

    private class Cat : Animal;

    [ProtobufInheritedFieldNumber(5)]
    private class Bird : Animal;

    private class Broken
    {
        public Used? Good { get; set; }
        public BrokenMarker? Bad { get; set; }
    }

    /// <summary>
    /// The null list makes the registration throw, and Broken reaches it through its property Bad.
    /// </summary>
    [ProtobufKnownInheritors(null!)]
    private class BrokenMarker;

    private class Used
    {
        public int Id { get; set; }
    }

    private class TooLate : Used;

    private class Values
    {
        public int A { get; set; }
        public List<int>? B { get; set; }
        public float C { get; set; }
        public DateTime D { get; set; }
        public Dictionary<long, string>? E { get; set; }
        /// <summary>
        /// Null writes nothing, yet the member keeps number 15, so G goes on with 16.
        /// </summary>
        public int? F { get; set; }
        public DayOfWeek G { get; set; }
        public byte[]? H { get; set; }
    }
}
