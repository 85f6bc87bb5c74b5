using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using Serializer = Ravura.Modules.Serialization.Serializer;

namespace Ravura.Tests.Records;

public class WireTests
{
    private readonly Serializer _serializer = new();

    [Fact]
    public void A_file_from_a_protobuf_answer_is_synced_and_has_no_path()
    {
        var sent = new FileInfo("/tmp/a.png", FileType.Thumbnail, Resolution._128x128) { Version = "v1", Tags = ["PORTRAIT"] };

        var file = OverTheWire(sent);

        Assert.Equal((FileType.Thumbnail, Resolution._128x128, "v1"), (file.FileType, file.Resolution, file.Version));
        Assert.Equal(["PORTRAIT"], file.Tags);
        Assert.Equal(FileState.SyncedWithServer, file.State);
        Assert.Null(file.FilePath);
    }

    [Fact]
    public void Maps_of_lists_cross_the_wire()
    {
        var outfit = OverTheWire(new OutfitFullInfo { GenderWardrobes = new() { [1] = [21, 22], [2] = [] } });
        var category = OverTheWire(new BodyAnimationCategory { CharacterCountMovementTypes = new() { [2] = [7, 8] } });

        Assert.Equal([21, 22], outfit.GenderWardrobes[1]);
        Assert.Equal([7, 8], category.CharacterCountMovementTypes[2]);
    }

    private T OverTheWire<T>(T sent) => _serializer.DeserializeProtobuf<T>(_serializer.SerializeProtobuf(sent!));
}
