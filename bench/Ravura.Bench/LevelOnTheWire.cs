using BenchmarkDotNet.Attributes;
using ProtoBuf.Meta;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Modules.Serialization;

namespace Ravura.Bench;

/// <summary>
/// A level with ten events, written and read: by us and by protobuf-net alone, with the layout that numbered attributes on
/// the same classes would give. Ours may take 1.2 times as long.
/// </summary>
[MemoryDiagnoser]
public class LevelOnTheWire
{
    private readonly LevelFullData _level = Sample.Level(eventCount: 10);
    private RuntimeTypeModel _numbered = null!;
    private byte[] _bytes = null!;

    [GlobalSetup]
    public void SetUp()
    {
        _bytes = ProtobufConvert.SerializeObject(_level);
        _numbered = CopyAsNumberedByAttributes(RuntimeTypeModel.Default);
        Console.WriteLine($"// {_bytes.Length} bytes");
    }

    [Benchmark(Baseline = true)]
    public LevelFullData Numbered()
    {
        using var buffer = new MemoryStream();
        _numbered.Serialize(buffer, _level);
        return _numbered.Deserialize<LevelFullData>(new MemoryStream(buffer.ToArray()));
    }

    [Benchmark]
    public LevelFullData Ours() => ProtobufConvert.DeserializeObject<LevelFullData>(ProtobufConvert.SerializeObject(_level));

    private static RuntimeTypeModel CopyAsNumberedByAttributes(RuntimeTypeModel model)
    {
        var copy = RuntimeTypeModel.Create();
        foreach (var type in model.GetTypes().Cast<MetaType>().Where(t => !t.Type.IsEnum && t.GetFields().Length > 0))
        {
            var description = copy.Add(type.Type, applyDefaultBehaviour: false);
            foreach (var field in type.GetFields())
            {
                // Attributes leave out plain values that are zero.
                var added = description.AddField(field.FieldNumber, field.Name, field.ItemType, field.DefaultType);
                if (added.MemberType.IsPrimitive) added.DefaultValue = Activator.CreateInstance(added.MemberType);
            }
        }

        return copy;
    }
}
