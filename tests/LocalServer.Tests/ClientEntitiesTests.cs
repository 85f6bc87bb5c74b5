/*
 * Takes one level through its life in the store: it is posted with two events, changed by the
 * difference between two copies, found by a query and deleted. The steps hang together through
 * level.Id, which the post must have filled in before the first read, so their order has to stay.
 */
using Ravura.AssetManagerServer;
using Ravura.Models.AsseManager;
using Ravura.Models.Common;

namespace LocalServer.Tests;

/// <summary>The client's access to any entity, against the store that keeps them.</summary>
public class ClientEntitiesTests
{
    [Fact]
    public async Task An_entity_is_saved_changed_found_and_deleted()
    {
        await using var server = await TestServer.StartAsync();
        var ravura = await server.OpenClientOfSampleUserAsync();
        var picture = new FileInfo(new Engine.Texture(128, 128), FileExtension.Jpg, Resolution._128x128, FileType.Thumbnail);
        var level = new Level { LanguageId = 1,
            Event = [new Event { LevelSequence = 2 }, new Event { LevelSequence = 1, Files = [picture] }] };

        var posted = await ravura.PostAsync(level);
        Assert.True(posted.IsSuccess, posted.ErrorMessage);
        // The level is read twice so that stored keeps the old values while changed is edited.
        // With one object for both, the two sides of the difference would be equal.
        var stored = (await ravura.GetAsync<Level>(level.Id)).ResultObject;
        var changed = (await ravura.GetAsync<Level>(level.Id)).ResultObject;
        changed.LanguageId = 2;
        changed.Event.Remove(changed.Event.Single(e => e.LevelSequence == 2));
        changed.Event.Single().Length = 900;
        var update = await ravura.UpdateAsync(new DifferenceDeepUpdateReq<Level>(stored, changed));
        Assert.True(update.IsSuccess, update.ErrorMessage);

        var query = new Query<Level>();
        // The lower bound on the id keeps older levels with LanguageId 2 out, which Assert.Single
        // would otherwise stumble over.
        query.SetFilters(new FilterSetup("LanguageId", FilterType.Equals, 2),
            new FilterSetup("Id", FilterType.GreatThanOrEquals, level.Id));
        query.SetOrderBy("Id", OrderByType.Descend);
        var found = Assert.Single((await ravura.GetAsync(query)).Models);
        var take = Assert.Single(found.Event);
        Assert.Equal((level.Id, level.Id, 900), (found.Id, take.LevelId, take.Length));
        Assert.Equal(level.Event.Single(e => e.LevelSequence == 1).Id, take.Id);
        // The update didn't touch the picture of the event that stayed, so its thumbnail must
        // still load at the posted width.
        Assert.Equal(128, Assert.IsType<Engine.Texture>((await ravura.GetThumbnailAsync(take, Resolution._128x128)).Object).Width);

        Assert.True((await ravura.DeleteAsync<Level>(level.Id)).IsSuccess);
        Assert.True((await ravura.GetAsync<Level>(level.Id)).IsError);
    }
}
