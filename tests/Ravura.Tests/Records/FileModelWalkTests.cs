/*
 * Checks the walk that collects all models with files from a level, an event or an asset, and the
 * step from a store asset to a model. A model counts when its Files list is set, even if empty,
 * which is why the tests assign empty lists. The walk goes from a model into what it holds and
 * lists the parent first.
 */
using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.Common;

namespace Ravura.Tests.Records;

public class FileModelWalkTests
{
    [Fact]
    public void Models_with_files_are_found_before_what_they_hold()
    {
        // The null among the wardrobes must be skipped without an error.
        var character = new CharacterFullInfo { Files = [], Wardrobes = [new WardrobeFullInfo { Files = [] }, null!] };
        var animation = new CameraAnimationFullInfo { Files = [] };
        var first = new Event
        {
            Files = [],
            CameraController = [new CameraController { CameraAnimation = animation }],
            CharacterController = [new CharacterController { Character = character }],
        };
        var second = new Event { CharacterController = [new CharacterController { Character = character }] };

        var found = new Level { Event = [first, second] }.ExtractAllModelWithFiles();

        // The second event has no Files list and is missing, but what it holds is still found. The
        // character is listed twice because it is reached through both events: repeats are not
        // removed.
        Assert.Equal([first, animation, character, character.Wardrobes[0], character, character.Wardrobes[0]], found);
    }

    [Fact]
    public void A_camera_filter_that_is_not_loaded_holds_nothing()
    {
        // Just the id of the variant is set, with no filter object behind it, so the walk has
        // nothing to go into.
        var take = new Event { Files = [], CameraFilterController = [new CameraFilterController { CameraFilterVariantId = 3 }] };

        Assert.Equal([take], take.ExtractAllModelWithFiles());
    }

    [Fact]
    public void A_way_back_to_a_model_above_ends_the_walk()
    {
        var animation = new BodyAnimationInfo { Files = [] };
        // The animation holds a record that points back to the animation. The walk must stop
        // there, or it would not end, and still go on to the effect beside it.
        animation.BodyAnimationAndVfx = new BodyAnimationAndVfxDto { BodyAnimation = animation, Vfx = new VfxInfo { Files = [] } };

        Assert.Equal([animation, animation.BodyAnimationAndVfx.Vfx], animation.ExtractAllModelWithFiles());
    }

    [Fact]
    public void An_asset_of_the_store_becomes_a_record_of_its_kind_with_the_same_files()
    {
        var asset = new AssetInfo { AssetType = AssetStoreAssetType.Vfx, Id = 42, Files = [] };

        var model = Assert.IsType<VfxInfo>(asset.ToAssetModel());

        Assert.Equal(42, model.Id);
        // The list is passed on and not copied, so a change to it shows in both objects.
        Assert.Same(asset.Files, model.Files);
        Assert.Throws<ArgumentOutOfRangeException>(() => new AssetInfo { AssetType = (AssetStoreAssetType)6 }.ToAssetModel());
    }
}
