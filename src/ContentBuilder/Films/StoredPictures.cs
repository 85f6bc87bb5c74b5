/*
 * Has FilmStudio.Preview save one moment of a film for each row of the table, then stores it with
 * a reduced palette. The temporary folder must be empty between rows, because the picture is found
 * as the only file in it.
 */
using System.Globalization;
using ContentBuilder.Shapes;
using Engine;

namespace ContentBuilder.Films;

/// <summary>Takes the pictures in "world/pictures.txt" from the films, and stores them by their keys.</summary>
internal static class StoredPictures
{
    public static void Write(string content)
    {
        var folder = Directory.CreateTempSubdirectory("pictures-").FullName;
        foreach (var row in Table.Read(Path.Combine(content, "world/pictures.txt")).Rows)
        {
            // Tuples are evaluated from left to right, so this is the order of the columns.
            var (key, film, beat) = (row.Word(), row.Word(), row.Number());
            FilmStudio.Preview(content, film, folder, [beat]);
            var target = Path.Combine(content, "storage", key + ".png");
            // A key may contain slashes and so name folders of its own.
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            Shrink(Directory.EnumerateFiles(folder).Single(), target);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{key}: film {film}, beat {beat}"));
            foreach (var file in Directory.EnumerateFiles(folder)) File.Delete(file);
        }
        Directory.Delete(folder);
    }

    private static void Shrink(string picture, string target)
    {
        const string palette = "split[a][b];[a]palettegen=reserve_transparent=0[p];[b][p]paletteuse=dither=bayer:bayer_scale=5";
        FFmpegProcess.Run(["-i", picture, "-vf", palette, "-bitexact", target]);
    }
}
