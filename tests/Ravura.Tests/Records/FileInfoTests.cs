/*
 * Checks how FileInfo goes through JSON, how it is copied between entities and when two of them
 * are equal. The state depends on how the object came about: one made from a local path is
 * modified locally, one read from server JSON is synced, and one built from another entity's file
 * waits to be copied. The tests therefore create files in each of these ways and read the state
 * afterwards.
 */
using Newtonsoft.Json;
using Ravura.Models.Common;

namespace Ravura.Tests.Records;

public class FileInfoTests
{
    [Fact]
    public void A_copy_through_json_keeps_path_and_state_but_no_bytes()
    {
        var file = new FileInfo("/tmp/voice.wav", FileType.MainFile, FileExtension.Wav) { FileRawData = [1, 2] };

        var copy = JsonConvert.DeserializeObject<FileInfo>(JsonConvert.SerializeObject(file))!;

        Assert.Equal("/tmp/voice.wav", copy.FilePath);
        Assert.Equal(FileState.ModifiedLocally, copy.State);
        // The bytes are not written to the JSON, so the copy has just its path to go by and counts
        // as lying on disk.
        Assert.Equal(FilePlacingType.OnDisk, copy.PlacingType);
        Assert.Equal(file, copy);
    }

    [Fact]
    public void A_file_from_the_server_is_synced_and_keeps_its_version()
    {
        var file = JsonConvert.DeserializeObject<FileInfo>("""{"File":1,"Resolution":"512x512","Version":"v7"}""")!;

        // The JSON holds no state, and a file without one is taken as synced.
        Assert.Equal(FileState.SyncedWithServer, file.State);
        Assert.Equal("v7", file.Version);
        Assert.Equal(FileType.Thumbnail, file.FileType);
        Assert.Equal(Resolution._512x512, file.Resolution);
    }

    /// <summary>
    /// Accepted are the size, the name of the enum member and its number, here 7. A JSON null
    /// leaves the resolution unset.
    /// </summary>
    [Theory]
    [InlineData("\"1600x900\"", Resolution._1600x900)]
    [InlineData("\"_1600x900\"", Resolution._1600x900)]
    [InlineData("7", Resolution._1600x900)]
    [InlineData("null", null)]
    public void Resolutions_are_read_from_name_and_number(string json, Resolution? expected) =>
        Assert.Equal(expected, JsonConvert.DeserializeObject<FileInfo>($$"""{"Resolution":{{json}}}""")!.Resolution);

    /// <summary>
    /// The match is exact: a capital X, an empty string and a number in quotes are refused, as are
    /// other kinds of JSON values. They throw instead of quietly giving null.
    /// </summary>
    [Theory]
    [InlineData("\"1600X900\"")]
    [InlineData("\"\"")]
    [InlineData("\"7\"")]
    [InlineData("true")]
    [InlineData("{}")]
    public void Anything_else_is_no_resolution(string json) =>
        Assert.Throws<JsonSerializationException>(() => JsonConvert.DeserializeObject<FileInfo>($$"""{"Resolution":{{json}}}"""));

    [Fact]
    public void A_resolution_is_written_as_its_size() =>
        Assert.Contains(
            "\"Resolution\":\"32x32\"", JsonConvert.SerializeObject(new FileInfo("a.png", FileType.Thumbnail, Resolution._32x32)));

    [Fact]
    public void A_file_copied_from_another_entity_names_it_as_its_source()
    {
        var template = new PictureOwner { Id = 42 };

        var copy = new FileInfo(template, new FileInfo(FileType.MainFile, "v1") { Extension = FileExtension.Png });

        // The version moves into the source next to the owner's id, 42. The copy has no version of
        // its own yet, so Version must be null.
        Assert.Equal((42L, "v1"), (copy.Source.CopyFrom.Id, copy.Source.CopyFrom.Version));
        Assert.Null(copy.Version);
        Assert.Equal((FileExtension.Png, FileState.ShouldBeCopiedFromSource), (copy.Extension, copy.State));
    }

    [Fact]
    public void Files_are_the_same_by_kind_and_path_whatever_their_version()
    {
        var file = new FileInfo("a.png", FileType.Thumbnail, Resolution._32x32);

        // The version is left out of the comparison, while a different path makes files unequal.
        Assert.True(file == new FileInfo("a.png", FileType.Thumbnail, Resolution._32x32) { Version = "v2" });
        Assert.True(file != new FileInfo("b.png", FileType.Thumbnail, Resolution._32x32));
        Assert.True(file != null);
        // This file has a type but neither a path nor bytes.
        Assert.False(new FileInfo(FileType.Thumbnail).Exists());
    }

    /// <summary>
    /// The smallest entity that can own files. The test needs just its id.
    /// </summary>
    private class PictureOwner : IFilesAttachedEntity
    {
        public long Id { get; set; }
        public List<FileInfo> Files { get; set; } = [];
    }
}
