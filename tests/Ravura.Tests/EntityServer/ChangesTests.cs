/*
 * Checks how update requests turn an entity into the smallest body that describes a change. Most
 * tests pass an origin and a modified copy through Compare, which runs the comparison and hands
 * back the resulting JSON object. Others ask HasDataToUpdate, or name the fields to send
 * themselves. A request has to be compared or built before its result is read.
 */
using Extensions;
using Models;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Ravura.AssetManagerServer;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;
using Stored = Ravura.Models.AsseManager;

namespace Ravura.Tests.EntityServer;

public class ChangesTests
{
    [Fact]
    public void Changed_new_and_removed_children_are_told_apart()
    {
        var origin = new Stored.Level { Id = 1, Event = [new() { Id = 1 }, new() { Id = 2 }, new() { Id = 3 }] };
        // Against the origin, child 3 has a new length, child 1 is equal though it moved, child 2
        // is missing, and the child without an id is new. A mere change of position is therefore
        // no difference.
        var modified = new Stored.Level { Id = 1, Event = [new() { Id = 3, Length = 5 }, new() { Id = 1 }, new() { Length = 9 }] };

        var difference = Compare(origin, modified);

        Assert.Equal(["id", "event"], difference.Properties().Select(member => member.Name));
        Assert.Equal(3, difference["event"]!.Count());
        // The new child comes first and keeps id 0, which tells it from the changed ones.
        Assert.Equal((0, 9), ((int)difference["event"]![0]!["id"]!, (int)difference["event"]![0]!["length"]!));
        // A changed child carries its id and the changed field alone; a removed child is its
        // negated id, so 2 becomes -2.
        Assert.Equal("""[{"id":3,"length":5},{"id":-2}]""", new JArray(difference["event"]!.Skip(1)).ToString(Formatting.None));
    }

    [Fact]
    public void Links_to_other_entities_are_known_by_their_far_end()
    {
        // Links have no id of their own here, so they are matched by the recipe: 11 is on both
        // sides and drops out, 12 is new, and 10 is gone and becomes -10.
        var origin = new Stored.Character { Id = 7, CharacterAndUmaRecipe = [Link(10), Link(11)] };
        var modified = new Stored.Character { Id = 7, CharacterAndUmaRecipe = [Link(11), Link(12)] };

        var difference = Compare(origin, modified);

        // The new link shows characterId 0 although Link sets 7: the id of the owning side is
        // cleared in the body.
        Assert.Equal(
            """[{"characterId":0,"umaRecipeId":12,"character":null,"umaRecipe":null},{"umaRecipeId":-10}]""",
            difference["characterAndUmaRecipe"]!.ToString(Formatting.None));

        static Stored.CharacterAndUmaRecipe Link(long recipe) => new() { CharacterId = 7, UmaRecipeId = recipe };
    }

    [Fact]
    public void Only_files_that_the_server_lacks_are_sent()
    {
        var stored = new FileInfo(FileType.Thumbnail, "v1", FileExtension.Jpg, Resolution._128x128);
        // Without this tag the stored file would still count as one to be sent, and the single
        // file expected below would become two.
        stored.TagAsSyncedWithServer();
        var origin = new Stored.Event { Id = 4, Files = [stored] };
        var modified = new Stored.Event { Id = 4, Files = [stored, new FileInfo("/tmp/new.jpg", FileType.Thumbnail, Resolution._512x512)] };

        var file = Assert.Single(Compare(origin, modified)["files"]!);

        Assert.Equal(("512x512", 0, null), ((string)file["resolution"]!, (int)file["state"]!, file["$type"]));
        // Enumerating a JObject yields its properties, so this says that one property is left when
        // files are not compared.
        Assert.Single(Compare(origin, modified, withFiles: false));
    }

    [Fact]
    public void A_level_of_the_editor_is_modified_only_when_something_in_it_is()
    {
        var original = EditorLevel();
        // The clone has to be deep. If it shared the recipe or the wardrobe list, the edits below
        // would change both sides and no difference would be found.
        var current = original.Clone();

        Assert.False(IsModified());

        current.Event.First().CharacterController.First().Character.UmaRecipe.J[0]++;
        Assert.True(IsModified());

        // Starts again from an untouched copy, so that the removed wardrobe is the one thing that
        // can make the level modified.
        current = original.Clone();
        current.Event.First().CharacterController.First().Character.Wardrobes.RemoveAt(0);
        Assert.True(IsModified());

        // Captures the variable current rather than its value, so each call compares whatever
        // level was assigned last.
        bool IsModified()
        {
            var request = new DifferenceDeepUpdateReq<Level>(original, current);
            request.CompareObjects(compareFilesData: true);
            return request.HasDataToUpdate;
        }
    }

    [Fact]
    public void Named_fields_are_sent_with_the_id()
    {
        var request = new PrimitiveFieldsUpdateReq<Stored.Level>(new Stored.Level { Id = 3, LanguageId = 8 });

        request.BuildQueryObject(includeFilesData: false);
        // LanguageId is already 8, yet nothing counts as data until a property is named.
        Assert.False(request.HasDataToUpdate);
        request.UpdateProperty("LanguageId");
        request.UpdateProperty("RemixedFromLevelId");
        // The query object is built anew because the names were added after the first build.
        request.BuildQueryObject(includeFilesData: false);

        Assert.True(request.HasDataToUpdate);
        // A named field that is null is written as an explicit null, which lets a caller clear a
        // value.
        Assert.Equal(
            """{"id":3,"languageId":8,"remixedFromLevelId":null}""",
            JsonConvert.SerializeObject(request.QueryObject, EntityJson.GetSettings<Stored.Level>()));
        // Event exists but is a collection, while Shoe does not exist at all; the two cases are
        // told apart by their messages.
        Assert.Equal(
            "You can update only primitive property. Property Event is not primitive",
            Assert.ThrowsAny<Exception>(() => request.UpdateProperty("Event")).Message);
        Assert.Equal("Can't find property: Shoe", Assert.ThrowsAny<Exception>(() => request.UpdateProperty("Shoe")).Message);
    }

    private static JObject Compare<T>(T origin, T modified, bool withFiles = true) where T : IEntity
    {
        var request = new DifferenceDeepUpdateReq<T>(origin, modified);
        request.CompareObjects(withFiles);
        return (JObject)request.QueryObject!;
    }

    private static Level EditorLevel()
    {
        var thumbnail = new FileInfo(FileType.Thumbnail, "v1", FileExtension.Jpg, Resolution._128x128);
        thumbnail.TagAsSyncedWithServer();
        return new Level
        {
            Id = 5,
            Event =
            [
                new Event
                {
                    Id = 6,
                    LevelSequence = 1,
                    Files = [thumbnail],
                    Caption = [new CaptionFullInfo { Id = 8, Text = "Hi" }],
                    CharacterController =
                    [
                        new CharacterController { Id = 7, Character = new() { Id = 9, UmaRecipe = new() { J = [1, 2] }, Wardrobes = [new() { Id = 1 }, new() { Id = 2 }] } },
                    ],
                },
            ],
        };
    }
}
