/*
 * Fixes the two mappings from an asset's file to a place: LocalFilesPathProvider gives the path in
 * the cache, AssetUrlProvider the address on the server. Both start from the asset's type name
 * without its Info or FullInfo ending, then the id. The address contains the version but the path
 * does not, so versions of a file replace each other on disk. Changing an expected path here means
 * that files already cached would no longer be found.
 */
using Ravura.Files;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.Common;

namespace Ravura.Tests.Files;

public class FilePlacesTests
{
    /// <summary>
    /// Without a platform a bundle goes to the iOS folder, while Multiplatform leaves the folder
    /// out. The main file of a chat message is called Image whatever its extension, as the mp3 case
    /// shows.
    /// </summary>
    [Theory]
    [InlineData(typeof(CharacterInfo), 77, Resolution._128x128, FileExtension.Png, null, "Test/Character/77/Thumbnail_128x128.png")]
    [InlineData(typeof(SetLocationFullInfo), 1, Resolution._1600x900, FileExtension.Jpg, null, "Test/SetLocation/1/Thumbnail_1600x900.jpg")]
    [InlineData(typeof(VfxInfo), 12, null, FileExtension.Empty, Platform.Android, "Test/Vfx/12/Android/AssetBundle")]
    [InlineData(typeof(VfxInfo), 12, null, FileExtension.Empty, null, "Test/Vfx/12/iOS/AssetBundle")]
    [InlineData(typeof(VfxInfo), 12, null, FileExtension.Empty, Platform.Multiplatform, "Test/Vfx/12/AssetBundle")]
    [InlineData(typeof(SongInfo), 5, null, FileExtension.Mp3, null, "Test/Song/5/Audio.mp3")]
    [InlineData(typeof(ChatMessage), 9, null, FileExtension.Mp3, null, "Test/ChatMessage/9/Image.mp3")]
    [InlineData(typeof(Watermark), 3, null, FileExtension.Png, null, "Test/Watermark/3/Watermark_PORTRAIT.png")]
    public void Each_file_has_its_place_in_the_cache(
        Type asset, long id, Resolution? resolution, FileExtension extension, Platform? platform, string place)
    {
        // A case without a resolution means the main file. Both orientation tags are set, but only
        // PORTRAIT shows up in the watermark's name; the other types ignore them.
        var file = new FileInfo(resolution is null ? FileType.MainFile : FileType.Thumbnail, "v1", extension, resolution)
        {
            Platform = platform,
            Tags = [FileInfoTags.PORTRAIT, FileInfoTags.LANDSCAPE],
        };

        Assert.Equal(place, new LocalFilesPathProvider(QMEnvironment.Test).GetPath(asset, id, file));
    }

    /// <summary>
    /// The first type is no asset at all; the others are assets that lack this kind of file. The
    /// last message ends in a space because the missing resolution prints as nothing.
    /// </summary>
    [Theory]
    [InlineData(typeof(FilePlacesTests), FileType.MainFile, null, "FilePlacesTests is not supported in cache")]
    [InlineData(typeof(EventFullInfo), FileType.Thumbnail, Resolution._256x256, "Type EventFullInfo does not have Thumbnail _256x256")]
    [InlineData(typeof(TemplateInfo), FileType.MainFile, null, "Type TemplateInfo does not have MainFile ")]
    public void Files_that_no_asset_has_are_refused(Type asset, FileType type, Resolution? resolution, string message)
    {
        var file = new FileInfo(type, "v1", FileExtension.Png, resolution);

        var refusal = Assert.Throws<NotSupportedException>(() => new LocalFilesPathProvider(QMEnvironment.Test).GetPath(asset, 1, file));

        Assert.Equal(message, refusal.Message);
    }

    /// <summary>
    /// A resolution loses its leading underscore, a thumbnail's address has no platform part, and a
    /// backslash in the version becomes a slash: a\3 ends up as a/3.
    /// </summary>
    [Theory]
    [InlineData(null, Platform.Android, "5", "https://files/api/Cdn/BodyAnimation/1234/MainFile/Android/5")]
    [InlineData(null, null, "5", "https://files/api/Cdn/BodyAnimation/1234/MainFile/iOS/5")]
    [InlineData(Resolution._128x128, null, @"a\3", "https://files/api/Cdn/BodyAnimation/1234/Thumbnail/128x128/a/3")]
    public void Each_file_has_its_address_on_the_server(Resolution? resolution, Platform? platform, string version, string address)
    {
        // No extension is given, since the address does not contain one.
        var file = new FileInfo(resolution is null ? FileType.MainFile : FileType.Thumbnail, version) { Resolution = resolution, Platform = platform };

        Assert.Equal(address, new AssetUrlProvider("https://files/api/").GetUrl(new BodyAnimationInfo { Id = 1234 }, file));
    }
}
