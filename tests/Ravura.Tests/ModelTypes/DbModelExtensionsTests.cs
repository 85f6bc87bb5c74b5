/*
 * Checks the extension methods shared by the model classes: finding a model's DbModelType,
 * comparing two entities and cloning one. The type is looked up from the class, and entities are
 * compared by class and id.
 */
using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Ravura.Tests.ModelTypes;

public class DbModelExtensionsTests
{
    [Fact]
    public void Models_are_told_apart_by_their_class()
    {
        SongInfo? noSong = null;

        Assert.Equal(DbModelType.UserSound, new FavouriteMusicInfo().GetModelType());
        Assert.Equal(DbModelType.UserPhoto, typeof(PhotoFullInfo).GetModelType());
        Assert.Equal(DbModelType.Event, new Event().GetModelType());
        // The variable is null, so the answer must come from its declared type.
        Assert.Equal(DbModelType.Song, noSong.GetModelType());
        Assert.Equal(DbModelType.AnimCategory, DbModelExtensions.GetModelType<WardrobeFullInfo>());
        // This class is also called Event but lives in another namespace. The lookup goes by the
        // class and not by its name.
        var error = Assert.Throws<ArgumentException>(() => new Ravura.Models.AsseManager.Event().GetModelType());
        Assert.Equal("There is no registered DbModelType for Event", error.Message);
    }

    [Fact]
    public void Unsaved_entities_are_only_the_same_as_themselves()
    {
        var unsaved = new Level();

        Assert.True(unsaved.Compare(unsaved));
        // Two unsaved levels both have id 0, which says nothing about them being equal, so only
        // the same object matches.
        Assert.False(unsaved.Compare(new Level()));
        Assert.False(unsaved.Compare(new Level { Id = 12 }));
        Assert.True(new Level { Id = 12 }.Compare(new Level { Id = 12 }));
        Assert.False(new SongInfo { Id = 12 }.Compare<IEntity>(new SongFullInfo { Id = 12 }));
    }

    [Fact]
    public void A_clone_shares_nothing_with_its_original()
    {
        var song = new SongInfo { Id = 3, Files = [new FileInfo("/song.mp3", FileType.MainFile, FileExtension.Mp3)] };

        var clone = song.Clone();
        // Changes a file inside the clone. If the clone shared its file objects, the original
        // would turn synced as well.
        clone.Files[0].TagAsSyncedWithServer();

        Assert.Equal("/song.mp3", clone.Files[0].FilePath);
        Assert.Equal(FileState.ModifiedLocally, song.Files[0].State);
    }
}
