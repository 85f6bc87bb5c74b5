using Ravura.Models.Common;

namespace Ravura.Files;

/// <summary>Builds the address from which a file of an entity is downloaded.</summary>
internal sealed class AssetUrlProvider(string host)
{
    /// <exception cref="InvalidOperationException">Entities of this class have no files, or a thumbnail has no resolution.</exception>
    public string GetUrl(IEntity model, FileInfo fileInfo)
    {
        if (!Config.Settings.TryGetValue(model.GetType(), out var asset))
            throw new InvalidOperationException("Failed build url for asset " + model.GetType().Name);

        // A file without a platform serves all of them; the server keeps it under this name.
        var variant = fileInfo.FileType == FileType.MainFile
            ? (fileInfo.Platform ?? Platform.iOS).ToString()
            : fileInfo.Resolution!.Value.ToString().Replace("_", "");
        return $"{host}Cdn/{asset.UnifiedAssetTypeName}/{model.Id}/{fileInfo.FileType}/{variant}/{fileInfo.Version}".FixUrlSlashes();
    }
}
