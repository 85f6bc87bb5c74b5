/*
 * Checks in memory how entity records start out, how shared interfaces expose their differently
 * named columns, and how attaching a song changes a controller.
 */
using Ravura.Models.AsseManager;
using Ravura.Models.Common;

namespace Ravura.Tests.Entities;

public class EntityTests
{
    [Fact]
    public void A_new_record_has_empty_collections_and_nothing_else()
    {
        var album = new Album();

        Assert.Empty(album.Song);
        Assert.Null(album.Artist);
        Assert.Null(album.ArtistId);
        // Song is an empty collection on an album but null on a mood, so code reading it there
        // must expect null.
        Assert.Null(new Mood().Song);
        Assert.Empty(new Mood().Score);
    }

    [Fact]
    public void Roles_show_the_columns_behind_them()
    {
        ICategoryMember filter = new VoiceFilter { VoiceFilterCategoryId = 7 };
        IOrderable take = new Event { LevelSequence = 3 };

        Assert.Equal(7, filter.CategoryId);
        Assert.Null(filter.Category);
        Assert.Equal(3, take.OrderNumber);
    }

    [Fact]
    public void A_song_attaches_itself_and_leaves_the_other_sources()
    {
        var controller = new MusicController { ScoreId = 4 };
        var song = new Song { Id = 12 };

        // Attaching sets both the reference and its id column, while ScoreId keeps its 4.
        song.AttachTo(controller);

        Assert.Same(song, controller.Song);
        Assert.Equal((12, 4), (controller.SongId, controller.ScoreId));
    }
}
