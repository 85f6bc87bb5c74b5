/*
 * Converts vectors and quaternions to JSON objects and back. The base class does the reading and
 * writing, while a derived class supplies the member names and the Split and Join that take a
 * value apart and rebuild it. Names and parts are matched by position, so the three must keep the
 * same order: Vector2(1, 2) is written with x = 1 and y = 2.
 */
using System.Numerics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Ravura.Modules.Serialization;

/// <summary>Writes a vector as an object with one member for each of its parts, and reads it back.</summary>
public abstract class ComponentsConverter<T>(params string[] names) : JsonConverter<T>
    where T : struct
{
    public override void WriteJson(JsonWriter writer, T value, JsonSerializer serializer)
    {
        writer.WriteStartObject();
        // Zip stops at the shorter side, so a Split that returned fewer parts than there are names
        // would drop members without an error.
        foreach (var (name, part) in names.Zip(Split(value)))
        {
            writer.WritePropertyName(name);
            writer.WriteValue(part);
        }

        writer.WriteEndObject();
    }

    public override T ReadJson(JsonReader reader, Type objectType, T existingValue, bool hasExistingValue, JsonSerializer serializer)
    {
        var json = JObject.Load(reader);
        // Names must match in case. A missing member makes the cast throw instead of becoming
        // zero, and additional members are ignored.
        return Join(Array.ConvertAll(names, name => (float)json.GetValue(name, StringComparison.Ordinal)!));
    }

    protected abstract float[] Split(T value);
    protected abstract T Join(float[] parts);
}

public class Vector2Converter() : ComponentsConverter<Vector2>("x", "y")
{
    protected override float[] Split(Vector2 value) => [value.X, value.Y];
    protected override Vector2 Join(float[] parts) => new(parts);
}

public class Vector3Converter() : ComponentsConverter<Vector3>("x", "y", "z")
{
    protected override float[] Split(Vector3 value) => [value.X, value.Y, value.Z];
    protected override Vector3 Join(float[] parts) => new(parts);
}

public class QuaternionConverter() : ComponentsConverter<Quaternion>("x", "y", "z", "w")
{
    protected override float[] Split(Quaternion value) => [value.X, value.Y, value.Z, value.W];
    protected override Quaternion Join(float[] parts) => new(parts[0], parts[1], parts[2], parts[3]);
}
