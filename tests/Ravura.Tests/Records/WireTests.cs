/*
 * Checks how records pass through the Serializer as protobuf and as JSON. Answers from a server
 * are either built byte by byte with Message, Field and Varint, which pins the field numbers, or
 * made by OverTheWire, which writes a record and reads it back. AsJson does the same round trip
 * through JSON. The tests then look at what a plain copy could get wrong: values that were not
 * sent, lists shown by two properties, and file states.
 */
using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Recommendations;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Models.Common;
using Serializer = Ravura.Modules.Serialization.Serializer;
using Vector3Dto = Ravura.Models.ClientServer.Level.Full.Vector3Dto;

namespace Ravura.Tests.Records;

public class WireTests
{
    private readonly Serializer _serializer = new();

    [Fact]
    public void A_level_answer_is_read_into_the_right_members()
    {
        var takeOne = Message(Field(18, 501), Field(19, 4000), Field(13, Message(Field(11, 77))));
        // Number 12 stands here twice, once for each take: a repeated field makes one list element
        // per occurrence, in the order sent.
        var level = Message(
            Field(11, "Hi"u8.ToArray()), Field(12, takeOne), Field(12, Message(Field(18, 502))), Field(13, 9), Field(16, 2));
        // No member has number 99, so the reader has to skip it by its length and still find field
        // 20 behind it.
        var answer = Message(Field(14, level), Field(99, "from a newer server"u8.ToArray()), Field(20, Message(Field(11, 5))));

        var data = _serializer.DeserializeProtobuf<LevelFullData>(answer);

        Assert.Equal((9, "Hi", 2), (data.Level.Id, data.Level.Description, data.Level.LevelTypeId));
        Assert.Equal([501, 502], data.Level.Event.Select(take => take.Id));
        Assert.Equal((4000, 77), (data.Level.Event[0].Length, data.Level.Event[0].CharacterController[0].CharacterId));
        Assert.Equal(5, Assert.Single(data.SetLocationBackgrounds).Id);
        // A list of which nothing was sent stays null here rather than empty, so readers of Songs
        // must expect null.
        Assert.Null(data.Songs);
    }

    [Fact]
    public void Camera_values_that_were_not_sent_are_zero()
    {
        var frame = OverTheWire(
            new CameraAnimationFrameInfo { RigComposersState = new() { ["rig"] = new() { CameraPosition = new(1, 0, 3) } } });

        // Neither FrameValues nor LookAtPrevFrame was set before sending, and both come back as
        // default values. The zero in the middle of CameraPosition must also survive, without
        // shifting the 3 beside it.
        Assert.Equal(default, frame.FrameValues);
        Assert.Equal(frame.RigComposersState["rig"].CameraPosition, AsJson(frame).RigComposersState["rig"].CameraPosition);
        Assert.Equal(new Vector3Dto(1, 0, 3), frame.RigComposersState["rig"].CameraPosition);
        Assert.Equal(default, frame.RigComposersState["rig"].LookAtPrevFrame);
    }

    [Fact]
    public void A_file_from_a_protobuf_answer_is_synced_and_has_no_path()
    {
        // The local path is set on purpose: after the trip it must be gone, while type,
        // resolution, version and tags remain.
        var sent = new FileInfo("/tmp/a.png", FileType.Thumbnail, Resolution._128x128) { Version = "v1", Tags = [FileInfoTags.PORTRAIT] };

        var file = OverTheWire(sent);

        Assert.Equal((FileType.Thumbnail, Resolution._128x128, "v1"), (file.FileType, file.Resolution, file.Version));
        Assert.Equal([FileInfoTags.PORTRAIT], file.Tags);
        Assert.Equal(FileState.SyncedWithServer, file.State);
        Assert.Null(file.FilePath);
    }

    [Fact]
    public void Maps_of_lists_cross_the_wire()
    {
        var outfit = OverTheWire(new OutfitFullInfo { GenderWardrobes = new() { [1] = [21, 22], [2] = [23] } });
        var category = OverTheWire(new BodyAnimationCategory { CharacterCountMovementTypes = new() { [2] = [7, 8] } });

        Assert.Equal([21, 22], outfit.GenderWardrobes[1]);
        Assert.Equal([7, 8], category.CharacterCountMovementTypes[2]);
    }

    [Fact]
    public void A_copy_through_json_does_not_double_the_lists_that_two_properties_show()
    {
        // SubCategories and WardrobeSubCategoryIds show the same list, as do the Files of the
        // prize and of its Asset. If JSON filled both in turn, [1, 2] would become [1, 2, 1, 2].
        var wardrobe = AsJson(new WardrobeFullInfo { WardrobeCategoryId = 4, WardrobeSubCategoryIds = [1, 2] });
        var prize = AsJson(new LootBoxAsset { Id = 3, AssetType = AssetStoreAssetType.Vfx, Files = [new FileInfo(FileType.Thumbnail)] });

        Assert.Equal([1, 2], wardrobe.SubCategories);
        Assert.Equal(4, wardrobe.CategoryId);
        Assert.Same(Assert.Single(prize.Files), Assert.Single(prize.Asset.Files));
    }

    [Fact]
    public void A_level_keeps_its_takes_and_files_on_the_way_to_disk_and_back()
    {
        var filter = new CameraFilterInfo { Id = 6, CameraFilterVariants = [new CameraFilterVariantInfo { Id = 61 }] };
        // The take names its filter variant only by the id 61; the copy must find the variant
        // object itself among the filter's variants.
        var take = new Event
        {
            LevelSequence = 3,
            Files = [new FileInfo("/tmp/a.png", FileType.Thumbnail, Resolution._128x128)],
            CameraFilterController = [new CameraFilterController { CameraFilter = filter, CameraFilterVariantId = 61 }],
            Caption = [new CaptionFullInfo { Text = "Hi" }],
        };

        var copy = Assert.Single(AsJson(new Level { Id = -1, Event = [take] }).Event);

        Assert.Equal((3, 3), (copy.LevelSequence, copy.OrderNumber));
        // Unlike the protobuf trip, JSON keeps the local path and the state, so a file that was
        // not uploaded yet is still known as modified.
        Assert.Equal(("/tmp/a.png", FileState.ModifiedLocally), (copy.Files[0].FilePath, copy.Files[0].State));
        Assert.Equal(61, Assert.Single(copy.CameraFilterController).CameraFilterVariant.Id);
        Assert.Equal("Hi", Assert.Single(copy.Caption).Text);
    }

    [Fact]
    public void Reasons_for_a_recommendation_travel_by_name()
    {
        var json = _serializer.SerializeToJson(new FollowRecommendation { Reason = RecommendationReason.Influential });

        Assert.Contains("\"Reason\":\"Influential\"", json);
        Assert.Equal(RecommendationReason.Influential, _serializer.DeserializeJson<FollowRecommendation>(json)!.Reason);
    }

    private static byte[] Message(params byte[][] fields) => [.. fields.SelectMany(field => field)];

    /// <summary>
    /// A key is the field number shifted by three bits, plus the wire type, which is 0 for a
    /// varint. Field(18, 501) gives 90 01 for the key and F5 03 for the value.
    /// </summary>
    private static byte[] Field(int number, long value) => [.. Varint(number << 3), .. Varint(value)];

    /// <summary>
    /// Wire type 2 announces a length and then the raw bytes, for texts and nested messages alike.
    /// Field(11, "Hi") gives 5A 02 48 69.
    /// </summary>
    private static byte[] Field(int number, byte[] value) => [.. Varint((number << 3) | 2), .. Varint(value.Length), .. value];

    /// <summary>
    /// Sends seven bits at a time, lowest first, with the top bit set while more follow: 300
    /// becomes AC 02. The loop expects values from zero up.
    /// </summary>
    private static IEnumerable<byte> Varint(long value)
    {
        for (; value > 127; value >>= 7) yield return (byte)(value | 128);
        yield return (byte)value;
    }

    private T OverTheWire<T>(T sent) => _serializer.DeserializeProtobuf<T>(_serializer.SerializeProtobuf(sent!));

    private T AsJson<T>(T sent) => _serializer.DeserializeJson<T>(_serializer.SerializeToJson(sent))!;
}
