using Newtonsoft.Json;

namespace Ravura.Modules.Serialization;

/// <summary>Turns models into JSON text or protobuf bytes and back.</summary>
public interface ISerializer
{
    string SerializeToJson(object? obj, JsonSerializerSettings? settings = null);
    T? DeserializeJson<T>(string json, JsonSerializerSettings? settings = null);
    byte[] SerializeProtobuf(object obj);
    T DeserializeProtobuf<T>(byte[] bytes);
    T DeserializeProtobuf<T>(Stream stream);
}
