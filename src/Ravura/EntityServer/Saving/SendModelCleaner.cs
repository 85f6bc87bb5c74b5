using System.Collections;
using System.Reflection;
using Extensions;
using Ravura.Models.Common;

namespace Ravura.AssetManagerServer;

/// <summary>Makes the copy of an entity that the server is sent. The caller's entity stays as it is.</summary>
internal abstract class SendModelCleaner
{
    public abstract T Clean<T>(T model, bool cleanFromSyncedFilesData) where T : IEntity;

    /// <summary>The copy shares the bytes of files held in memory.</summary>
    protected static T Clone<T>(T model) where T : IEntity
    {
        var copy = model.Clone();
        foreach (var (source, file) in FilesOf(model).Zip(FilesOf(copy))) file.FileRawData = source.FileRawData;
        return copy;
    }

    private static IEnumerable<FileInfo> FilesOf(IEntity entity) => entity.ExtractAllModelWithFiles().SelectMany(model => model.Files);
}

/// <summary>For types that are sent with all that they hold.</summary>
internal sealed class DefaultCleaner : SendModelCleaner
{
    public override T Clean<T>(T model, bool cleanFromSyncedFilesData) => Clone(model);
}

/// <summary>
/// For types of which the server makes only some parts together with the entity. Of all other entities that the copy refers to
/// only their ids stay.
/// </summary>
internal sealed class GenericCleaner<TEntity>(params Type[] allowedTypesToCreate) : SendModelCleaner
{
    public override T Clean<T>(T model, bool cleanFromSyncedFilesData)
    {
        if (model.GetType() != typeof(TEntity))
            throw new ArgumentException($"You can use this cleaner of {typeof(TEntity).Name} for entity type {typeof(T).Name}");

        var copy = Clone(model);
        CleanupRecursively(copy, cleanFromSyncedFilesData);
        return copy;
    }

    private void CleanupRecursively(object model, bool cleanFromSyncedFilesData)
    {
        var properties = model.GetType().GetProperties();
        foreach (var key in properties.Where(property => property.Name.Length > 2 && property.Name.EndsWith("Id", StringComparison.Ordinal)))
        {
            if (Array.Find(properties, property => property.Name == key.Name[..^2]) is { } navigation)
                CleanupNavigationProperty(key, navigation, model, cleanFromSyncedFilesData);
        }

        foreach (var property in properties.Where(property => property.CanWrite && property.PropertyType.IsGenericType))
        {
            if (property.GetValue(model) is not IEnumerable collection) continue;

            if (collection is List<FileInfo> files)
            {
                if (cleanFromSyncedFilesData) property.SetValue(model, files.FindAll(file => file.State != FileState.SyncedWithServer));
            }
            else if (collection.GetType().GetGenericArguments() is [var elementType, ..] && !allowedTypesToCreate.Contains(elementType))
            {
                property.SetValue(model, null);
            }
            else
            {
                foreach (var element in collection) CleanupRecursively(element, cleanFromSyncedFilesData);
            }
        }
    }

    private void CleanupNavigationProperty(PropertyInfo key, PropertyInfo navigation, object model, bool cleanFromSyncedFilesData)
    {
        if (navigation.GetValue(model) is not { } related) return;

        if (allowedTypesToCreate.Contains(navigation.PropertyType))
        {
            CleanupRecursively(related, cleanFromSyncedFilesData);
            return;
        }

        key.SetValue(model, related.GetType().GetProperty(nameof(IEntity.Id))!.GetValue(related));
        navigation.SetValue(model, null);
    }
}
