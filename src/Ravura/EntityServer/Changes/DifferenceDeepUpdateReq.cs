/*
 * Turns both versions of an entity into JSON with the same cleaner and serializer and lets
 * EntityJsonDiff compare the two trees. The result is kept, and HasDataToUpdate reads it, so a
 * build must come first.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.AssetManagerServer;

/// <summary>Finds all that differs between two versions of an entity and of everything below it.</summary>
/// <param name="ignoredProperties">Left out of every object, whatever its class.</param>
public class DifferenceDeepUpdateReq<T>(T origin, T modified, params string[] ignoredProperties) : OptimizedUpdateReqBase<T>
    where T : IEntity
{
    private JObject? _comparingResult;

    /// <summary>The id alone, with which every difference begins, is no change.</summary>
    public override bool HasDataToUpdate => _comparingResult is { } difference
        ? difference.Count > 1
        : throw new InvalidOperationException("Property HasDataToUpdate should be invoked after BuildQueryObject");

    internal override T OriginModel => origin;

    internal override T TargetModel => modified;

    public void CompareObjects(bool compareFilesData) => BuildQueryObject(compareFilesData);

    /// <summary>
    /// The first build decides: later calls return the same object, whatever their flag and
    /// whatever was changed in the models since. A caller may thus run CompareObjects, look at
    /// HasDataToUpdate and then send that very difference.
    /// </summary>
    protected override object BuildQueryObjectInternal(bool includeFilesData) => _comparingResult ??= Compare(includeFilesData);

    private JObject Compare(bool compareFilesData)
    {
        if (origin.Id != modified.Id)
            throw new InvalidOperationException("Origin and modified entities has different Id. It should not be happen.");
        if (ReferenceEquals(origin, modified)) throw new InvalidOperationException("Origin and Modified objects are the same objects");

        var settings = EntityJson.GetSettings<T>(ignoredProperties);
        // The type names are needed by the diff, which finds the parent's key in link records
        // through them. They also wrap byte arrays in an object with $value, which the diff
        // unwraps.
        settings.TypeNameHandling = TypeNameHandling.Objects;
        settings.Converters = [.. settings.Converters, new Vector2Converter(), new Vector3Converter(), new QuaternionConverter()];
        var serializer = JsonSerializer.Create(settings);
        var cleaner = ModelCleanerProvider.GetCleaner<T>();
        return new EntityJsonDiff(compareFilesData).Compare(ToJson(origin), ToJson(modified));

        JObject ToJson(T entity) => JObject.FromObject(cleaner.Clean(entity, cleanFromSyncedFilesData: true)!, serializer);
    }
}
