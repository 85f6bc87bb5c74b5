#nullable disable
using Engine;
using Newtonsoft.Json;
using ProtoBuf;
using Ravura.Modules.Serialization;

namespace Ravura.Models.Common;

/// <summary>One file of an entity: what it is, where its content lies now and how far it has travelled to the server.</summary>
public class FileInfo : IEquatable<FileInfo>
{
    [JsonProperty("File")] public FileType FileType { get; set; }
    public Resolution? Resolution { get; set; }
    public FileSource Source { get; set; } = new();
    [JsonProperty] public string Version { get; internal set; }
    public Platform? Platform { get; set; }
    [ProtoNewField(1)] public string EngineVersion { get; set; }
    [ProtoNewField(2)] public string AssetManagerVersion { get; set; }
    [ProtoNewField(3)] public List<string> Tags { get; set; }
    public FileExtension Extension { get; set; }
    [JsonProperty, ProtoIgnore] public string FilePath { get; private set; }
    [JsonProperty, ProtoIgnore] public FileState State { get; private set; } = FileState.SyncedWithServer;

    /// <summary>The content while it is held in memory; wins over <see cref="FilePath"/>.</summary>
    internal byte[] FileRawData { get; set; }
    internal FilePlacingType PlacingType => FileRawData is null ? FilePlacingType.OnDisk : FilePlacingType.InMemory;

    /// <summary>For readers of the wire: what comes from the server counts as synced.</summary>
    [JsonConstructor]
    internal FileInfo()
    {
    }

    public FileInfo(FileType fileType)
    {
        FileType = fileType;
        State = FileState.ModifiedLocally;
    }

    public FileInfo(FileType fileType, string fileVersion) : this(fileType) => Version = fileVersion;

    public FileInfo(string filePath, FileType fileType, FileExtension extension) : this(fileType)
    {
        FilePath = filePath;
        Extension = extension;
    }

    public FileInfo(string filePath, FileType fileType, Platform platform) : this(fileType)
    {
        FilePath = filePath;
        Platform = platform;
    }

    public FileInfo(string filePath, FileType fileType, Resolution resolution) : this(fileType)
    {
        FilePath = filePath;
        Resolution = resolution;
    }

    /// <summary>A picture that exists only in memory.</summary>
    public FileInfo(Texture texture, FileExtension imageExtension, Resolution? resolution, FileType fileType) : this(fileType)
    {
        Extension = imageExtension;
        Resolution = resolution;
        FileRawData = imageExtension == FileExtension.Png ? texture.EncodePng() : texture.EncodeJpeg(quality: 75);
    }

    /// <summary>A file that the server copies from another entity.</summary>
    public FileInfo(IFilesAttachedEntity copyFrom, FileInfo fileToCopy)
    {
        FileType = fileToCopy.FileType;
        Resolution = fileToCopy.Resolution;
        Extension = fileToCopy.Extension;
        Source.CopyFrom = new AssetFileSourceInfo { Id = copyFrom.Id, Version = fileToCopy.Version };
        State = FileState.ShouldBeCopiedFromSource;
    }

    internal FileInfo(FileType fileType, string fileVersion, FileExtension extension, Resolution? resolution) : this(fileType, fileVersion)
    {
        Extension = extension;
        Resolution = resolution;
    }

    public static bool operator ==(FileInfo left, FileInfo right) => left is null ? right is null : left.Equals(right);

    public static bool operator !=(FileInfo left, FileInfo right) => !(left == right);

    /// <summary>Its content is at hand, in memory or on the disk.</summary>
    public bool Exists() => FileRawData is not null || File.Exists(FilePath);

    public void TagAsModified() => State = FileState.ModifiedLocally;

    public bool Equals(FileInfo other)
    {
        if (ReferenceEquals(this, other)) return true;

        return other is not null
            && FileType == other.FileType
            && Resolution == other.Resolution
            && Extension == other.Extension
            && FilePath == other.FilePath;
    }

    public override bool Equals(object obj) => Equals(obj as FileInfo);

    /// <summary>Leaves the path out, so that a descriptor keeps its place in a set when its local file moves.</summary>
    public override int GetHashCode()
    {
        unchecked
        {
            var hash = (int)FileType * 397;
            hash = (hash ^ (int)Resolution.GetValueOrDefault()) * 397;
            return hash ^ (int)Extension;
        }
    }

    internal void TasAsInUploadingProcess() => State = FileState.Uploading;

    internal void TagAsDeployed() => State = FileState.PreUploaded;

    internal void TagAsSyncedWithServer() => State = FileState.SyncedWithServer;

    internal void ResetFilePath() => FilePath = null;

    internal void ReleaseAssetRawDataFromRAM() => FileRawData = null;
}

/// <summary>Where the server takes the content of a file from.</summary>
public class FileSource
{
    /// <summary>Names the bytes uploaded beforehand.</summary>
    public string UploadId { get; set; }
    public AssetFileSourceInfo CopyFrom { get; set; }
}

/// <summary>A file of another entity, to be copied by the server.</summary>
public class AssetFileSourceInfo
{
    public long Id { get; set; }
    public string Version { get; set; }
}

public enum FileType
{
    MainFile = 0,
    Thumbnail = 1,
}

/// <summary>Size class of an image, width by height in pixels.</summary>
[JsonConverter(typeof(ResolutionConverter))]
public enum Resolution
{
    _32x32 = 0,
    _64x64 = 1,
    _128x128 = 2,
    _256x256 = 3,
    _512x512 = 4,
    _1024x1024 = 5,
    _2048x2048 = 6,
    _1600x900 = 7,
}

public enum Platform
{
    Multiplatform = 0,
    iOS = 1,
    Android = 2,
}

public enum FileExtension
{
    Null = 0,
    Mp3 = 1,
    Ogg = 2,
    Wav = 3,
    Gif = 4,
    Png = 5,
    Txt = 6,
    Empty = 7,
    Jpg = 8,
    Mp4 = 9,
    Jpeg = 10,
    Mov = 11,
}

public enum FileState
{
    /// <summary>Only this device has the content.</summary>
    ModifiedLocally = 0,

    /// <summary>The bytes are uploaded, the entity is not yet saved with them.</summary>
    PreUploaded = 1,
    Uploading = 2,
    SyncedWithServer = 3,
    ShouldBeCopiedFromSource = 4,
}

internal enum FilePlacingType
{
    OnDisk = 0,
    InMemory = 1,
}

/// <summary>The tags that a file can carry.</summary>
public static class FileInfoTags
{
    public const string NO_SHADOWS = "NO_SHADOWS";
    public const string LANDSCAPE = "LANDSCAPE";
    public const string PORTRAIT = "PORTRAIT";
}
