using ContentBuilder.Bundles;
using ContentBuilder.FaceTracking;
using ContentBuilder.Thumbnails;
using ContentBuilder.Levels;
using ContentBuilder.Look;
using ContentBuilder.Places;
using ContentBuilder.Songs;
using Engine;

// dotnet run --project src/ContentBuilder -- look            writes the interface's sounds, animations and drawings into content/look
// dotnet run --project src/ContentBuilder -- world [NAME]    writes the bundles of the sample world into content/files, or those of one name or type
// dotnet run --project src/ContentBuilder -- songs [ID]      composes the songs, clips and sounds of the sample world, or one song
// dotnet run --project src/ContentBuilder -- thumbnails [KIND [ID...]]    takes portraits, and the pictures by which people choose clothes, moves and places
// dotnet run --project src/ContentBuilder -- backgrounds     draws the backgrounds of video messages, and the pictures of emotions
// dotnet run --project src/ContentBuilder -- levels [FOLDER] writes the sample levels' cameras, faces and voices, or their thumbnails from pictures
// dotnet run --project src/ContentBuilder -- pictures        takes the pictures that the app asks for by a key from the films
// dotnet run --project src/ContentBuilder -- face FOLDER     converts the networks of the face tracker; the folder is the unpacked npm package
// dotnet run --project src/ContentBuilder -- portrait PICTURE LEFT TOP WIDTH FILM.mp4    lets a portrait turn and talk, for tests of the face tracker
switch (args)
{
    case ["look"]:
        var look = Path.Combine(WorldSettings.FindContent(), "look");
        InterfaceSounds.Write(Path.Combine(look, "sounds"));
        LottieAnimations.Write(look);
        SvgPicture.Write(Path.Combine(look, "kavomi.svg"), 256);
        Watermark.Write(WorldSettings.FindContent());
        SpokenSample.Write(WorldSettings.FindContent());
        IdleFilm.Write(WorldSettings.FindContent());
        return 0;
    case ["world", .. var names] when names.Length < 2:
        try
        {
            foreach (var (path, size) in new BundleList(WorldSettings.FindContent()).Build(names.FirstOrDefault("")))
                Console.WriteLine($"{size / 1024,6} KB  {path}");
            return 0;
        }
        catch (FormatException exception)
        {
            Console.Error.WriteLine(exception.Message);
            return 1;
        }

    case ["songs", .. var ids] when ids.Length < 2:
        SongFiles.Build(WorldSettings.FindContent(), ids is [var id] ? long.Parse(id) : 0);
        return 0;

    case ["thumbnails", .. var which]:
        using (var studio = new ThumbnailStudio(WorldSettings.FindContent()))
            studio.TakeAll(which.FirstOrDefault(""), [.. which.Skip(1).Select(long.Parse)]);
        return 0;
    case ["backgrounds"]:
        Backgrounds.Write(WorldSettings.FindContent());
        EmojiPictures.Write(WorldSettings.FindContent());
        return 0;
    case ["levels"]:
        new LevelFiles(WorldSettings.FindContent()).WriteAll();
        return 0;
    case ["levels", var pictures]:
        new LevelFiles(WorldSettings.FindContent()).WriteThumbnails(pictures);
        return 0;
    case ["pictures"]:
        StoredPictures.Write(WorldSettings.FindContent());
        return 0;
    case ["face", var package]:
        FaceTrackingFiles.Write(package, WorldSettings.FindContent());
        return 0;
    case ["portrait", var picture, var left, var top, var width, var film]:
        PortraitFilm.Write(picture, int.Parse(left), int.Parse(top), int.Parse(width), WorldSettings.FindContent(), film);
        return 0;
    default:
        Console.Error.WriteLine(
            "usage: ContentBuilder look | world [NAME] | songs [ID]"
            + " | thumbnails [KIND [ID...]] | backgrounds | levels [FOLDER] | pictures | face FOLDER | portrait PICTURE LEFT TOP WIDTH FILM");
        return 2;
}
