using ProtoBuf.Meta;
using Ravura.Modules.Serialization;

namespace Ravura.Tests.Wire;

public class FieldNumberTests
{
    /// <summary>
    /// FieldNumbers.txt lists the fields of each record in the order of their numbers, from 10. The server counts on these
    /// numbers: a failure here means that a record got a property without a marker, lost one or renamed one.
    /// </summary>
    [Fact]
    public void Every_record_has_the_field_numbers_that_the_server_uses()
    {
        var expected = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Wire", "FieldNumbers.txt"));

        Assert.Equal(expected, expected.Select(line => Describe(line.Split(':')[0])));
    }

    private static string Describe(string typeName)
    {
        var type = typeof(ProtobufConvert).Assembly.GetType(typeName, throwOnError: true)!;
        ProtobufConvert.RegisterType(type);

        var fields = RuntimeTypeModel.Default[type].GetFields().OrderBy(field => field.FieldNumber).ToArray();
        Assert.Equal(Enumerable.Range(10, fields.Length), fields.Select(field => field.FieldNumber));
        return $"{typeName}: {string.Join(' ', fields.Select(field => field.Name))}";
    }
}
