/*
 * Offers JSON through Json.NET and protobuf through ProtobufConvert behind one interface, and
 * keeps no state of its own.
 */
using Newtonsoft.Json;

namespace Ravura.Modules.Serialization;

public class Serializer : ISerializer
{
    public string SerializeToJson(object? obj, JsonSerializerSettings? settings = null) => JsonConvert.SerializeObject(obj, settings);

    public T? DeserializeJson<T>(string json, JsonSerializerSettings? settings = null) => JsonConvert.DeserializeObject<T>(json, settings);

    /// <summary>
    /// The type argument is object here, so ProtobufConvert finds the layout by the runtime type of
    /// the value; null throws.
    /// </summary>
    public byte[] SerializeProtobuf(object obj) => ProtobufConvert.SerializeObject(obj);

    public T DeserializeProtobuf<T>(byte[] bytes) => ProtobufConvert.DeserializeObject<T>(bytes);

    public T DeserializeProtobuf<T>(Stream stream) => ProtobufConvert.DeserializeObject<T>(stream);
}
