/*
 * Builds a filled level by reflection. Create makes a value for a type and calls itself for the
 * elements of lists and for writable properties, counting the depth as it goes. Level then
 * replaces the events with as many as were asked for.
 */
using System.Collections;
using System.Reflection;
using Ravura.Models.ClientServer.Level.Full;

namespace Ravura.Bench;

/// <summary>Makes records in which every property has a value.</summary>
internal static class Sample
{
    private const int MAX_DEPTH = 7;

    public static LevelFullData Level(int eventCount)
    {
        var data = (LevelFullData)Create(typeof(LevelFullData), 0)!;
        // Starting at depth 2 leaves each event five more levels of objects before the limit.
        data.Level.Event = [.. Enumerable.Range(0, eventCount).Select(_ => (EventFullInfo)Create(typeof(EventFullInfo), 2)!)];
        return data;
    }

    private static object? Create(Type type, int depth)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return "Sample text";
        if (type == typeof(DateTime)) return new DateTime(2024, 5, 17, 12, 30, 15, DateTimeKind.Utc);
        if (type == typeof(Guid)) return new Guid("0f8fad5b-d9cb-469f-a165-70867728950e");
        if (type == typeof(byte[])) return new byte[256];
        if (type.IsEnum) return Enum.GetValues(type).GetValue(0);
        if (type.IsPrimitive) return Convert.ChangeType(type == typeof(bool) ? 1 : 100, type);
        // Simple values have returned above and are filled at any depth. Objects and collections
        // beyond the limit become null, which ends the recursion in types that contain themselves.
        if (depth > MAX_DEPTH) return null;

        var model = Activator.CreateInstance(type, nonPublic: true)!;
        // Dictionaries stay empty.
        if (model is IDictionary) return model;
        if (model is IList list)
        {
            for (var i = 0; i < 3; i++)
            {
                // Null elements are left out, so a list of objects at depth 7 stays empty.
                if (Create(type.GetGenericArguments()[0], depth + 1) is { } element) list.Add(element);
            }

            return list;
        }

        foreach (var property in type.GetProperties(BindingFlags.Public | BindingFlags.Instance).Where(p => p.CanWrite))
        {
            property.SetValue(model, Create(property.PropertyType, depth + 1));
        }

        return model;
    }
}
